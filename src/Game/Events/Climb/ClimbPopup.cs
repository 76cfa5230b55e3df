using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>The place of a climb. What the last levels moved is seen at once; a tap cuts it short.</summary>
/// <param name="title">The key of its text.</param>
/// <param name="info">The popup that explains it.</param>
public abstract class ClimbPopup(EventName name, string title, PopupType info) : PopupBase
{
    private readonly Label descText = new() { FontSize = 50, Lines = 0 };
    private readonly Box message = new() { Radius = 44, Fill = Palette.Glass, Shadow = 14, Padding = (40, 22) };
    private readonly BigButton playButton = new("") { Name = "play", Anchor = Place.Bottom, Offset = V(0, -80) };
    private RoundButton closing = null!, infoButton = null!;
    private Node told = null!, scene = null!;
    private Playing? moves;

    protected LiveEvent Event => EventsManager.Instance.Find(name)!;
    protected IClimb Climb => (IClimb)Event;
    /// <summary>Nothing more can be won, and nothing waits.</summary>
    protected bool IsOver => Event.State != EventState.InProgress && !Climb.HasPrize;
    /// <summary>The way out comes after the show.</summary>
    protected bool IsMoving { get; private set; }
    /// <summary>So does the next level.</summary>
    private bool isTelling;

    /// <summary>The climb as the player saw it last.</summary>
    protected abstract Node MakeScene();
    /// <summary>There is more to see than to read: the way out waits for it.</summary>
    protected abstract bool HasToShow { get; }
    /// <summary>There is something to open or to explain, too: then even the next level waits.</summary>
    protected abstract bool HasToTell { get; }
    /// <summary>What was moved since, and what there is to tell.</summary>
    protected abstract Steps Show();
    /// <summary>The key of the line above the climb.</summary>
    protected abstract string Told { get; }
    /// <summary>What the large button does. None: something in the scene is to be tapped first.</summary>
    protected virtual (string Text, Action Tap)? WayOn =>
        IsOver ? (Text.Misc("finish"), Close) : (Text.Misc("play"), PlayOn);

    protected override Node Build()
    {
        popuper.fillsScreen = true;
        Climb.RefreshState();
        scene = MakeScene();
        message.Refill(descText);
        closing = new RoundButton("cross-mark", Close) { Name = "close", Anchor = Place.TopRight, Offset = V(-30, 64) };
        infoButton = new InfoButton(() => Start(ShowOver(info)))
        {
            Name = "info", Anchor = Place.TopLeft, Offset = V(30, 64),
        };
        Listen(Event.stateChanged, SetupButtons);
        Prepare();
        return new TapAnywhere(() => moves?.Finish())
        {
            Solid = true, Children = [scene, Head(), playButton, closing, infoButton],
        };
    }

    /// <summary>The message is as narrow as its text: behind it one sees how the climb goes on.</summary>
    private Node Head() => new()
    {
        Anchor = Place.Top, Offset = V(0, 40), Layout = Layout.Column(42),
        Children =
        [
            new Ribbon(Text.LiveOps(title)) { Loose = false, Pivot = null, Tone = Event.Livery.Tone },
            told = new Node { Width = 860, Layout = Layout.Column(42), Children = [message, new TimePill(Event)] },
        ],
    };

    /// <summary>So far from the left stands something that words and button leave free.</summary>
    protected virtual float Beside => 0;

    /// <summary>
    /// In a wide window words and button lie between pole and vessel, and those are larger. The words stand there
    /// before the button comes.
    /// </summary>
    protected override void OnArranged()
    {
        scene.GrowIn(Extent, 1.35f);
        float least = Beside + playButton.Width.Value / 2;
        told.Shift = playButton.Shift = V(MathF.Max(0, least - Extent.X / 2), 0);
    }

    protected virtual void SetupButtons()
    {
        descText.Text = Text.LiveOps(Told);
        playButton.Active = !isTelling && WayOn != null;
        if (WayOn is var (text, tap))
        {
            playButton.buttonText.Text = text;
            playButton.SetOnClickEvent(tap);
        }
        infoButton.Active = scene.Find<ClimbReel>()!.IsFree = !IsMoving;
        closing.Active = canBeClosed = !IsMoving && !Climb.HasPrize;
    }

    public override void Open()
    {
        base.Open();
        whenIn = () => Perform(ShowAndWait);
    }

    /// <summary>What waits at first waits to the end of the show.</summary>
    private void Prepare()
    {
        IsMoving = HasToShow;
        isTelling = IsMoving && HasToTell;
        SetupButtons();
    }

    private Steps ShowAndWait()
    {
        Prepare();
        bool waits = isTelling;
        yield return Start(Show());
        IsMoving = isTelling = false;
        SetupButtons();
        if (waits) playButton.Tween(.3f, t => playButton.Scale = t, Ease.Settle);
    }

    // ---- steps of a show
    /// <summary>A tap cuts it short; one on a button does what that says.</summary>
    protected Steps Move(Clip clip)
    {
        moves = Play(clip);
        yield return moves;
        moves = null;
    }

    /// <summary>For the first time: the popup is told so.</summary>
    protected Steps Explain()
    {
        Climb.ShowInfoPopupOnFirstOpen = false;
        return ShowOver(info, param: true);
    }

    // ---- the way out
    /// <summary>Who leaves after the end has seen it.</summary>
    public override void Close(bool shouldDestroy)
    {
        if (shouldDestroy && IsOver) Climb.EndEvent();
        base.Close(shouldDestroy);
    }
}
