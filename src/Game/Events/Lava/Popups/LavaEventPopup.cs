namespace Zimoweave;

/// <summary>
/// The lake as it stands. A new crowd arrives; after a won level all jump, and some fall. A tap cuts it short; buttons
/// answer as soon as all who go on have landed.
/// </summary>
public sealed class LavaEventPopup : PopupBase
{
    private static readonly Layout lying = Layout.Row(16), upright = Layout.Column(16);
    private readonly Node controls = new() { Width = Length.Fill, Height = Length.Fill };
    private readonly LavaPill avatars = new("busts-in-silhouette"), stage = new("triangular-flag");
    private readonly BigButton playButton = new("") { Name = "play", Anchor = Place.Bottom, Offset = new(0, -80) };
    /// <summary>While the crowd arrives; a tap beside it does the same.</summary>
    private readonly Box skip = new()
    {
        Name = "skip", Anchor = Place.Bottom, Offset = new(0, -110), Height = 96, Radius = 48, Fill = Palette.Glass,
        Shadow = 16, Padding = (40, 0), Layout = Layout.Row(), Active = false, Touchable = false,
        Children = [new Label(Text.Tutorials("skip")) { FontSize = 46, Color = Palette.Soft }],
    };
    private Node told = null!;
    private LavaScene scene = null!;
    private bool showIntro, showJump;
    private Playing? jump;

    private static LavaEventController Lava => EventsManager.Get<LavaEventController>();
    private static LavaEventPlayerData Data => Lava.PlayerData;

    private static bool CanGoOn => Lava.IsInProgress && Data.IsEventActive;

    protected override void AfterOnSnow(object? param) => showIntro = param is true;

    protected override Node Build()
    {
        popuper.fillsScreen = true;
        showJump = Data.PreviousStage != Data.CurrentStage;
        scene = new LavaScene(showIntro ? 0 : Data.PreviousStage + 1, Data.TotalLevels, Data.PreviousRemainingPlayers);
        foreach (var node in Controls()) controls.Add(node);
        playButton.SetOnClickEvent(Play);
        Listen(Lava.stateChanged, UpdateUIValues);
        UpdateUIValues();
        (Data.IsEventActivated, controls.Opacity, controls.Touchable) = (true, showIntro ? 0 : 1, !showIntro);
        return new TapAnywhere(() => jump?.Finish()) { Solid = true, Children = [scene, controls, skip] };
    }

    private Node[] Controls() =>
    [
        new Node
        {
            Anchor = Place.Top, Offset = new(0, 40), Layout = Layout.Column(36),
            Children =
            [
                new Ribbon(LavaEventTheme.Text("lava_event_title")) { Loose = false, Pivot = null, Tone = Tone.Warm },
                told = new Node
                {
                    Children =
                    [
                        new LavaTreasure(Lava.WithTokens(Data.TotalRewards)),
                        new Node { Layout = Layout.Row(16), Children = [avatars, stage, new TimePill(Lava)] },
                    ],
                },
            ],
        },
        playButton,
        new InfoButton(ShowInfo) { Name = "info", Anchor = Place.BottomLeft, Offset = new(40, -106) },
        new RoundButton("cross-mark", Close) { Name = "close", Anchor = Place.TopRight, Offset = new(-30, 64) },
    ];

    /// <summary>In a wide window all of it is as large as on a card, and leaves the mountain free.</summary>
    protected override void OnArranged()
    {
        controls.GrowIn(Extent, Card.Larger);
        told.Layout = IsWide ? lying : upright;
    }

    private void UpdateUIValues()
    {
        avatars.Text = $"{Data.PreviousRemainingPlayers}/{EventsManager.LavaEvent?.InitialPlayerCount}";
        stage.Text = $"{Math.Min(Data.PreviousStage + 1, Data.TotalLevels)}/{Data.TotalLevels}";
        playButton.buttonText.Text = Text.Misc(CanGoOn ? "play" : "finish");
    }

    public override void Open()
    {
        base.Open();
        if (showIntro || showJump) whenIn = () => Perform(Jump);
    }

    /// <summary>A jump counts as seen when it begins: who leaves meanwhile finds the crowd where it lands.</summary>
    private Steps Jump()
    {
        int fallen = Data.PreviousRemainingPlayers - Data.RemainingPlayers;
        (Data.PreviousStage, Data.PreviousRemainingPlayers) = (Data.CurrentStage, Data.RemainingPlayers);
        Data.Save();
        canBeClosed = controls.Touchable = false;
        skip.Active = showIntro;
        jump = Play(scene.Jump(fallen, landed: showIntro ? null : SetFree, left: UpdateUIValues));
        yield return jump;
        (jump, skip.Active) = (null, false);
        SetFree();
        (showJump, Data.PlayersInitialized) = (false, true);
        Data.Save();
        ChapterObject.refreshExternalUi.Raise();                        // the next level lies at the lake
        UpdateUIValues();
        if (showIntro) yield return controls.FadeIn(.3f);
        if (showIntro && Data.ShouldAutoShowInfoPopup) ShowInfo();
        showIntro = false;
    }

    /// <summary>What lies over it has a title of its own: on a card the other one would be seen above that.</summary>
    protected override void OnDefocus() => controls.FadeOut();
    protected override void OnFocus()
    {
        if (!showIntro) controls.FadeTo(1);
    }

    private void SetFree() => canBeClosed = controls.Touchable = true;

    private void ShowInfo()
    {
        Data.ShouldAutoShowInfoPopup = false;
        Data.Save();
        PopupManager.Instance.ShowPopupNow(PopupType.LavaEventInfo, showOverCurrentPopup: true);
    }

    private void Play()
    {
        Lava.RefreshState();
        bool comesClub = Game.currentLevel == ConfigVariables.ZimoClubActivationLevel;      // the map introduces it
        if (comesClub) Close();
        else PlayOn();
    }

    /// <summary>Who leaves after the end has seen it.</summary>
    public override void Close(bool shouldDestroy)
    {
        jump?.Finish();
        if (shouldDestroy && Lava.State == EventState.Ending) Lava.Finish("ended");
        base.Close(shouldDestroy);
    }
}
