namespace Zimoweave;

/// <summary>
/// A lesson over a popup or the map: all is dark but a few things, Zimo says a sentence, and the hand shows what to
/// touch. Light, hand and words stay with their things when the window changes its size.
/// </summary>
public class ScreenLesson : Node
{
    private readonly TutorialHandHelper hand = new();
    private readonly SpotlightImage dark = new() { LetsThrough = true };
    private (Node Thing, float Corners)[] lit = [];
    private Rect[] shown = [];
    private (Node Thing, float Tilt)? target;
    private (Func<Vector2> Speaker, string Words, bool AsksForTap)? said;
    private (ZimoButton Door, Action? Usual)? way;
    private bool wasCovered;
    private Routine? comingBack;

    /// <summary>Nothing beside what is shown can be touched, not even above the dark.</summary>
    public static bool IsOn => App.Current.Root.All<SpotlightImage>().Any(light => light.Shown);

    /// <summary>Answers a tap in the dark. Without it such a tap does nothing.</summary>
    protected Action? tappedBeside;

    public ScreenLesson(Action? tappedBeside = null)
    {
        this.tappedBeside = tappedBeside;
        (Width, Height, Loose) = (Length.Fill, Length.Fill, true);
        Children = [dark, hand];
        dark.SetOnClickEvent(() => this.tappedBeside?.Invoke());
    }

    protected override bool Covers(Vector2 p) => false;

    /// <summary>The first thing can be touched, the others are only seen. None: all is bright again.</summary>
    protected void Light(params (Node Thing, float Corners)[] things)
    {
        (lit, shown) = (things, []);
        dark.Active = things.Length > 0;
        Follow();
    }

    /// <summary>In a wide window what stands in a scene has no frame around it: soft light falls on it.</summary>
    public static float InScene(float corners) => App.Current.IsWide() ? SpotlightImage.Soft : corners;

    /// <summary>Popups lie over its own one, or over the map: words would lie above them.</summary>
    private bool IsCovered => Home is { } home
        ? PopupManager.Instance.popupStack.Front != home : PopupManager.Instance.IsAnyPopupOpened();
    private PopupBase? Home => Up<PopupBase>();

    /// <summary>At once, or when what covers it has gone.</summary>
    /// <param name="speaker">Where the mouth is, on the screen.</param>
    /// <param name="asksForTap">A tap anywhere leads on: a hand at the bubble says so.</param>
    protected void Say(Func<Vector2> speaker, string words, bool asksForTap = false)
    {
        said = (speaker, words, asksForTap);
        wasCovered = IsCovered;
        if (wasCovered) return;
        SpeechBubbleManager.Say(speaker(), words, tapToContinue: asksForTap);
        AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_ZimoChat);
    }

    /// <summary>What was open has just gone: only when the map's buttons are back is it known where they are.</summary>
    protected Steps AwaitButtons()
    {
        using (BlockInput("buttons come back")) yield return Wait.Seconds(.4f);
    }

    /// <summary>A tap on it ends the lesson and leads on. Afterwards it does again what it always did.</summary>
    protected void LeadThrough(ZimoButton door, Action leads)
    {
        way = (door, door.OnTap);
        door.SetOnClickEvent(() =>
        {
            Remove();
            leads();
        });
    }

    protected void PointAt(Node thing, float tilt = 0)
    {
        target = (thing, tilt);
        hand.ClickHand(PlaceOf(thing), tilt);
    }

    /// <summary>Words and hand go; the light stays.</summary>
    protected void Hush()
    {
        if (said != null) SpeechBubbleManager.Say(default, "");
        (said, target) = (null, null);
        hand.HideHand();
    }

    private Vector2 PlaceOf(Node thing) => ToLocal(thing.Center) + new Vector2(0, 24);

    protected bool IsSpeaking => said != null;

    protected override void OnShow()
    {
        Listen(App.Current.Resizing, () => Start(PlaceAnew()));
        if (IsSpeaking || target != null) BeginAgain();
    }

    /// <summary>What covered it has gone: it says and shows the same again.</summary>
    private void BeginAgain()
    {
        comingBack?.End();
        comingBack = Start(ComeBack());
    }

    /// <summary>It may have begun while it was covered, and the map's buttons were away.</summary>
    private Steps ComeBack()
    {
        if (Home is { } home) yield return Wait.Until(() => !home.popuper.IsTransitioning);
        else yield return Start(AwaitButtons());
        yield return Start(PlaceAnew());
    }

    protected override void Update(float delta)
    {
        bool isCovered = IsCovered;
        if (wasCovered && !isCovered) BeginAgain();
        wasCovered = isCovered;
        if (Home == null) Opacity = isCovered ? 0 : 1;                          // or it would lie above, too
        Follow();
    }

    private void Follow()
    {
        if (lit.Any(one => !one.Thing.InTree)) return;
        var bright = lit.Concat(lit.SelectMany(Badges)).ToArray();
        Rect[] areas = [.. bright.Select(one => LocalArea(one.Thing.Bounds))];
        if (areas.SequenceEqual(shown)) return;
        shown = areas;
        if (areas.Length == 0) return;
        dark.SetSpotlight(areas[0], lit[0].Corners);
        dark.SetExtraSpotlights(areas.Zip(bright, (area, one) => (area, one.Corners)).Skip(1));
    }

    /// <summary>What stands out of a thing's edge, the dark would cut in two.</summary>
    private static IEnumerable<(Node Thing, float Corners)> Badges((Node Thing, float Corners) one) =>
        one.Thing.Children.OfType<Badge>().Where(badge => badge.Shown && one.Corners != SpotlightImage.Soft)
            .Select(badge => ((Node)badge, badge.Radius));

    private Steps PlaceAnew()
    {
        yield return null;                                      // a window's scene follows a frame later
        yield return Wait.Layout;
        if (target is { Thing.InTree: true } pointed) PointAt(pointed.Thing, pointed.Tilt);
        if (said is not { } words || IsCovered) yield break;
        var mouth = words.Speaker();
        if (SpeechBubbleManager.IsSaid(mouth, words.Words)) yield break;
        SpeechBubbleManager.Say(default, "");
        SpeechBubbleManager.Say(mouth, words.Words, tapToContinue: words.AsksForTap);
    }

    protected override void OnLeave()
    {
        Hush();
        if (way is var (door, usual)) door.OnTap = usual;
    }
}
