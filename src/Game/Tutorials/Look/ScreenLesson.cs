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
    private (Func<Vector2> Speaker, string Words)? said;
    private (ZimoButton Door, Action? Usual)? way;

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
    public static float InScene(float corners) => PopupBase.IsWide ? SpotlightImage.Soft : corners;

    /// <param name="speaker">Where the mouth is, on the screen.</param>
    protected void Say(Func<Vector2> speaker, string words)
    {
        SpeechBubbleManager.Say(speaker(), words);
        AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_ZimoChat);
        said = (speaker, words);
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

    /// <summary>What covered its popup has gone: it says and shows the same again.</summary>
    protected override void OnShow()
    {
        Listen(App.Current.Resizing, () => Start(PlaceAnew()));
        if (IsSpeaking || target != null) Start(ComeBack());
    }

    private Steps ComeBack()
    {
        if (Up<PopupBase>() is { } home) yield return Wait.Until(() => !home.popuper.IsTransitioning);
        yield return Start(PlaceAnew());
    }

    protected override void Update(float delta)
    {
        bool isCovered = Up<PopupBase>() == null && PopupManager.Instance.IsAnyPopupOpened();       // or it'd lie above
        if (!isCovered && Opacity == 0) Start(ComeBackOnMap());
        Opacity = isCovered ? 0 : 1;
        Follow();
    }

    /// <summary>It may have begun under that popup, while the map's buttons were away.</summary>
    private Steps ComeBackOnMap()
    {
        yield return Start(AwaitButtons());
        yield return Start(PlaceAnew());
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
        if (said is not { } words) yield break;
        SpeechBubbleManager.Say(default, "");
        SpeechBubbleManager.Say(words.Speaker(), words.Words);
    }

    protected override void OnLeave()
    {
        Hush();
        if (way is var (door, usual)) door.OnTap = usual;
    }
}
