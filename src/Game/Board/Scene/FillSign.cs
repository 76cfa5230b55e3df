namespace Zimoweave;

/// <summary>
/// The picture of a filled cell on the switch. If somebody plays by keyboard but has never drawn a line with it, an
/// animation shows how: the key goes down, and while it is held, one cell becomes three.
/// </summary>
public sealed class FillSign : Node
{
    private const float Large = 58, Small = 36, Step = 43;
    private const float Down = 1, Next = .45f, Up = 3.1f, ChangeSeconds = .25f, CycleSeconds = 8;
    private readonly KeyCap key;
    private float time;

    public FillSign(KeyCap key)
    {
        this.key = key;
        Width = 2 * Step + Small;
        Height = Large;
        Anchor = Place.TopLeft;
        Pivot = Place.Center;
        Touchable = false;
    }

    public Color Color
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Redraw();
        }
    }

    protected override bool IsAmbient => true;

    /// <summary>
    /// True if the animation should play. In tutorials a hand shows the same. An animation that has begun plays to its
    /// end.
    /// </summary>
    private bool ShouldPlay => time > Down
        || key.IsSeen && !Player.HasDrawnByKey && !Game.IsPlayingTutorial && Parent!.Touchable;

    protected override void Update(float delta)
    {
        float before = time;
        time = ShouldPlay ? (time + delta) % CycleSeconds : 0;
        key.IsShownDown = time is > Down and < Up;
        if (Moves(before) || Moves(time)) Redraw();
    }

    private static bool Moves(float at) => at is > Down and < Up + ChangeSeconds;

    /// <summary>
    /// The progress of a change that begins at this time, from 0 to 1. It goes back to 0 when the key is released.
    /// </summary>
    private float ProgressSince(float begin) =>
        Ease.InOut(Math.Clamp((time - begin) / ChangeSeconds, 0, 1)) - Ease.InOut(
        Math.Clamp((time - Up) / ChangeSeconds, 0, 1));

    protected override void Draw(Pen pen)
    {
        float first = ProgressSince(Down);
        Cell(-Step * first, Large + (Small - Large) * first);
        for (int i = 1; i < 3; i++) Cell(Step * (i - 1) * first, Small * ProgressSince(Down + i * Next));

        void Cell(float x, float size)
        {
            if (size <= 0) return;
            var corner = (ActualSize - new Vector2(size)) / 2 + new Vector2(x, 0);
            pen.Box(Rect.Create(corner.X, corner.Y, size, size), size / 4, Color);
        }
    }
}
