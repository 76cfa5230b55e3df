/*
 * Animates a swaying tower with the player on top, up to six prize bubbles, and the strings that
 * join them to the player's hand. Animate recomputes the positions from Time and three fields:
 * swayStrength, sunkDepth and risenFraction. Keep and Lose return clips that change these fields
 * and the player's pose, so the ending flows on from the idle movement.
 */
namespace Zimoweave;

/// <summary>
/// A streak at stake: the tower sways in the <see cref="DuelSea"/>, a shark's fin circles it, and the prizes pull at
/// their strings like balloons.
/// </summary>
public sealed class DuelStreak : AmbientNode
{
    private const float FullHeight = 330;
    private readonly Node tower;
    private readonly DuelPlayer player;
    private readonly Bubble[] prizes;
    private readonly Strings strings;
    /// <summary>
    /// Factor for the tower's lean: 1 while idle, led to 0 by Keep and to 2 by Lose.
    /// </summary>
    private float swayStrength = 1;
    /// <summary>After a lost streak: how deep the tower has sunk, and how far the prizes have flown.</summary>
    private float sunkDepth, risenFraction;

    public DuelStreak(int avatar, int towerNumber, params IReadOnlyList<string> icons)
    {
        Width = PictureWindow.StandardWidth;
        Height = 620;
        Touchable = false;
        player = new DuelPlayer(avatar, DuelSide.Mine, 290, DuelPose.Wobble)
        {
            Anchor = Place.Top, Pivot = DuelPlayer.Feet, Offset = V(0, DuelTower.PlatformOffset + 8),
        };
        player.ShowMood(DuelMood.Sweats);
        // The player is a child of the tower and the origin is at its foot, so both tilt together
        // round the base.
        tower = new Node
        {
            Width = 270, Height = FullHeight, Anchor = Place.BottomLeft, Offset = V(96, -46), Origin = Place.Bottom,
            Children =
            [
                new DuelTower(towerNumber) { Pivot = Place.TopLeft, Width = 270, Height = FullHeight, WonFraction = 1 },
                player,
            ],
        };
        prizes = [.. icons.Take(6).Select(icon => new Bubble(icon))];
        strings = new Strings(this);
        var fin = new PicturePart(560, 566, Light.Noon, DrawFin, Moves.Wander(150, 7));
        Children = [fin, tower, strings, .. prizes];
    }

    /// <summary>
    /// Going through screen coordinates takes in the tower's tilt and sinking, so the strings stay
    /// tied to the moving hand.
    /// </summary>
    private Vector2 HandPosition => ToLocal(player.ToScreen(player.ActualSize * V(.83f, .42f)));

    protected override void Animate()
    {
        // At strength 1 the angle stays between .005 and .095 radians, so the tower leans to one
        // side without passing upright.
        tower.Rotation = (.05f + .045f * MathF.Sin(Time * 1.9f)) * swayStrength;
        tower.Translation = V(0, sunkDepth);
        for (int i = 0; i < prizes.Length; i++)
        {
            // A single prize goes in the middle, which also avoids 0 / 0. Three prizes stand at x
            // 505, 627.5 and 750 and at y 250, 110 and 270, before the wind.
            float fraction = prizes.Length == 1 ? .5f : i / (prizes.Length - 1f);
            var position = V(505 + 245 * fraction, 250 - 150 * (i % 2) + 20 * fraction);
            var wind = V(9 * MathF.Sin(Time * 1.3f + i * 2), 12 * MathF.Sin(Time * 1.7f + i));
            prizes[i].Translation = position + wind - V(0, 800 * risenFraction);
        }
        // Strings.Draw reads the translations set above, so it has to run again after they change.
        strings.Redraw();
    }

    /// <summary>Returns the animation of a kept streak: the tower stands still, and the player cheers.</summary>
    public Clip Keep()
    {
        var clip = new Clip("the streak is kept").Sound(.3f, AudioType.PurchaseCompletedFinish);
        clip.Call(0, () => player.ShowMood(DuelMood.Calm));
        clip.Track(0, .5f, t => swayStrength = 1 - t, Ease.Back(2));
        clip.Call(.3f, () => player.TakePose(DuelPose.Cheer));
        // One full sine turn without its sign makes two hops of 60 units, and the figure ends on
        // the ground.
        return clip.Track(.4f, 1.3f, t => player.Hop = 60 * MathF.Abs(MathF.Sin(t * MathF.Tau)), Ease.Linear);
    }

    /// <summary>Returns the animation of a lost streak: the prizes fly away, and the tower sinks.</summary>
    public Clip Lose()
    {
        var clip = new Clip("the streak is lost").Sound(0, AudioType.Duel_Lost);
        clip.Track(0, .9f, t => risenFraction = t, Ease.In);
        clip.Call(.2f, () => player.TakePose(DuelPose.Sorry));
        return clip.Track(.5f, 1.5f, t =>
        {
            // 520 units are more than FullHeight, so the whole tower sinks below its former foot.
            sunkDepth = 520 * t;
            swayStrength = 1 + t;
        }, Ease.In);
    }

    private static void DrawFin(ClayPen c)
    {
        c.Shape(Build(b =>
        {
            b.MoveTo(-42, 0);
            b.CubicTo(-30, -44, 4, -70, 34, -74);
            b.CubicTo(22, -46, 28, -18, 44, 0);
            b.Close();
        }), new(0xFF5560C4), 9);
        c.Line(Arc(V(-76, 4), V(0, 18), V(78, 4)), 8, SKColors.White.Fade(.8f));
    }

    /// <summary>A prize in a bubble full of air.</summary>
    private sealed class Bubble : ClayPicture
    {
        private readonly string icon;
        public Bubble(string icon)
        {
            this.icon = icon;
            Size = 150;
            Anchor = Place.TopLeft;
            Pivot = Place.Center;
        }

        protected override object? PaintKey => icon;
        protected override void Paint(ClayPen c)
        {
            var air = Disc(V(75, 75), 72);
            c.Flat(air, new(0x66FFFFFF));
            c.Icon(icon, 75, 118, 92, shadow: 0);
            c.DrawInside(air, () => c.Line(air, 16, new(0x80FFFFFF)));
            c.Flat(Oval(46, 36, 20, 11).Turned(-.7f), new(0xD8FFFFFF));
        }
    }

    /// <summary>The strings from the player's hand to the prizes.</summary>
    private sealed class Strings : Node
    {
        private readonly DuelStreak scene;
        public Strings(DuelStreak scene)
        {
            this.scene = scene;
            // Filling the scene gives this node the same coordinates as HandPosition and the
            // prizes' translations.
            Size = Length.Fill;
        }

        public new void Redraw() => base.Redraw();

        protected override void Draw(Pen pen)
        {
            // The strings vanish as soon as Lose begins to lift the prizes.
            if (scene.risenFraction > 0) return;
            var c = new ClayPen(pen, Light.Noon);
            var hand = scene.HandPosition;
            foreach (var prize in scene.prizes)
            {
                // Translation is the bubble's centre, because the bubble is anchored top left with
                // a central pivot; 74 is just below its rim, whose radius is 72.
                var knot = prize.Translation + V(0, 74);
                c.Line(Arc(hand, (hand + knot) / 2 + V(0, 26), knot), 4, SKColors.White);
            }
        }
    }
}
