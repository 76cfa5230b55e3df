namespace Zimoweave;

/// <summary>
/// A flame on the way of the streak: it burns when the way has come to it. Each is larger than the last.
/// </summary>
public sealed class HotStreakPoint : Node
{
    private readonly Icon flame;
    private readonly Label factor;
    private readonly float phase;
    private float time;

    /// <summary>The part of the way at which it stands.</summary>
    public readonly float At;
    public bool Burns { get; private set; }

    public HotStreakPoint(int index, int of, int multiplier, float size)
    {
        (At, phase) = ((index + 1f) / of, index * 1.7f);
        float side = size * (.5f + .65f * (index + 1) / of);
        (Width, Height) = (size, size * 1.5f);
        Children =
        [
            flame = new Icon("fire", side)
            {
                Anchor = new(.5f, .68f), Pivot = Place.Bottom, Origin = Place.Bottom, Opacity = .25f, Scale = .7f,
            },
            factor = new Label($"x{multiplier}")
            {
                Anchor = Place.Bottom, FontSize = size * .52f, Weight = 800, Outline = Palette.Paper, OutlineWidth = 7,
            },
        ];
    }

    /// <summary>Burns, or is out, without a word.</summary>
    public void SetFlameState(bool burns)
    {
        Burns = burns;
        (flame.Opacity, flame.Scale) = burns ? (1, 1) : (.25f, .7f);
    }

    /// <summary>From now on it is worth more.</summary>
    public void SetPoint(int multiplier)
    {
        factor.Text = $"x{multiplier}";
        Tween(.35f, t => Scale = 1 + .35f * t, Ease.Punch(1));
    }

    /// <summary>It catches fire.</summary>
    public void Light()
    {
        if (Burns) return;
        (Burns, flame.Opacity) = (true, 1);
        AudioManager.Instance.PlaySound(AudioType.HotStreak_Multiplier);
        flame.Tween(.5f, t => flame.Scale = .3f + .7f * t, Ease.Back(4));
        var sparks = Add(new Particles { Width = Length.Fill, Height = Length.Fill, Touchable = false });
        var (middle, size) = (Extent * new Vector2(.5f, .35f), Extent.X);
        sparks.Burst(middle, 16, size * 5, size * .13f, .7f, Palette.Sun, Palette.Coral);
    }

    protected override void Update(float delta)
    {
        if (Burns) flame.Turn = .07f * MathF.Sin((time += delta) * 5 + phase);
    }
}
