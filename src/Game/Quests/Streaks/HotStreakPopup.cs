/*
 * Builds the popup that shows the hot streak's rewards as a row of flames over a painted night
 * scene. Build makes one HotStreakPoint for each entry of streakLevelRewards and adds it to the
 * flames field, which the scene then contains. They start out empty; OnArrived runs LightFlames,
 * which walks the same field and lights them in turn. The row illustrates the rewards and doesn't
 * depend on the player's own streak.
 */
namespace Zimoweave;

/// <summary>Explains the hot streak, with a row of flames that grow from left to right.</summary>
public sealed class HotStreakPopup : PopupBase
{
    private readonly Node flames = new()
    {
        Width = 590, Height = 250, Anchor = Place.Bottom, Offset = new(118, -44), Layout = Layout.Row(0),
    };

    protected override Node Build()
    {
        var factors = HotStreakController.Instance.configData.streakLevelRewards!;
        // The flames share the row's 590 units, up to 140 each: five factors get 118 each, while
        // three get 140 and leave some of the row free.
        float width = Math.Min(140, 590f / factors.Count);
        for (int i = 0; i < factors.Count; i++)
        {
            // Grows in equal steps to 1.15 times the slot's width. With five factors and a width
            // of 118, the first flame is about 74 and the last about 136, so it overlaps its slot
            // a little.
            float flameSize = width * (.5f + .65f * (i + 1) / factors.Count);
            flames.Add(new HotStreakPoint(i, factors[i], width, flameSize) { Anchor = Place.Bottom });
        }
        var zimo =
            new Zimo(270, ZimoPose.Cheer) { Anchor = Place.BottomLeft, Pivot = Zimo.Feet, Offset = new(136, -64) };
        return new PopupCard(Text.Features("hot_streak"))
        {
            Width = 960, Ribbon = { Tone = Tone.Warm },
            Children =
            [
                new PictureWindow(480, new Night(), flames, zimo) { CoveredHeight = Night.GroundInFront },
                new PopupText(Text.Features("hot_streak_info")),
                new BigButton(Text.Misc("ok"), Close) { Name = "ok" },
            ],
        };
    }

    public override void Open()
    {
        base.Open();
        HotStreakController.Instance.MarkEncountered();
    }

    protected override void OnArrived() => PlayAnimation(LightFlames);

    private Steps LightFlames()
    {
        foreach (var flame in flames.Children.OfType<HotStreakPoint>())
        {
            flame.Light();
            yield return Wait.Seconds(.22f);
        }
    }

    /// <summary>A warm summer night.</summary>
    private sealed class Night : ClayPicture
    {
        /// <summary>How much of the ground lies in front of the figures on a wide screen.</summary>
        public const float GroundInFront = 140;

        protected override void Paint(ClayPen clay)
        {
            float width = ActualSize.X;
            clay.Gradient(RoundRect(0, 0, width, ActualSize.Y), new(0xFF31407F), new(0xFF7A6CB8), new(0xFFF2A98B));
            DrawStars(clay);
            // Centres the standard width in the actual one, so the moon keeps its distance from
            // the middle when the window is wider.
            float left = (width - PictureWindow.StandardWidth) / 2;
            clay.Icon("crescent-moon", left + 730, 130, 96, shadow: 0);
            // Only an enlarged window raises the hills by the height that Build also passes as
            // CoveredHeight; keep the two in step.
            float groundInFront = PictureWindow.IsEnlarged(width) ? GroundInFront : 0;
            DrawHill(clay, ActualSize.Y - 156 - groundInFront, new(0xFF8C76C6), 0);
            DrawHill(clay, ActualSize.Y - 84 - groundInFront, new(0xFF6F5DB0), 300);
        }

        private void DrawStars(ClayPen clay)
        {
            var random = new Random(3);  // the same stars each time
            for (int i = 0; i < ActualSize.X / 32; i++)
            {
                int x = random.Next(20, (int)ActualSize.X - 20);
                int y = random.Next(16, (int)(ActualSize.Y * .44f));
                clay.Dot(V(x, y), random.Next(2, 5), Palette.Paper.Fade(.7f));
            }
        }

        private void DrawHill(ClayPen clay, float top, Color grass, float left)
        {
            // The points alternate between 26 below and 30 above top, 480 apart. They start left
            // of the picture and run past its right edge even after the shift by left, so the ends
            // of the curve stay out of sight.
            Vector2[] crest = [.. Enumerable.Range(-1, (int)(ActualSize.X / 480) + 4).Select(i =>
                V(i * 480 - left, top + (i % 2 == 0 ? 26 : -30)))];
            clay.Shape(Curve([.. crest, V(ActualSize.X + 300, ActualSize.Y + 90), V(-300, ActualSize.Y + 90)]),
                grass, 18);
        }
    }
}
