namespace Zimoweave;

/// <summary>
/// The popup in which the player sees a climb. It fills the screen, and first shows what the last levels have changed.
/// A tap cuts this animation short.
/// </summary>
/// <param name="infoPopup">The popup that explains the event.</param>
public abstract class ClimbPopup(EventName name, PopupType infoPopup) : PopupBase
{
    private readonly Label descText = new() { FontSize = 50, MaxLines = 0 };
    private readonly Box message = new() { Radius = 44, Fill = Palette.Glass, Shadow = 14, Padding = (40, 22) };
    private readonly BigButton playButton = new("") { Name = "play", Anchor = Place.Bottom, Offset = V(0, -80) };
    private RoundButton crossButton = null!, infoButton = null!;
    private Node messageArea = null!, scene = null!;
    private Playback? playback;
    /// <summary>True while the button for the next level is hidden until the animation is over.</summary>
    private bool isPlayButtonDelayed;

    protected LiveEvent Event => EventsManager.Instance.Find(name)!;
    protected IClimb Climb => (IClimb)Event;
    /// <summary>True if nothing more can be won, and no prize is waiting.</summary>
    protected bool IsOver => Event.State != EventState.InProgress && !Climb.HasUnpaidPrize;
    /// <summary>True while an animation is due or running. The close button appears only after it.</summary>
    protected bool IsMoving { get; private set; }

    /// <summary>Creates the scene, with the climb as the player saw it last.</summary>
    protected abstract Node MakeScene();
    /// <summary>True if there is an animation to see. The close button waits for it.</summary>
    protected abstract bool HasAnimation { get; }
    /// <summary>
    /// True if the animation ends with a prize or an explanation. Then not only the close button waits for it, but also
    /// the button for the next level.
    /// </summary>
    protected abstract bool DelaysPlayButton { get; }
    /// <summary>
    /// Shows what has changed since the player's last visit, opens prizes and explains the event if necessary.
    /// </summary>
    protected abstract Steps ShowChanges();
    /// <summary>The key of the text above the climb.</summary>
    protected abstract string MessageKey { get; }
    /// <summary>
    /// The text and the action of the large button. Null if the player has to tap something in the scene first.
    /// </summary>
    protected virtual (string Text, Action Tap)? MainButton =>
        IsOver ? (Text.Misc("finish"), Close) : (Text.Misc("play"), PlayNextLevel);

    protected override Node Build()
    {
        popuper.fillsScreen = true;
        Climb.RefreshState();
        scene = MakeScene();
        message.ReplaceChildren(descText);
        crossButton = RoundButton.ScreenClose(Close);
        infoButton = RoundButton.ScreenInfo(() => Start(ShowOver(infoPopup)));
        Listen(Event.stateChanged, SetupButtons);
        PrepareForAnimation();
        return new TapAnywhere(() => playback?.Finish())
        {
            BlocksTouches = true, Children = [scene, MakeHeading(), playButton, crossButton, infoButton],
        };
    }

    /// <summary>
    /// The title, the message and the time. The message is only as wide as its text, so that the player sees the way up
    /// behind it.
    /// </summary>
    private Node MakeHeading()
    {
        messageArea = new Node { Width = 860, Layout = Layout.Column(42), Children = [message, new TimePill(Event)] };
        return new Node
        {
            Anchor = Place.Top, Offset = V(0, 40), Layout = Layout.Column(42),
            Children =
            [
                new Ribbon(Event.Title) { IgnoresLayout = false, Pivot = null, Tone = Event.CardColours.Tone },
                messageArea,
            ],
        };
    }

    /// <summary>
    /// The width at the left edge that text and button leave free, for example for the submarine's towers.
    /// </summary>
    protected virtual float LeftMargin => 0;

    /// <summary>
    /// In a wide window the scene is larger, and text and button lie between the poles and the vessel. The text is at
    /// its final place even before the button appears.
    /// </summary>
    protected override void OnArranged()
    {
        scene.EnlargeSceneIfWide(ActualSize, 1.35f);
        float minX = LeftMargin + playButton.Width.Value / 2;
        var translation = V(MathF.Max(0, minX - ActualSize.X / 2), 0);
        playButton.Translation = translation;
        messageArea.Translation = translation;
    }

    protected virtual void SetupButtons()
    {
        descText.Text = Text.LiveOps(MessageKey);
        playButton.Active = !isPlayButtonDelayed && MainButton != null;
        if (MainButton is { } mainButton)
        {
            playButton.buttonText.Text = mainButton.Text;
            playButton.SetOnClickEvent(mainButton.Tap);
        }
        scene.Find<ClimbScroller>()!.CanScroll = !IsMoving;
        infoButton.Active = !IsMoving;
        canBeClosed = !IsMoving && !Climb.HasUnpaidPrize;
        crossButton.Active = canBeClosed;
    }

    protected override void OnArrived() => PlayAnimation(PlayChanges);

    /// <summary>
    /// Finds out whether there is an animation, and hides the buttons that have to wait for it. Called when the popup
    /// is built, and again when it has moved in, because the event may have ended in between.
    /// </summary>
    private void PrepareForAnimation()
    {
        IsMoving = HasAnimation;
        isPlayButtonDelayed = IsMoving && DelaysPlayButton;
        SetupButtons();
    }

    private Steps PlayChanges()
    {
        PrepareForAnimation();
        bool wasMoving = IsMoving, wasDelayed = isPlayButtonDelayed;
        yield return Start(ShowChanges());
        isPlayButtonDelayed = false;
        IsMoving = false;
        SetupButtons();
        if (wasMoving)
        {
            infoButton.FadeIn();
            crossButton.FadeIn();
        }
        if (wasDelayed) playButton.GrowIn();
    }

    // ---- steps of ShowChanges
    /// <summary>
    /// Plays an animation and its sound. A tap cuts it short, but a tap on a button does what the button says.
    /// </summary>
    protected Steps PlayClip(Clip clip, AudioType sound = AudioType.None)
    {
        AudioManager.Instance.PlaySound(sound);
        playback = Play(clip);
        yield return playback;
        playback = null;
    }

    /// <summary>Opens the popup that explains the event, and tells it that this is the player's first visit.</summary>
    protected Steps Explain()
    {
        Climb.ShowInfoPopupOnFirstOpen = false;
        return ShowOver(infoPopup, param: true);
    }

    // ---- closing
    /// <summary>Ends the event if the player closes the popup after the end: the result has been seen.</summary>
    public override void Close(bool shouldDestroy)
    {
        if (shouldDestroy && IsOver) Climb.EndEvent();
        base.Close(shouldDestroy);
    }
}
