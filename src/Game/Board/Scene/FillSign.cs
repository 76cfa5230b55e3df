namespace Zimoweave;

/// <summary>
/// The picture of a filled cell on the switch. If somebody plays by keyboard but has never drawn a line with it, an
/// animation shows how: the key goes down, and while it is held, one cell becomes three.
/// </summary>
public sealed class FillSign : Node
{
    private const float LargeCellSize = 58, SmallCellSize = 36, CellDistance = 43;
    private const float KeyDownTime = 1, CellInterval = .45f, KeyUpTime = 3.1f, ChangeSeconds = .25f, CycleSeconds = 8;
    private readonly KeyCap keyCap;
    private float time;

    public FillSign(KeyCap keyCap)
    {
        this.keyCap = keyCap;
        Width = 2 * CellDistance + SmallCellSize;
        Height = LargeCellSize;
        Anchor = Place.TopLeft;
        Pivot = Place.Center;
        Touchable = false;
    }

    public Color Colour { get; set { if (Change(ref field, value)) Redraw(); } }

    protected override bool IsAmbient => true;

    /// <summary>
    /// True if the animation should play. In tutorials a hand shows the same. An animation that has begun plays to its
    /// end.
    /// </summary>
    private bool ShouldPlay => time > KeyDownTime
        || keyCap.IsSeen && !Player.HasDrawnByKey && !Game.IsPlayingTutorial && Parent!.Touchable;

    protected override void Update(float delta)
    {
        float oldTime = time;
        time = ShouldPlay ? (time + delta) % CycleSeconds : 0;
        keyCap.IsShownDown = time is > KeyDownTime and < KeyUpTime;
        if (IsMoving(oldTime) || IsMoving(time)) Redraw();
    }

    private static bool IsMoving(float time) => time is > KeyDownTime and < KeyUpTime + ChangeSeconds;

    /// <summary>
    /// The progress of a change that begins at this time, from 0 to 1. It goes back to 0 when the key is released.
    /// </summary>
    private float ProgressSince(float startTime) => EaseFrom(startTime) - EaseFrom(KeyUpTime);

    private float EaseFrom(float startTime) => Ease.InOut(Math.Clamp((time - startTime) / ChangeSeconds, 0, 1));

    protected override void Draw(Pen pen)
    {
        float progress = ProgressSince(KeyDownTime);
        DrawCell(-CellDistance * progress, LargeCellSize + (SmallCellSize - LargeCellSize) * progress);
        for (int i = 1; i < 3; i++)
        {
            float size = SmallCellSize * ProgressSince(KeyDownTime + i * CellInterval);
            DrawCell(CellDistance * (i - 1) * progress, size);
        }

        void DrawCell(float x, float size)
        {
            if (size <= 0) return;
            var corner = (ActualSize - new Vector2(size)) / 2 + new Vector2(x, 0);
            pen.Box(Rect.Create(corner.X, corner.Y, size, size), size / 4, Colour);
        }
    }
}
