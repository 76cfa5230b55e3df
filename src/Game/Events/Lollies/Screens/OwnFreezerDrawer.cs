/*
 * Builds a panel with a strip of snow above a drawer, which shows the player's portrait, name and
 * score at the left and the milestones at the right. The constructor lays all of this out once and
 * keeps only the front, because ShowPrizeBox changes its content later. The penguin on the snow
 * moves by itself through its own Update.
 */
namespace Zimoweave;

/// <summary>
/// The player's own drawer, in the snow on top of the freezer. It is the largest one, because the rewards of the
/// milestones lie in it.
/// </summary>
public sealed class OwnFreezerDrawer : Node
{
    private const float SnowHeight = 200, DrawerHeight = 236, FrontWidth = 196;
    private readonly Node front;

    public OwnFreezerDrawer(IceMilestones? milestones, string icon, int score)
    {
        var me = new Standing(Player.PlayerNameForShowing, Player.PlayerAvatar, score, IsMe: true);
        Width = PictureWindow.StandardWidth;
        // This comes to 436. The popup reads it right after construction to size the window around
        // the drawer.
        Height = SnowHeight + DrawerHeight;
        Children =
        [
            new WalkingPenguin { Anchor = Place.TopLeft, Offset = new(0, SnowHeight - 100) },
            new Node
            {
                Width = Length.Fill, Height = DrawerHeight, Anchor = Place.Bottom,
                Children =
                [
                    new FreezerDrawerSlot(),
                    front = MakeFront(me, icon),
                    new Node
                    {
                        Anchor = Place.Right, Offset = new(-28, -2),
                        Children = [.. When(milestones != null, () => milestones!)],
                    },
                ],
            },
        ];
    }

    private static Box MakeFront(Standing me, string icon) => new()
    {
        Width = FrontWidth, Height = DrawerHeight - 28, Anchor = Place.Left, Offset = new(12, -2),
        Radius = 34, Shadow = 8, Fill = Palette.Cream, Layout = Layout.Column(0),
        Children =
        [
            new Portrait(me, 92),
            new NameLabel(me.Name) { FontSize = 36, Width = FrontWidth - 24, Weight = 800 },
            new Node
            {
                Layout = Layout.Row(6),
                Children = [new Icon(icon, 50), new Label(Numbers.Format(me.Score)) { FontSize = 44, Weight = 800 }],
            },
        ],
    };

    /// <summary>Shows the prize box of the player's rank, if there is one.</summary>
    public void ShowPrizeBox(RankBox? box)
    {
        // The box sits in a node of its own, so its parent has to go with it. A second call thus
        // replaces the old box, and null only clears it.
        front.Find<RankBox>()?.Parent!.Remove();
        if (box != null)
            front.Add(new Node
            {
                IgnoresLayout = true, Anchor = Place.TopRight, Offset = new(30, -44), Children = [box],
            });
    }

    /// <summary>A penguin that walks to and fro and guards the ice.</summary>
    private sealed class WalkingPenguin : Icon
    {
        private const float WalkDistance = 430;
        /// <summary>
        /// One unit of time is a whole walk there and back, so a random start puts the penguin
        /// anywhere on its way.
        /// </summary>
        private float time = App.Current.Random.NextSingle() * 8;

        public WalkingPenguin() : base("penguin", 104) => Touchable = false;

        protected override bool IsAmbient => true;
        protected override void Update(float delta)
        {
            time += delta * .12f;
            // The cosine slows the penguin at both ends: x is 60 at time 0, 490 at .5 and 60 again
            // at 1.
            Translation = new(60 + WalkDistance * (.5f - .5f * MathF.Cos(time * MathF.Tau)), 0);
            Rotation = .07f * MathF.Sin(time * 60);
        }
    }
}
