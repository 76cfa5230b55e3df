namespace Zimoweave;

/// <summary>
/// The map's play button. Starts the next level or, if the current mission is full, completes its place on the map.
/// </summary>
public sealed class PlayLevelButtonUi : BigButton
{
    private readonly Icon tutHand = new("backhand-index-pointing-up", 150)
    {
        IgnoresLayout = true, Anchor = Place.BottomRight, Offset = new(30, 48), Touchable = false,
    };
    private readonly Label warning = new() { FontSize = 42, Weight = 800 };
    private readonly Box ribbon = new()
    {
        IgnoresLayout = true, Anchor = Place.Top, Pivot = Place.Center, Height = 64, Radius = 32, Padding = (28, 0),
        Fill = Palette.Paper, Shadow = 12, Touchable = false,
    };
    /// <summary>Shown if the next level counts in the lava event.</summary>
    private readonly Icon lavaIcon = new("volcano", 112)
    {
        IgnoresLayout = true, Anchor = Place.Left, Pivot = Place.Center, Offset = new(18, -10), Touchable = false,
    };
    /// <summary>Shown while levels pay more coins, because the player has watched an advert.</summary>
    private readonly Badge doubleCoins = new("", Palette.Leaf) { Offset = new(-50, 14) };
    private Countdown? doubleCoinsCountdown;
    /// <summary>What a tap does now.</summary>
    private Action currentFlow = () => { };

    /// <summary>Raised by other screens, to do what a tap on the button would do.</summary>
    public static Signal TriggerCurrentFlow => Events<PlayLevelButtonUi>.Get<Signal>();

    /// <summary>
    /// Starts the next level, for "Play" buttons on other screens. Does nothing if a mission waits to be solved on the
    /// map.
    /// </summary>
    public static void PlayNextLevel()
    {
        if (!Game.SolveMissionMode) TriggerCurrentFlow.Raise();
    }

    /// <summary>
    /// Starts the next level or solves the mission. A mission isn't solved while other popups are still due on the map.
    /// </summary>
    public static void PlayOrSolveMission()
    {
        if (!Game.SolveMissionMode || !Game.HasMapInteraction()) TriggerCurrentFlow.Raise();
    }

    private static int LevelNumber => Game.currentLevel + 1;

    public PlayLevelButtonUi() : base("")
    {
        Width = 640;
        Height = 190;
        buttonText.FontSize = 86;
        soundOnClick = AudioType.Play_button;
        ribbon.Add(warning);
        Add(ribbon);
        Add(lavaIcon);
        Add(doubleCoins);
        Add(tutHand);
        SetOnClickEvent(Tap);
    }

    public override bool IsDefault => true;

    /// <summary>Ignores the tap if a popup has opened while the finger was still down.</summary>
    private void Tap()
    {
        if (PopupManager.Instance.popupStack.Front is not { IsClosing: false }) currentFlow();
    }

    protected override void OnEnter()
    {
        Listen(ChapterObject.refreshExternalUi, CheckButtonState);
        Listen(GameManager.PlayerMapStateEntered, CheckButtonState);  // an event may have begun or ended
        Listen(EventsManager.Get<LavaEventController>().stateChanged, CheckButtonState);
        Listen(TriggerCurrentFlow, () => currentFlow());
        CheckButtonState();
    }

    protected override void OnShow() => Start(WaveHand());

    /// <summary>Lets the hand tap again and again, as long as it is shown.</summary>
    private Steps WaveHand()
    {
        void MoveHand(float t) => tutHand.Translation = new(0, -26 * MathF.Sin(t * MathF.PI));
        while (true)
        {
            if (tutHand.Active) yield return Tween(1.1f, MoveHand, Ease.Linear);
            yield return Wait.LoopPause(tutHand.Active ? 0 : 1);
        }
    }

    /// <summary>Updates the text and the look of the button, and what a tap does.</summary>
    public void CheckButtonState()
    {
        bool solvesMission = !Game.LastLevelReached && Game.SolveMissionMode;
        bool isTimedLevel = !solvesMission && Player.TimedLevels.TimeForATimedLevel();
        bool isRaffle = !solvesMission && !isTimedLevel && ChampionsLotteryController.Instance.isEventActive;
        string text;
        if (solvesMission)
        {
            currentFlow = SolveMissionFlow;
            text = Text.Misc("upgrade");
        }
        else if (isTimedLevel)
        {
            currentFlow = PlayTimedLeveFlow;
            text = "<icon=stopwatch>";
        }
        else if (isRaffle)
        {
            // When the server ends the raffle, there is no level to play.
            currentFlow = Game.IsLotteryActive ? PlayLevelFlow : () => { };
            text = Text.Misc("play");
        }
        else
        {
            currentFlow = PlayLevelFlow;
            text = Text.Misc("level_number", ("number", LevelNumber));
        }
        buttonText.FontSize = isTimedLevel ? 130 : 86;
        buttonText.Text = text;
        ApplyLook(isLevel: !solvesMission && !isTimedLevel && !isRaffle, solvesMission ? Tone.Blue : Tone.Warm);
        CheckAdDoubleCoins(solvesMission);
        // After the sixth level, the first quests are shown before the hand.
        tutHand.Active = ShouldShowTutorialHand(solvesMission)
            && (Game.currentLevel == 0 || Game.mapState == SelectLevelState.Player);
    }

    private void CheckAdDoubleCoins(bool solvesMission)
    {
        var multiplier = Player.AdsSave.CoinMultiplierAdData;
        doubleCoinsCountdown?.End();
        doubleCoins.Text = $"x{multiplier.MultiplierAmount} <icon=coin>";
        doubleCoins.Active = !solvesMission && multiplier.IsMultiplierActive;
        if (doubleCoins.Active)  // LastDatePlayed is the time at which the offer ends
            doubleCoinsCountdown =
                CountDownTo(multiplier.LastDatePlayed, () => doubleCoins.Active = false, clock: () => Util.DateNow);
    }

    /// <summary>
    /// Gives the button the colour, ribbon and icon of a special level: one heart only, hard, or part of the lava
    /// event.
    /// </summary>
    private void ApplyLook(bool isLevel, Tone defaultTone)
    {
        var lavaEvent = EventsManager.Get<LavaEventController>();
        bool isBombLevel = isLevel && Game.IsBombLevel, isHardLevel = isLevel && Game.IsHardLevel;
        lavaIcon.Active = isLevel && !isBombLevel && lavaEvent is { IsInProgress: true, LoadLavaGameSkin: true };
        lavaIcon.IconName = lavaEvent.Icon;
        if (isBombLevel) Tone = Tone.Violet;
        else if (lavaIcon.Active) Tone = Tone.Lava;
        else Tone = isHardLevel ? Tone.Red : defaultTone;
        ribbon.Active = isBombLevel || isHardLevel;
        warning.Text = isBombLevel ? "<icon=bomb> " + Text.Misc("one_heart_level")
            : "<icon=fire> " + Text.Misc("hard_level");
        warning.Colour = (isBombLevel ? Tone.Violet : Tone.Red).Edge;
    }

    /// <summary>True before the first level, and for the level after the sixth.</summary>
    public static bool ShouldShowTutorialHand(bool solvesMission) =>
        Game.currentLevel == 0 || (!solvesMission && Game.currentLevel == 6);

    private static void PlayLevelFlow() => PendingActions.Instance.RunAfterInteractions(() =>
    {
        if (Game.TryShowFirstDayFinishedQuests() || EventsManager.Instance.ResolvingQueueOrEventPopup()) return;
        Game.LoadNextLevelModel();
        var streak = HotStreakController.Instance;
        if (!streak.active || streak.StreakEncountered) ShowLevel("LevelPlay");
        else PopupManager.Instance.ShowPopupLater(PopupType.HotStreak, onHideCallback: () => ShowLevel("HotStreak"));
    });

    private static void ShowLevel(string reason) => PopupManager.Instance.ShowPopupLater(PopupType.LevelPlay,
        popupInfo: new(PopupGroup.Basic, PopupPlacement.Level, PopupPlacementType.Info, reason));

    private static void PlayTimedLeveFlow() =>
        PendingActions.Instance.RunAfterInteractions(() =>
            PopupManager.Instance.ShowPopupLater(PopupType.TimedLevelPlay));

    private void SolveMissionFlow()
    {
        if (LevelsController.Instance is not { } map) return;
        if (!map.IsCurrentChapterLoaded) map.GoToCurrentChapter();
        Start(WaitForMap(() =>  // asks for the map again, because it may be another one by then
            LevelsController.Instance?.currentChapter?.GetChapterObjectCurrentMission()?.SolvePuzzle()));
    }

    /// <summary>
    /// Runs the action when nothing moves on the map any more. The player's tap may also have sped up Zimo's way home;
    /// the action must not start at that higher speed.
    /// </summary>
    private static Steps WaitForMap(Action action)
    {
        Game.interruptedFlow = false;
        yield return Wait.Until(() => GameManager.IsMapAtRest);
        PendingActions.Instance.RunWhenSynced(() => { if (!Game.interruptedFlow) action(); });
    }
}
