namespace Zimoweave;

/// <summary>
/// An island in small, with its landmark: a mosaic at first, real as far as the player has brought it.
/// </summary>
public sealed class ChapterSegment : Node
{
    private const float Wide = 640, Tall = 560, SeenInRow = 3.15f, LargestInRow = 2.2f, LargestInColumn = 1.2f;
    private readonly ChapterModel chapter;
    private readonly ChapterState? state;
    private Spot landmark = null!;                  // there when it is filled
    private readonly Icon lockImage = new("locked", 96) { Anchor = new(.5f, .66f), Touchable = false };
    private readonly Node overlay = new()
    {
        Width = Length.Fill, Height = Length.Fill, Loose = true, Touchable = false,
    };
    private Node? stand;                            // it, too
    private Vector2 middle;
    private float large = 1;

    public readonly int chapterNumber;
    public bool locked { get; private set; }
    public Action? OnTap;

    /// <param name="isNew">It was reached just now, and is still to be opened.</param>
    public ChapterSegment(ChapterModel chapter, bool isNew)
    {
        (this.chapter, chapterNumber) = (chapter, chapter.number);
        state = Player.Chapters.Chapters.Find(c => c.number == chapterNumber);
        Order = chapterNumber;                      // its name lies over the next one's landmark, below
        locked = isNew || state == null;
    }

    /// <summary>
    /// Three are seen at once: one above the other, now right, now left, or large and side by side. There the shore of
    /// the next one is in sight, too, but not its words: they would be cut.
    /// </summary>
    public void FitInto(Vector2 window)
    {
        bool isRow = window.IsWide(), isEven = chapterNumber % 2 == 0;
        large = LargeIn(window);
        Width = isRow ? Wide * large : Length.Fill;
        Height = isRow ? Tall : Math.Clamp(window.Y / 3 - 205, 400, Tall) - 160 * (large - 1);
        Offset = new(0, !isRow ? 0 : isEven ? -40 : 40);
        // Where they are close together each has its half of the window: so none hides the name of the next one.
        float left = isRow ? .5f : Height.Value < Tall ? MathF.Max(.25f, 333 / window.X) : .353f;
        middle = new(isEven ? 1 - left : left, .5f);
        PutInPlace();
    }

    /// <summary>How much larger than on a phone they are.</summary>
    public static float LargeIn(Vector2 window) => window.IsWide()
        ? MathF.Min(window.X / SeenInRow / Wide, LargestInRow) : Math.Clamp(window.X / 2 / Wide, 1, LargestInColumn);

    private void PutInPlace()
    {
        stand?.Anchor = middle;
        stand?.Scale = large;
    }

    /// <summary>Draws it, once. The popup does so for one after another, that it may open without a stutter.</summary>
    public void Fill()
    {
        if (stand != null) return;
        var island = Island.Of(chapterNumber - 1);
        landmark = island.Portrait(chapter.missions.Count - 1);
        (landmark.Offset, landmark.Scale, landmark.Origin) = (default, 1.18f, default);
        string title = chapterNumber == 0 ? Text.Misc("chapter_intro")
            : Text.Chapters("chapter_number", ("NUMBER", chapterNumber));
        var loadButton = new ZimoButton
        {
            Width = Wide, Height = 550, Layout = Layout.Column(-8),
            LeadsOn = chapterNumber == Player.Chapters.GetCurrentChapterNumber(),
            Children =
            [
                new Camera
                {
                    Width = 640, Height = 460, Fit = new Rect(-320, -350, 320, 110), Touchable = false,
                    Children = [island.Islet(), landmark],
                },
                Caption(state == null ? title : Text.Chapters($"chapter_{chapterNumber}_name"), 56),
                Caption(state != null ? title : OpensAt(chapterNumber), 40),
                overlay,
            ],
            OnTap = locked ? null : OnTap,
        };
        // A button's own scale is the finger's.
        stand = Add(new Node { Pivot = Place.Center, StandsScaled = true, Children = [loadButton] });
        PutInPlace();
        if (locked) overlay.Add(lockImage);
        landmark.Show(locked ? SpotLook.Closed : state!.completed ? SpotLook.Solved : SpotLook.Open, Done(state));
    }

    public static string OpensAt(int chapter) =>
        Text.Misc("unlocks_at_level_number", ("NUMBER", Game.LevelsBefore(chapter) + 1));

    private static Label Caption(string text, float size) => new(text)
    {
        FontSize = size, Weight = 800, Color = Palette.Paper, Outline = new(0x70204A90), OutlineWidth = size / 7,
    };

    private static float Done(ChapterState? state) =>
        state == null ? 0 : state.missions.Sum(m => m.score) / (float)Math.Max(1, state.missions.Sum(m => m.maxScore));

    /// <summary>Zimo is here.</summary>
    public void ShowPin()
    {
        var pin = new Zimo(170) { Anchor = new(.15f, .72f), Pivot = Zimo.Feet, Origin = Zimo.Feet };
        overlay.Refill(pin);
        pin.Tween(.4f, t => pin.Scale = t, Ease.Settle);
        pin.Play(ZimoAct.EnterLevel);
    }

    /// <summary>The lock falls off, and light runs over the landmark.</summary>
    public Routine Unlock() => Start(UnlockChapterC());

    private Steps UnlockChapterC()
    {
        yield return lockImage.Tween(.4f, t =>
            (lockImage.Shift, lockImage.Opacity, lockImage.Turn) = (new(0, 180 * t), 1 - t, t), Ease.In);
        locked = false;
        yield return landmark.Open();
        ShowPin();
        yield return Wait.Seconds(1);
    }
}
