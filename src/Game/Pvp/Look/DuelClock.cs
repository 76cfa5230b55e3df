namespace Zimoweave;

/// <summary>
/// The clock of a turn: lamps round the board go out one after another. In the last five seconds of the player's own
/// turn, the lamps that are left turn red, the number grows, and the edge of the board glows.
/// </summary>
public sealed class DuelClock : Node
{
    private const int LampCount = 60, WarningSeconds = 5;
    /// <summary>The distance of the lamps from the edge of the board, and the radius of their corners.</summary>
    private const float Inset = 29, CornerRadius = 46;
    /// <summary>How much larger the seconds are in a wide window, which is read from farther away.</summary>
    private const float WideWindowScale = 1.35f;

    private readonly DuelLamp[] lamps = [.. Enumerable.Range(0, LampCount).Select(_ => new DuelLamp())];
    private readonly Node glow = new DuelAlarm { Opacity = 0 };
    private readonly Box secondsBox = new() { Size = 54, Radius = 27, Anchor = Place.TopLeft, Pivot = Place.Center };
    private readonly Label secondsLabel = new() { FontSize = 36, Weight = 800, Colour = SKColors.White };
    private SKPathMeasure? ringMeasure;
    private int shownSeconds = -1;
    private float elapsedFraction;

    public DuelClock()
    {
        Size = Length.Fill;
        Touchable = false;
        secondsBox.Add(secondsLabel);
        Children = [.. lamps, glow, secondsBox];
    }

    /// <summary>The player whose turn it is. The number is shown anew, because it changes its colour.</summary>
    public DuelSide Side
    {
        get;
        set
        {
            field = value;
            shownSeconds = -1;
        }
    }

    /// <summary>The position of the seconds, from which the points for time left fly.</summary>
    public Vector2 SecondsPosition => secondsBox.Center;

    protected override void OnArranged()
    {
        float w = ActualSize.X, h = ActualSize.Y;
        using var ring = Build(b =>  // clockwise from the top centre
        {
            b.MoveTo(w / 2, Inset);
            b.ArcTo(new(w - Inset, Inset), new(w - Inset, h / 2), CornerRadius);
            b.ArcTo(new(w - Inset, h - Inset), new(w / 2, h - Inset), CornerRadius);
            b.ArcTo(new(Inset, h - Inset), new(Inset, h / 2), CornerRadius);
            b.ArcTo(new(Inset, Inset), new(w / 2, Inset), CornerRadius);
            b.Close();
        });
        ringMeasure?.Dispose();
        ringMeasure = new SKPathMeasure(ring);
        for (int i = 0; i < LampCount; i++) lamps[i].Offset = GetRingPoint((i + .5f) / LampCount);
        secondsBox.Translation = GetRingPoint(elapsedFraction);
    }

    /// <summary>Returns a point on the ring of lamps. The fraction grows clockwise from 0 at the top centre.</summary>
    private Vector2 GetRingPoint(float fraction)
    {
        if (ringMeasure == null) return default;
        float distance = ringMeasure.Length * Math.Clamp(fraction, 0, 1);
        return ringMeasure.GetPosition(distance, out var point) ? V(point.X, point.Y) : default;
    }

    /// <summary>
    /// Shows the time left. Call this in every frame, because the number moves smoothly along the edge.
    /// </summary>
    public void Show(float secondsLeft, float turnLength)
    {
        elapsedFraction = 1 - Math.Clamp(secondsLeft / turnLength, 0, 1);
        bool isRunningOut = secondsLeft < WarningSeconds && Side == DuelSide.Mine;
        var colour = isRunningOut ? Palette.Coral : Side.Colour();
        for (int i = 0; i < LampCount; i++) lamps[i].Colour = (i + .5f) / LampCount > elapsedFraction ? colour : null;
        secondsBox.Translation = GetRingPoint(elapsedFraction);
        int wholeSeconds = (int)secondsLeft;  // rounded down, as are the points for time left
        if (wholeSeconds == shownSeconds) return;
        shownSeconds = wholeSeconds;
        secondsLabel.Text = $"{wholeSeconds}";
        secondsBox.Fill = isRunningOut ? Tone.Red.Edge : colour.Darker();
        float scale = (isRunningOut ? 1.15f : 1) * (App.Current.IsWide() ? WideWindowScale : 1);
        secondsBox.Tween(.3f, t => secondsBox.Scale = scale + .25f * t, Ease.Punch(1));
        if (!isRunningOut) return;
        AudioManager.Instance.PlaySound(AudioType.Duel_Tick);
        glow.Tween(.87f, t => glow.Opacity = 1 - t, Ease.In);
    }
}

/// <summary>One lamp of the clock.</summary>
internal sealed class DuelLamp : Node
{
    public DuelLamp()
    {
        Size = 30;
        Anchor = Place.TopLeft;
        Pivot = Place.Center;
    }

    /// <summary>Null if the lamp is out.</summary>
    public Color? Colour { get; set { if (Change(ref field, value)) Repaint(); } }

    protected override object? PaintKey => Colour ?? SKColors.Transparent;
    protected override void Paint(Pen pen)
    {
        var c = new ClayPen(pen, Light.Noon);
        if (Colour is { } colour)
        {
            c.Blur(Disc(V(15, 15), 13), 6, colour.Fade(.6f));
            c.Shape(Disc(V(15, 15), 11.5f), colour, 5, 1);
            c.Dot(V(12, 11), 3, SKColors.White);
        }
        else c.Flat(Disc(V(15, 15), 7), new(0x50804820));
    }
}

/// <summary>The red glow along the board's edge in the last seconds.</summary>
internal sealed class DuelAlarm : ClayPicture
{
    protected override void Paint(ClayPen c)
    {
        var edge = RoundRect(44, 44, ActualSize.X - 88, ActualSize.Y - 88, 40);
        var inner = RoundRect(62, 62, ActualSize.X - 124, ActualSize.Y - 124, 30);
        c.DrawInside(edge, () => c.Blur(edge.Thickened(60).Without(inner), 24, Palette.Coral.Fade(.75f)));
        c.Line(edge, 8, Palette.Coral);
    }
}
