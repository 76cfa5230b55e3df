/*
 * Sets the scene for a won run and plays its arrival. The constructor places the winners unseen,
 * Arrive lets them hop in and ends with confetti, and from then on Update keeps them hopping. The
 * player is at index 0 of winners, on which both the placing and the order of arrival depend.
 * Arrive and Update both write the winners' Translation, and isCheering keeps them apart.
 */
namespace Zimoweave;

/// <summary>The far shore of the lake, after a won run: the winners hop ashore round the chest and cheer.</summary>
public sealed class LavaShore : Node
{
    private const int WinnersPerRow = 4;
    private readonly Node chest;
    private readonly Node[] winners;
    private readonly Particles confetti = new() { Size = Length.Fill, Gravity = 500, Drag = 1.8f, Order = 30 };
    private float time, hopStrength;
    private bool isCheering;

    public LavaShore(int winnerCount)
    {
        Size = Length.Fill;
        Touchable = false;
        // Each avatar appears only once.
        int playerAvatar = Player.PlayerAvatar;
        // The range is one longer than needed, to make up for the player's own avatar. With five
        // winners and player avatar 3 this gives 1, 2, 4, 5; with avatar 9 it gives 1 to 4.
        int[] otherAvatars =
            [.. Enumerable.Range(1, winnerCount).Where(avatar => avatar != playerAvatar).Take(winnerCount - 1)];
        // Without this, the lowest avatar numbers would always get the places next to the player.
        App.Current.Random.Shuffle(otherAvatars);
        winners = [.. otherAvatars.Prepend(playerAvatar).Select(MakeWinner)];
        Children = [new LavaLake(isMountainAwake: true), new Sand(), chest = new Chest(), .. winners, confetti];
    }

    /// <summary>
    /// Returns the figure of a winner. The first one, the player, stands in front of the chest, the others in rows on
    /// both sides.
    /// </summary>
    private static Node MakeWinner(int avatar, int i)
    {
        if (i == 0) return new DuelPlayer(avatar, Portrait.OwnColour, 330, DuelPose.Cheer)
        {
            Anchor = Place.Bottom, Offset = V(0, -270), Order = 20, Opacity = 0,
        };
        // Odd indices go right, even ones left. Index 12 is place 5 on the left, so row 1, column
        // 1: x = -(196 + 82 + 34) = -312 and y = -320 - 140 - 26 = -486.
        int side = i % 2 == 0 ? -1 : 1, placeOnSide = (i - 1) / 2;
        int row = placeOnSide / WinnersPerRow, column = placeOnSide % WinnersPerRow;
        return new Portrait(avatar, Portrait.ColourOf(i), 132 - 10 * row)
        {
            Anchor = Place.Bottom, Offset = V(side * (196 + 82 * column + 34 * row), -320 - 140 * row - 26 * column),
            Order = 15 - 4 * row - column, Opacity = 0,
        };
    }

    /// <summary>Lets the winners hop ashore one after the other, the player last.</summary>
    public Steps Arrive()
    {
        foreach (var winner in winners.Reverse())
        {
            // The winner is fully visible after a third of the hop. The sine lifts it by 420 units
            // halfway and brings it back to its place at the end.
            winner.Tween(.45f, t =>
            {
                winner.Opacity = MathF.Min(1, 3 * t);
                winner.Translation = V(0, -420 * MathF.Sin(t * MathF.PI));
            }, Ease.Linear);
            // The starts are spread over one second however many winners there are: with 20, one
            // follows every .05 seconds.
            yield return Wait.Seconds(1f / winners.Length);
        }
        // Waits for as long as a hop takes, so that no tween still moves a winner when the
        // cheering starts.
        yield return Wait.Seconds(.45f);
        confetti.Burst(V(ActualSize.X / 2, ActualSize.Y * .5f), 120, 1200, 28, 3.2f, Palette.Confetti);
        chest.Pulse(.4f, growth: .12f, swings: 2);
        isCheering = true;
    }

    protected override bool IsAmbient => true;
    protected override void Update(float delta)
    {
        time += delta;
        if (!isCheering) return;
        // Grows to full strength in a third of a second, so that the winners don't jump from rest
        // into the middle of a hop.
        hopStrength = MathF.Min(1, hopStrength + 3 * delta);
        for (int i = 0; i < winners.Length; i++)
            winners[i].Translation = V(0, -34 * hopStrength * MathF.Abs(MathF.Sin(time * 4 + i * 1.7f)));
    }

    private sealed class Sand : ClayPicture
    {
        protected override void Paint(ClayPen clay)
        {
            float w = ActualSize.X, h = ActualSize.Y;
            clay.Shape(Curve(V(-90, h + 90), V(-80, h - 560), V(w * .25f, h - 700), V(w * .6f, h - 680),
                V(w + 80, h - 590), V(w + 90, h + 90)), new(0xFFFFDFA8), 26, fall: .2f);
            // The second value is a share of the width, the third a distance up from the bottom
            // edge.
            foreach (var (icon, x, up, size) in new[] { ("palm-tree", .1f, 640f, 300f), ("palm-tree", .91f, 660f, 260f),
                ("spiral-shell", .12f, 250f, 90f), ("crab", .86f, 240f, 90f) })
                clay.Icon(icon, w * x, h - up, size);
        }
    }

    private sealed class Chest : ClayPicture
    {
        public Chest()
        {
            Width = 600;
            Height = 520;
            Anchor = Place.Bottom;
            Offset = V(0, -470);
            Order = 2;
            Origin = Place.Bottom;
        }

        protected override void Paint(ClayPen clay)
        {
            // (300, 520) is the middle of the bottom edge of this 600 by 520 node, so these
            // numbers change together with its size.
            clay.DrawAt(300, 520, 160, () => LavaChest.Draw(clay));
        }
    }
}
