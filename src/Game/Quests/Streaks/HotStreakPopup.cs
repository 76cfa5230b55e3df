using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>What a hot streak is: flames by night, each larger than the last.</summary>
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
                new PictureWindow(480, new Night(), flames, zimo),
                new Words(Text.Features("hot_streak_info")),
                new BigButton(Text.Misc("ok"), Close) { Name = "ok" },
            ],
        };
    }

    public override void Open()
    {
        base.Open();
        HotStreakController.Instance.MarkEncountered();
        whenIn = () => Start(Kindle());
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
        protected override void Paint(Clay clay)
        {
            clay.Fall(Slab(0, 0, Extent.X, Extent.Y), new(0xFF31407F), new(0xFF7A6CB8), new(0xFFF2A98B));
            var random = new Random(3);
            for (int i = 0; i < 26; i++)
                clay.Dot(V(random.Next(20, 820), random.Next(16, 210)), random.Next(2, 5), Palette.Paper.Fade(.7f));
            clay.Icon("crescent-moon", 730, 130, 96, 0);
            clay.Form(Blob("-80,360 160,318 420,340 680,312 920,346 920,560 -80,560"), new(0xFF4F7F66), 18);
            clay.Form(Blob("-80,420 220,392 520,404 920,390 920,580 -80,580"), new(0xFF3F6B5A), 18);
        }
    }
}
