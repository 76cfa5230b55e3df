namespace Zimoweave;

/// <summary>
/// A tutorial over a popup or the map. The screen is dark except for a few nodes, Zimo says a sentence, and the hand
/// shows what to touch. All of this is placed again when the window changes its size.
/// </summary>
public class ScreenTutorial : Node
{
    private readonly TutorialHandHelper hand = new();
    private readonly SpotlightImage spotlight = new() { LetsTouchesThrough = true };
    /// <summary>The nodes that are bright, with the corner radius of their light.</summary>
    private (Node Node, float Corners)[] litNodes = [];
    private Func<(Node, float)[]> getLitNodes = () => [];
    private Rect[] litAreas = [];
    /// <summary>The node at which the hand points.</summary>
    private (Node Node, float Tilt)? target;
    private (Func<Vector2> GetSpeakerPosition, string Text, bool AsksForTap)? message;
    /// <summary>The button that ends the tutorial, and what it usually does.</summary>
    private (ZimoButton Button, Action? UsualAction)? endButton;
    private bool wasCovered;
    private Routine? returnRoutine;

    /// <summary>Called after a tap in the dark. If it is null, such a tap does nothing.</summary>
    protected Action? onTapBeside;

    /// <summary>
    /// True while a tutorial darkens the screen or waits for a tap anywhere, in a level, too. Then only the bright
    /// nodes can be touched; even buttons above the dark don't answer.
    /// </summary>
    public static bool IsShowing =>
        App.Current.Root.All<SpotlightImage>().Any(light => light is { IsVisible: true, Opacity: 1 });

    public ScreenTutorial(Action? onTapBeside = null)
    {
        this.onTapBeside = onTapBeside;
        Size = Length.Fill;
        IgnoresLayout = true;
        Children = [spotlight, hand];
        spotlight.SetOnClickEvent(() => this.onTapBeside?.Invoke());
    }

    protected override bool Covers(Vector2 p) => false;

    /// <summary>
    /// Lights up some nodes. The first one can be touched, the others are only visible. Without any nodes the whole
    /// screen is bright again.
    /// </summary>
    protected void Light(params (Node Node, float Corners)[] nodes) => Light(() => nodes);

    /// <summary>
    /// Lights up nodes that depend on the window: the function is called again when its size changes.
    /// </summary>
    protected void Light(Func<(Node Node, float Corners)[]> getNodes)
    {
        getLitNodes = getNodes;
        litNodes = getNodes();
        litAreas = [];
        if (litNodes.Length > 0) spotlight.Darken();
        else if (spotlight.Touchable) spotlight.Brighten();
        spotlight.Touchable = litNodes.Length > 0;  // while the dark fades out, the player can touch everything
        UpdateSpotlights();
    }

    /// <summary>
    /// Returns the corners for light on a node of a scene. In a wide window such nodes have no frame, so the light is
    /// soft.
    /// </summary>
    public static float CornersInScene(float corners) => App.Current.IsWide() ? SpotlightImage.Soft : corners;

    /// <summary>
    /// True if popups lie over the tutorial. Then it must not speak, because speech bubbles would lie above them.
    /// </summary>
    private bool IsCovered => ParentPopup is { } popup
        ? PopupManager.Instance.popupStack.Front != popup : PopupManager.Instance.IsAnyPopupOpened();
    private PopupBase? ParentPopup => Up<PopupBase>();

    /// <summary>Says something at once or, if popups cover the tutorial, when they have gone.</summary>
    /// <param name="getSpeakerPosition">Returns where the speaker's mouth is on the screen.</param>
    /// <param name="asksForTap">True if a tap anywhere leads on. A hand at the bubble shows that.</param>
    protected void Say(Func<Vector2> getSpeakerPosition, string text, bool asksForTap = false)
    {
        message = (getSpeakerPosition, text, asksForTap);
        wasCovered = IsCovered;
        if (wasCovered) return;
        SpeechBubbleManager.Say(getSpeakerPosition(), text, tapToContinue: asksForTap);
        AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_ZimoChat);
    }

    /// <summary>
    /// Waits until the map's buttons have come back after a popup. Their positions aren't known before.
    /// </summary>
    protected Steps WaitForButtons()
    {
        using (BlockInput("buttons come back")) yield return Wait.Seconds(.4f);
    }

    /// <summary>
    /// Lets a tap on this button end the tutorial and call <paramref name="onTap"/>. After the tutorial the button
    /// works as before.
    /// </summary>
    protected void EndOnTap(ZimoButton button, Action onTap)
    {
        endButton = (button, button.OnTap);
        button.SetOnClickEvent(() =>
        {
            Remove();
            onTap();
        });
    }

    protected void PointAt(Node node, float tilt = 0)
    {
        target = (node, tilt);
        hand.ClickHand(PositionOf(node), tilt);
    }

    /// <summary>Removes the speech bubble and the hand. The light stays.</summary>
    protected void HideMessage()
    {
        if (message != null) SpeechBubbleManager.Say(default, "");
        message = null;
        target = null;
        hand.HideHand();
    }

    private Vector2 PositionOf(Node node) => ToLocal(node.Center) + new Vector2(0, 24);

    protected bool IsSpeaking => message != null;

    protected override void OnShow()
    {
        Listen(App.Current.Resizing, () => Start(Reposition()));
        // A popup that fills the screen is hidden within a frame, before Update could notice it.
        Listen(PopupManager.OnPopupFocusChanged, (_, _, _) => wasCovered |= IsCovered);
        if (IsSpeaking || target != null) ShowAgain();
    }

    /// <summary>
    /// Says and shows everything again, because the popup that covered it has gone, or the one beneath was rebuilt.
    /// </summary>
    internal void ShowAgain()
    {
        returnRoutine?.End();
        returnRoutine = Start(ShowAgainLater());
    }

    /// <summary>
    /// Waits for the popup or for the map's buttons, then places everything. The tutorial may have begun while it was
    /// covered, when the buttons were away.
    /// </summary>
    private Steps ShowAgainLater()
    {
        if (ParentPopup is { } popup) yield return PopupBase.ArrivalAround(popup);
        else yield return Start(WaitForButtons());
        yield return Start(Reposition());
    }

    protected override void Update(float delta)
    {
        bool isCovered = IsCovered;
        if (wasCovered && !isCovered) ShowAgain();
        wasCovered = isCovered;
        if (ParentPopup == null) Opacity = isCovered ? 0 : 1;  // a tutorial over the map would lie above popups
        UpdateSpotlights();
    }

    private void UpdateSpotlights()
    {
        if (litNodes.Any(lit => !lit.Node.IsInTree)) return;
        var litParts = litNodes.Concat(litNodes.SelectMany(FindBadges)).ToArray();
        Rect[] areas = [.. litParts.Select(lit => LocalArea(lit.Node.Bounds))];
        if (areas.SequenceEqual(litAreas)) return;
        litAreas = areas;
        if (areas.Length == 0) return;
        spotlight.SetSpotlight(areas[0], litNodes[0].Corners);
        spotlight.SetExtraSpotlights(areas.Zip(litParts, (area, lit) => (area, lit.Corners)).Skip(1));
    }

    /// <summary>
    /// Returns the badges that stick out of a bright node. Without light of their own, the dark would cut them in two.
    /// </summary>
    private static IEnumerable<(Node Node, float Corners)> FindBadges((Node Node, float Corners) lit)
    {
        if (lit.Corners == SpotlightImage.Soft) return [];
        var badges = lit.Node.Children.OfType<Badge>().Where(badge => badge.IsVisible);
        return badges.Select(badge => ((Node)badge, badge.Radius));
    }

    private Steps Reposition()
    {
        yield return null;  // the scene follows a new window size one frame later
        yield return Wait.Layout;
        if (litNodes.Length > 0) Light(getLitNodes);
        if (target is { Node.IsInTree: true } shownTarget) PointAt(shownTarget.Node, shownTarget.Tilt);
        if (message is not { } shownMessage || IsCovered) yield break;
        var speakerPosition = shownMessage.GetSpeakerPosition();
        if (SpeechBubbleManager.IsShowing(speakerPosition, shownMessage.Text)) yield break;
        SpeechBubbleManager.Say(default, "");
        SpeechBubbleManager.Say(speakerPosition, shownMessage.Text, tapToContinue: shownMessage.AsksForTap);
    }

    protected override void OnLeave()
    {
        HideMessage();
        if (endButton is var (button, usualAction)) button.OnTap = usualAction;
        if (litNodes.Length > 0 && Opacity == 1 && Parent is { Ended: false, IsVisible: true }) LeaveDark();
    }

    /// <summary>
    /// Lets the dark fade out. It lies over the popup and not in it, because the popup may slide out at the same time.
    /// </summary>
    private void LeaveDark()
    {
        Node covered = ParentPopup ?? (Node)this;
        covered.Parent!.Add(new SpotlightImage.FadingDark(spotlight) { Order = covered.Order });
    }
}
