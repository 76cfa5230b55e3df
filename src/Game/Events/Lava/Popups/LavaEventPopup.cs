namespace Zimoweave;

/// <summary>
/// The lake with the crowd. A new crowd first arrives; after a won level all players jump, and some fall. A tap skips
/// that. The buttons work as soon as everybody who goes on has landed.
/// </summary>
public sealed class LavaEventPopup : PopupBase
{
    private static readonly Layout rowLayout = Layout.Row(16), columnLayout = Layout.Column(16);
    private readonly Node controls = new() { Size = Length.Fill };
    private readonly LavaPill playersLabel = new("busts-in-silhouette"), stageLabel = new("triangular-flag");
    private readonly BigButton playButton = new("") { Name = "play", Anchor = Place.Bottom, Offset = new(0, -80) };
    /// <summary>Tells the player, while the crowd arrives, that a tap skips that.</summary>
    private readonly Box skipHint = new()
    {
        Name = "skip", Anchor = Place.Bottom, Offset = new(0, -110), Height = 96, Radius = 48, Fill = Palette.Glass,
        Shadow = 16, Padding = (40, 0), Layout = Layout.Row(), Active = false, Touchable = false,
        Children = [new Label(Text.Tutorials("skip")) { FontSize = 46, Colour = Palette.Soft }],
    };
    private Node infoArea = null!;
    private LavaScene scene = null!;
    /// <summary>True if the crowd of a new run is about to arrive, or to jump after a won level.</summary>
    private bool showIntro, showJump;
    private Playback? jump;

    private static LavaEventController Lava => EventsManager.Get<LavaEventController>();
    private static LavaEventPlayerData Data => Lava.PlayerData;

    private static bool CanContinue => Lava.IsInProgress && Data.IsEventActive;

    protected override void AfterOnSnow(object? param) => showIntro = param is true;

    protected override Node Build()
    {
        popuper.fillsScreen = true;
        showJump = Data.PreviousStage != Data.CurrentStage;
        scene = new LavaScene(showIntro ? 0 : Data.PreviousStage + 1, Data.TotalLevels, Data.PreviousRemainingPlayers);
        foreach (var node in MakeControls()) controls.Add(node);
        playButton.SetOnClickEvent(Play);
        Listen(Lava.stateChanged, UpdateUIValues);
        UpdateUIValues();
        Data.IsEventActivated = true;
        controls.Opacity = showIntro ? 0 : 1;
        controls.Touchable = !showIntro;
        return new TapAnywhere(() => jump?.Finish()) { BlocksTouches = true, Children = [scene, controls, skipHint] };
    }

    private Node[] MakeControls() =>
    [
        new Node
        {
            Anchor = Place.Top, Offset = new(0, 40), Layout = Layout.Column(36),
            Children =
            [
                new Ribbon(LavaEventTheme.GetText("lava_event_title"))
                    { IgnoresLayout = false, Pivot = null, Tone = Tone.Warm },
                infoArea = new Node
                {
                    Children =
                    [
                        new LavaTreasure(Lava.WithTokens(Data.TotalRewards)),
                        new Node { Layout = Layout.Row(16), Children = [playersLabel, stageLabel, new TimePill(Lava)] },
                    ],
                },
            ],
        },
        playButton,
        new InfoButton(ShowInfo) { Name = "info", Anchor = Place.BottomLeft, Offset = new(40, -106) },
        RoundButton.ScreenClose(Close),
    ];

    /// <summary>
    /// In a wide window the controls are larger, and the numbers stand in a row so that they don't hide the mountain.
    /// </summary>
    protected override void OnArranged()
    {
        controls.EnlargeSceneIfWide(ActualSize, Card.ScaleLimit);
        infoArea.Layout = IsWide ? rowLayout : columnLayout;
    }

    private void UpdateUIValues()
    {
        playersLabel.Text = $"{Data.PreviousRemainingPlayers}/{EventsManager.LavaEvent?.InitialPlayerCount}";
        stageLabel.Text = $"{Math.Min(Data.PreviousStage + 1, Data.TotalLevels)}/{Data.TotalLevels}";
        playButton.buttonText.Text = Text.Misc(CanContinue ? "play" : "finish");
    }

    public override void Open()
    {
        base.Open();
        if (showIntro || showJump) PlayAnimation(Jump);
    }

    /// <summary>
    /// Shows the jump. It is recorded as seen when it begins, so a player who leaves meanwhile finds the crowd where it
    /// lands.
    /// </summary>
    private Steps Jump()
    {
        SetInputAllowed(false);
        yield return ArrivalAround(this);
        int fallen = Data.PreviousRemainingPlayers - Data.RemainingPlayers;
        Data.PreviousStage = Data.CurrentStage;
        Data.PreviousRemainingPlayers = Data.RemainingPlayers;
        Data.Save();
        skipHint.Active = showIntro;
        Action? allowInputEarly = showIntro ? null : () => SetInputAllowed(true);
        jump = Play(scene.Jump(fallen, onLanded: allowInputEarly, onAllJumped: UpdateUIValues));
        yield return jump;
        jump = null;
        skipHint.Active = false;
        showJump = false;
        Data.PlayersInitialized = true;
        Data.Save();
        ChapterObject.refreshExternalUi.Raise();  // from now on the map shows the next level at the lake
        UpdateUIValues();
        bool explainsRules = showIntro && Data.ShouldAutoShowInfoPopup;
        // The controls appear after the rules. Otherwise they would come and vanish at once.
        if (showIntro && !explainsRules) yield return controls.FadeIn(.3f);
        SetInputAllowed(true);
        if (explainsRules) ShowInfo();
        showIntro = false;
    }

    /// <summary>
    /// Hides the title and the buttons while another popup is in front, because that has a title of its own.
    /// </summary>
    protected override void OnDefocus() => controls.FadeOut();
    protected override void OnFocus()
    {
        if (!showIntro) controls.FadeTo(1);
    }

    private void SetInputAllowed(bool isAllowed)
    {
        controls.Touchable = isAllowed;
        canBeClosed = isAllowed;
    }

    private void ShowInfo()
    {
        Data.ShouldAutoShowInfoPopup = false;
        Data.Save();
        OpenOver(PopupType.LavaEventInfo);
    }

    private void Play()
    {
        Lava.RefreshState();
        bool isClubIntroducedNext = Game.currentLevel == ConfigVariables.ZimoClubActivationLevel;
        if (isClubIntroducedNext) Close();  // the map introduces the club before the next level
        else PlayNextLevel();
    }

    /// <summary>Closing the popup after the event's end also ends the event for the player.</summary>
    public override void Close(bool shouldDestroy)
    {
        if (shouldDestroy)
        {
            jump?.Finish();
            if (Lava.State == EventState.Ending) Lava.Finish("ended");
        }
        base.Close(shouldDestroy);
    }
}
