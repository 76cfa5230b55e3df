using static Zimoweave.Outlines;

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
        float size = Math.Min(140, 590f / factors.Count);
        for (int i = 0; i < factors.Count; i++)
            flames.Add(new HotStreakPoint(i, factors[i], size, size * (.5f + .65f * (i + 1) / factors.Count))
            {
                Anchor = Place.Bottom,
            });
        var zimo = new Zimo(270, Pose.Cheer) { Anchor = Place.BottomLeft, Pivot = Zimo.Feet, Offset = new(136, -64) };
        return new PopupCard(Text.Features("hot_streak"))
        {
            Width = 960, Ribbon = { Tone = Tone.Warm },
            Children =
            [
                new PictureWindow(480, new Night(), flames, zimo) { Covered = Night.Near },
                new Words(Text.Features("hot_streak_info")),
                new BigButton(Text.Misc("ok"), Close) { Name = "ok" },
            ],
        };
    }

    public override void Open()
    {
        base.Open();
        HotStreakController.Instance.MarkEncountered();
        whenIn = () => Perform(Kindle);
    }

    private Steps Kindle()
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
        public const float Near = 140;

        protected override void Paint(Clay clay)
        {
            float w = Extent.X, middle = (w - PictureWindow.Wide) / 2;
            clay.Fall(Slab(0, 0, w, Extent.Y), new(0xFF31407F), new(0xFF7A6CB8), new(0xFFF2A98B));
            var random = new Random(3);
            for (int i = 0; i < w / 32; i++)
                clay.Dot(V(random.Next(20, (int)w - 20), random.Next(16, (int)(Extent.Y * .44f))), random.Next(2, 5),
                    Palette.Paper.Fade(.7f));
            clay.Icon("crescent-moon", middle + 730, 130, 96, 0);
            float near = PictureWindow.LiesAside(w) ? Near : 0;
            Hill(clay, Extent.Y - 150 - near, new(0xFF4F7F66));
            Hill(clay, Extent.Y - 82 - near, new(0xFF3F6B5A));
        }

        private void Hill(Clay clay, float top, Color grass)
        {
            Vector2[] crest = [.. Enumerable.Range(-1, (int)(Extent.X / 250) + 4).Select(i =>
                V(i * 250 - 80, top + (i % 2 == 0 ? 14 : -16)))];
            clay.Form(Curve([.. crest, V(Extent.X + 300, Extent.Y + 90), V(-300, Extent.Y + 90)]), grass, 18);
        }
    }
}
