namespace Zimoweave;

/// <summary>
/// A flame in the streak's bar, with its factor. The flame fills from below with each win, and burns when it is full.
/// </summary>
public sealed class HotStreakPoint : Node
{
    private static readonly Vector2 flameBottom = new(.5f, .68f);

    private readonly Icon coldFlame, warmFlame;
    private readonly Node flameWindow;
    private readonly Label factor;
    private readonly float flameSize, phase;
    private float time, filledFraction;

    public bool IsBurning { get; private set; }

    /// <param name="width">The width of the whole node.</param>
    /// <param name="flameSize">The size of the flame itself.</param>
    public HotStreakPoint(int index, int multiplier, float width, float flameSize)
    {
        this.flameSize = flameSize;
        phase = index * 1.7f;
        Width = width;
        Height = width * 1.5f;
        Children =
        [
            coldFlame = new Icon("cold-fire", flameSize) { Anchor = flameBottom, Pivot = Place.Bottom },
            flameWindow = new Node
            {
                Size = flameSize, Clips = true, Anchor = flameBottom, Pivot = Place.Bottom,
                Children = [warmFlame = new Icon("fire", flameSize) { Origin = Place.Bottom }],
            },
            factor = new Label($"{multiplier}x")
            {
                Anchor = Place.Bottom, FontSize = width * .52f, Weight = 800, OutlineColour = Palette.Paper,
                OutlineWidth = 7,
            },
        ];
        Fill(0);
    }

    /// <summary>Sets how far the flame is filled. At 1 it burns, without an animation.</summary>
    public void Fill(float fraction)
    {
        filledFraction = fraction;
        IsBurning = fraction >= 1;
        flameWindow.Clips = fraction < 1;
        coldFlame.Opacity = IsBurning ? 0 : 1;  // a burning flame flickers, and would not always hide the cold one
        // The window uncovers the warm flame from below, while the flame itself stays in place.
        flameWindow.Translation = new(0, flameSize * (1 - fraction));
        warmFlame.Translation = -flameWindow.Translation;
    }

    /// <summary>Shows a new factor.</summary>
    public void SetPoint(int multiplier)
    {
        factor.Text = $"{multiplier}x";
        Pulse(.35f, growth: .35f);
    }

    /// <summary>
    /// Lights the flame with an animation: a cold flame grows, and one that wins have filled flares up.
    /// </summary>
    public void Light()
    {
        if (IsBurning) return;
        bool isCold = filledFraction == 0;
        Fill(1);
        AudioManager.Instance.PlaySound(AudioType.HotStreak_Multiplier);
        if (!isCold) warmFlame.Pulse(.5f, growth: .4f);
        else warmFlame.Tween(.5f, t =>
        {
            warmFlame.Scale = .3f + .7f * t;
            coldFlame.Opacity = Math.Clamp(1 - t, 0, 1);
        }, Ease.Back(4));
        var sparks = Add(new Particles { Size = Length.Fill });
        float size = ActualSize.X;
        sparks.Burst(ActualSize * new Vector2(.5f, .35f), 16, size * 5, size * .13f, .7f, Palette.Sun, Palette.Coral);
    }

    protected override bool IsAmbient => true;
    protected override void Update(float delta)
    {
        if (!IsBurning) return;
        time += delta;
        warmFlame.Rotation = .07f * MathF.Sin(time * 5 + phase);
    }
}
