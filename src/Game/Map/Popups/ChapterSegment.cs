namespace Zimoweave;

/// <summary>
/// An island in the chapters popup: a small piece of ground with the chapter's landmark, which is a pale mosaic at
/// first and becomes real as the player wins levels.
/// </summary>
public sealed class ChapterSegment : Node
{
    private const float BaseWidth = 640, BaseHeight = 560;
    /// <summary>How many islands fill the width of a wide window: three, and the shore of the next one.</summary>
    private const float IslandsPerWindow = 3.15f;
    private const float MaxScaleInRow = 2.2f, MaxScaleInColumn = 1.2f;
    /// <summary>The smallest distance from the edge of the window to the middle of an island.</summary>
    private const float MinIslandMiddle = 333;
    private readonly ChapterModel chapter;
    private readonly ChapterState? state;
    private readonly Icon lockImage = new("locked", 96) { Anchor = new(.5f, .66f), Touchable = false };
    private readonly Node overlay = new() { Size = Length.Fill, IgnoresLayout = true, Touchable = false };
    private Vector2 islandAnchor;
    private float islandScale = 1;
    /// <summary>The landmark, and the node with all that the segment shows. Both are created by Fill.</summary>
    private MissionSpot landmark = null!;
    private Node? scaledRoot;

    public readonly int chapterNumber;
    public bool locked { get; private set; }
    public Action? OnTap;

    /// <param name="isNew">True if the player has just reached the chapter, and it is still to be opened before their
    /// eyes.</param>
    public ChapterSegment(ChapterModel chapter, bool isNew)
    {
        this.chapter = chapter;
        chapterNumber = chapter.number;
        state = Player.Chapters.Chapters.Find(c => c.number == chapterNumber);
        Order = chapterNumber;  // the name must lie over the landmark of the chapter below
        locked = isNew || state == null;
    }

    /// <summary>
    /// Gives the island its size and place. Three islands are seen at once: one above the other, alternately right and
    /// left, or, in a wide window, large and side by side. There the shore of the next island is visible, too, but not
    /// its name, which would be cut off.
    /// </summary>
    public void FitInto(Vector2 window)
    {
        bool isRow = window.IsWide();
        bool isEven = chapterNumber % 2 == 0;
        islandScale = ScaleFor(window);
        Width = isRow ? BaseWidth * islandScale : Length.Fill;
        // In a column, larger islands overlap a little.
        Height = isRow ? BaseHeight : Math.Clamp(window.Y / 3 - 205, 400, BaseHeight) - 160 * (islandScale - 1);
        float shiftInRow = isEven ? -40 : 40;
        Offset = new(0, isRow ? shiftInRow : 0);
        // In a low window the islands are close together. Then each stays in its half of the window, so that it doesn't
        // hide the name of the next one.
        // The distance is that of the island's middle, as a share of the window's width.
        float distanceFromSide = .353f;
        if (isRow) distanceFromSide = .5f;
        else if (Height.Value < BaseHeight) distanceFromSide = MathF.Max(.25f, MinIslandMiddle / window.X);
        islandAnchor = new(isEven ? 1 - distanceFromSide : distanceFromSide, .5f);
        PutInPlace();
    }

    /// <summary>Returns how much larger the islands are than on a phone.</summary>
    public static float ScaleFor(Vector2 window) => window.IsWide()
        ? MathF.Min(window.X / IslandsPerWindow / BaseWidth, MaxScaleInRow)
        : Math.Clamp(window.X / 2 / BaseWidth, 1, MaxScaleInColumn);

    private void PutInPlace()
    {
        scaledRoot?.Anchor = islandAnchor;
        scaledRoot?.Scale = islandScale;
    }

    /// <summary>
    /// Creates what the segment shows. The popup calls this for one island after another, so that it opens without a
    /// stutter.
    /// </summary>
    public void Fill()
    {
        if (scaledRoot != null) return;
        var island = Island.Of(chapterNumber - 1);
        landmark = island.MakeSpot(chapter.missions.Count - 1);
        landmark.Offset = default;
        landmark.Scale = 1.18f;
        landmark.Origin = default;
        string title = chapterNumber == 0 ? Text.Misc("chapter_intro")
            : Text.Chapters("chapter_number", ("NUMBER", chapterNumber));
        var loadButton = new ZimoButton
        {
            Width = BaseWidth, Height = 550, Layout = Layout.Column(-8),
            IsDefault = chapterNumber == Player.Chapters.GetCurrentChapterNumber(),
            Children =
            [
                new Camera
                {
                    Width = 640, Height = 460, FitArea = new Rect(-320, -350, 320, 110), Touchable = false,
                    Children = [island.MakeIslet(), landmark],
                },
                CreateCaption(state == null ? title : Text.Chapters($"chapter_{chapterNumber}_name"), 56),
                CreateCaption(state != null ? title : UnlockText(chapterNumber), 40),
                overlay,
            ],
            OnTap = locked ? null : OnTap,
        };
        // A node of its own carries the scale, because the button changes its scale when it is pressed.
        scaledRoot = Add(new Node { Pivot = Place.Center, PaintsAtScale = true, Children = [loadButton] });
        PutInPlace();
        if (locked) overlay.Add(lockImage);
        var look = state?.completed == true ? MissionSpotLook.Solved : MissionSpotLook.Open;
        if (locked) look = MissionSpotLook.Closed;
        landmark.Show(look, GetDoneShare(state));
    }

    public static string UnlockText(int chapter) =>
        Text.Misc("unlocks_at_level_number", ("NUMBER", Game.LevelsBefore(chapter) + 1));

    private static Label CreateCaption(string text, float size) => new(text)
    {
        FontSize = size, Weight = 800, Colour = Palette.Paper, OutlineColour = new(0x70204A90), OutlineWidth = size / 7,
    };

    private static float GetDoneShare(ChapterState? state) =>
        state == null ? 0 : state.Score / (float)Math.Max(1, state.Size);

    /// <summary>Shows Zimo beside the island, because the player is in this chapter.</summary>
    public void ShowZimo()
    {
        var zimo = new Zimo(170) { Anchor = new(.15f, .72f), Pivot = Zimo.Feet, Origin = Zimo.Feet };
        overlay.ReplaceChildren(zimo);
        zimo.GrowIn(.4f);
        zimo.Play(ZimoAct.EnterLevel);
    }

    /// <summary>Lets the lock fall off and light run over the landmark.</summary>
    public Routine Unlock() => Start(UnlockChapterC());

    private Steps UnlockChapterC()
    {
        AudioManager.Instance.PlaySound(AudioType.Train_Unlocks);
        yield return lockImage.Tween(.4f, t =>
        {
            lockImage.Translation = new(0, 180 * t);
            lockImage.Opacity = 1 - t;
            lockImage.Rotation = t;
        }, Ease.In);
        locked = false;
        yield return landmark.Open();
        ShowZimo();
        yield return Wait.Seconds(1);
    }
}
