namespace Zimoweave;

/// <summary>
/// The map's play button. What it does depends on what is next: a level, or a place that wants to come alive.
/// </summary>
public sealed class PlayLevelButtonUi : BigButton
{
    private readonly Icon tutHand = new("backhand-index-pointing-up", 150)
    {
        Loose = true, Anchor = Place.BottomRight, Offset = new(30, 48), Touchable = false,
    };
    private readonly Label warning = new() { FontSize = 42, Weight = 800 };
    private readonly Box ribbon = new()
    {
        Loose = true, Anchor = Place.Top, Pivot = Place.Center, Height = 64, Radius = 32, Padding = (28, 0),
        Fill = Palette.Paper, Shadow = 12, Touchable = false,
    };
    /// <summary>The level is a jump over the lava.</summary>
    private readonly Icon lava = new("volcano", 112)
    {
        Loose = true, Anchor = Place.Left, Pivot = Place.Center, Offset = new(18, -10), Touchable = false,
    };
    /// <summary>After a film the next levels pay more, for a while.</summary>
    private readonly Badge doubleCoins = new("", Palette.Leaf) { Offset = new(-50, 14) };
    private Countdown? untilUsual;
    private Action flow = () => { };

    /// <summary>Other screens raise it to do what a tap on the button would do.</summary>
    public static Signal TriggerCurrentFlow => Events<PlayLevelButtonUi>.Get<Signal>();

    /// <summary>For "Play" on other screens: the next level, unless a place waits to come alive.</summary>
    public static void PlayOn()
    {
        if (!Game.SolveMissionMode) TriggerCurrentFlow.Raise();
    }

    /// <summary>The next level, or the place; that one not between popups that are still to come.</summary>
    public static void PlayOrBuild()
    {
        if (!Game.SolveMissionMode || !Game.HasMapInteraction()) TriggerCurrentFlow.Raise();
    }

    private static int LevelNumber => Game.currentLevel + 1;

    public PlayLevelButtonUi() : base("")
    {
        (Width, Height, buttonText.FontSize, soundOnClick) = (640, 190, 86, AudioType.Play_button);
        ribbon.Add(warning);
        Add(ribbon);
        Add(lava);
        Add(doubleCoins);
        Add(tutHand);
        SetOnClickEvent(Tap);
    }

    public override bool LeadsOn => true;

    /// <summary>If its popup comes while a finger is still down, that tap has its answer.</summary>
    private void Tap()
    {
        if (PopupManager.Instance.popupStack.Front is not { IsClosing: false }) flow();
    }

    protected override void OnEnter()
    {
        Listen(ChapterObject.refreshExternalUi, CheckButtonState);
        Listen(GameManager.PlayerMapStateEntered, CheckButtonState);            // an event may have begun or ended
        Listen(EventsManager.Get<LavaEventController>().stateChanged, CheckButtonState);
        Listen(TriggerCurrentFlow, () => flow());
        CheckButtonState();
    }

    protected override void OnShow() => Start(Waving());

    /// <summary>The hand taps, again and again, until the player does.</summary>
    private Steps Waving()
    {
        void Tap(float t) => tutHand.Shift = new(0, -26 * MathF.Sin(t * MathF.PI));
        while (true)
        {
            if (tutHand.Active) yield return Tween(1.1f, Tap, Ease.Linear);
            yield return Wait.Idle(tutHand.Active ? 0 : 1);
        }
    }

    public void CheckButtonState()
    {
        bool solves = !Game.LastLevelReached && Game.SolveMissionMode;
        bool timed = !solves && Player.TimedLevels.TimeForATimedLevel();
        bool raffle = !solves && !timed && ChampionsLotteryController.Instance.isEventActive;
        flow = solves ? SolveMissionFlow : timed ? PlayTimedLeveFlow
            : raffle && !Game.IsLotteryActive ? () => { } : PlayLevelFlow;
        buttonText.FontSize = timed ? 130 : 86;
        buttonText.Text = solves ? Text.Misc("upgrade")
            : timed ? "<icon=stopwatch>"
            : raffle ? Text.Misc("play")
            : Text.Misc("level_number", ("number", LevelNumber));
        Dress(isLevel: !solves && !timed && !raffle, usual: solves ? Tone.Blue : Tone.Warm);
        CheckAdDoubleCoins(solves);
        // After the sixth level the first quests come before it.
        tutHand.Active = ShouldShowTutorialHand(solves)
            && (Game.currentLevel == 0 || Game.mapState == SelectLevelState.Player);
    }

    private void CheckAdDoubleCoins(bool solves)
    {
        var more = Player.AdsSave.CoinMultiplierAdData;
        untilUsual?.End();
        doubleCoins.Text = $"x{more.MultiplierAmount} <icon=coin>";
        if (doubleCoins.Active = !solves && more.IsMultiplierActive)
            untilUsual = Until(more.LastDatePlayed, () => doubleCoins.Active = false, clock: () => Util.DateNow);
    }

    /// <summary>A level of the campaign shows what is special about it.</summary>
    private void Dress(bool isLevel, Tone usual)
    {
        var run = EventsManager.Get<LavaEventController>();
        bool bomb = isLevel && Game.IsBombLevel, hard = isLevel && Game.IsHardLevel;
        lava.Active = isLevel && !bomb && run is { IsInProgress: true, LoadLavaGameSkin: true };
        lava.Picture = run.Icon;
        Tone = bomb ? Tone.Violet : lava.Active ? Tone.Lava : hard ? Tone.Red : usual;
        ribbon.Active = bomb || hard;
        warning.Text = bomb ? $"<icon=bomb> {Text.Misc("one_heart_level")}" : $"<icon=fire> {Text.Misc("hard_level")}";
        warning.Color = bomb ? Tone.Violet.Edge : Palette.Coral;
    }

    public static bool ShouldShowTutorialHand(bool isLocked) =>
        Game.currentLevel == 0 || (!isLocked && Game.currentLevel == 6);

    private static void PlayLevelFlow() => Game.AfterWhatIsDue(() =>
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
        Game.AfterWhatIsDue(() => PopupManager.Instance.ShowPopupLater(PopupType.TimedLevelPlay));

    private void SolveMissionFlow()
    {
        if (LevelsController.Instance is not { } map) return;
        if (!map.IsCurrentChapterLoaded) map.GoToCurrentChapter();
        Start(WaitForMap(() =>                                          // news may bring another map until then
            LevelsController.Instance?.currentChapter?.GetChapterObjectCurrentMission()?.SolvePuzzle()));
    }

    /// <summary>A tap also hurries Zimo on his way home: what it leads to doesn't begin in a hurry.</summary>
    private static Steps WaitForMap(Action action)
    {
        Game.interruptedFlow = false;
        yield return Wait.Until(() => GameManager.IsMapAtRest);
        Game.WithNews(() => { if (!Game.interruptedFlow) action(); });
    }
}
