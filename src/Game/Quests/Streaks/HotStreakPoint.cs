namespace Zimoweave;

/// <summary>A flame of the streak, and what it is worth: cold at first, it fills from below, then it burns.</summary>
public sealed class HotStreakPoint : Node
{
    private static readonly Vector2 foot = new(.5f, .68f);

    private readonly Icon cold, flame;
    private readonly Node warm;
    private readonly Label factor;
    private readonly float side, phase;
    private float time;

    public bool Burns { get; private set; }

    /// <param name="wide">The room that it takes.</param>
    /// <param name="side">How large the flame itself is.</param>
    public HotStreakPoint(int index, int multiplier, float wide, float side)
    {
        (this.side, phase) = (side, index * 1.7f);
        (Width, Height) = (wide, wide * 1.5f);
        Children =
        [
            cold = new Icon("cold-fire", side) { Anchor = foot, Pivot = Place.Bottom },
            warm = new Node
            {
                Width = side, Height = side, Clips = true, Anchor = foot, Pivot = Place.Bottom,
                Children = [flame = new Icon("fire", side) { Origin = Place.Bottom }],
            },
            factor = new Label($"{multiplier}x")
            {
                Anchor = Place.Bottom, FontSize = wide * .52f, Weight = 800, Outline = Palette.Paper, OutlineWidth = 7,
            },
        ];
        Fill(0);
    }

    /// <summary>So much of it is warm: with 1 it burns, without a word.</summary>
    public void Fill(float part)
    {
        (Burns, warm.Clips) = (part >= 1, part < 1);
        cold.Opacity = Burns ? 0 : 1;                       // else it is seen beside the one that flickers
        warm.Shift = new(0, side * (1 - part));             // the flame stays, and is seen from there on
        flame.Shift = -warm.Shift;
    }

    /// <summary>From now on it is worth more.</summary>
    public void SetPoint(int multiplier)
    {
        factor.Text = $"{multiplier}x";
        Tween(.35f, t => Scale = 1 + .35f * t, Ease.Punch(1));
    }

    /// <summary>It catches fire.</summary>
    public void Light()
    {
        if (Burns) return;
        Fill(1);
        AudioManager.Instance.PlaySound(AudioType.HotStreak_Multiplier);
        flame.Tween(.5f, t => (flame.Scale, cold.Opacity) = (.3f + .7f * t, Math.Clamp(1 - t, 0, 1)), Ease.Back(4));
        var sparks = Add(new Particles { Width = Length.Fill, Height = Length.Fill });
        var (middle, size) = (Extent * new Vector2(.5f, .35f), Extent.X);
        sparks.Burst(middle, 16, size * 5, size * .13f, .7f, Palette.Sun, Palette.Coral);
    }

    protected override void Update(float delta)
    {
        if (Burns) flame.Turn = .07f * MathF.Sin((time += delta) * 5 + phase);
    }
}
