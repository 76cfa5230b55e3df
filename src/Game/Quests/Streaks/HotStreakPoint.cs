namespace Zimoweave;

/// <summary>
/// A flame in the streak's bar, with its factor. The flame fills from below with each win, and burns when it is full.
/// </summary>
public sealed class HotStreakPoint : Node
{
    private static readonly Vector2 foot = new(.5f, .68f);

    private readonly Icon cold, flame;
    private readonly Node warm;
    private readonly Label factor;
    private readonly float side, phase;
    private float time;

    public bool IsBurning { get; private set; }

    /// <param name="wide">The width of the whole node.</param>
    /// <param name="side">The size of the flame itself.</param>
    public HotStreakPoint(int index, int multiplier, float wide, float side)
    {
        this.side = side;
        phase = index * 1.7f;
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
                Anchor = Place.Bottom, FontSize = wide * .52f, Weight = 800, OutlineColor = Palette.Paper,
                OutlineWidth = 7,
            },
        ];
        Fill(0);
    }

    /// <summary>Sets how far the flame is filled. At 1 it burns, without an animation.</summary>
    public void Fill(float part)
    {
        IsBurning = part >= 1;
        warm.Clips = part < 1;
        cold.Opacity = IsBurning ? 0 : 1;  // otherwise it would be visible behind the flickering flame
        warm.Translation = new(0, side * (1 - part));  // uncovers the flame from below; the flame itself stays in place
        flame.Translation = -warm.Translation;
    }

    /// <summary>Shows a new factor.</summary>
    public void SetPoint(int multiplier)
    {
        factor.Text = $"{multiplier}x";
        Tween(.35f, t => Scale = 1 + .35f * t, Ease.Punch(1));
    }

    /// <summary>Lights the flame with an animation.</summary>
    public void Light()
    {
        if (IsBurning) return;
        Fill(1);
        AudioManager.Instance.PlaySound(AudioType.HotStreak_Multiplier);
        flame.Tween(.5f, t => (flame.Scale, cold.Opacity) = (.3f + .7f * t, Math.Clamp(1 - t, 0, 1)), Ease.Back(4));
        var sparks = Add(new Particles { Width = Length.Fill, Height = Length.Fill });
        var (middle, size) = (ActualSize * new Vector2(.5f, .35f), ActualSize.X);
        sparks.Burst(middle, 16, size * 5, size * .13f, .7f, Palette.Sun, Palette.Coral);
    }

    protected override void Update(float delta)
    {
        if (!IsBurning) return;
        time += delta;
        flame.Rotation = .07f * MathF.Sin(time * 5 + phase);
    }
}
