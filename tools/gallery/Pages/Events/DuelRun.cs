namespace Zimoweave.Gallery;

/// <summary>Duels against the computer, as players see them.</summary>
public sealed class DuelRun : Page
{
    private static readonly DateTime tuesday = new(2026, 1, 27, 12, 0, 0, DateTimeKind.Utc);
    private static readonly int[] faces = [14, 22, 31, 8, 40, 52];

    private static ZimoClashEventController Event => EventsManager.Get<ZimoClashEventController>();
    private static ZimoClashEventPlayerData Data => Event.PlayerData;
    private static ZimoClashMatch Match => ZimoClashMatch.Instance!;

    public DuelRun()
    {
        PlayPopup("clash begins", PopupType.ZimoClashEventStart);
        Play("clash some levels later", host =>
        {
            Begin(host, level: 51);
            Open(host, PopupType.ZimoClashEventStart, 3);
        });
        PlayPopup("clash explained", PopupType.ZimoClashInfo);
        PlayTowers("clash first towers", 0);
        PlayTowers("clash towers", 3);
        PlayTowers("clash won another", 3, () => (Data.hasTowerJump, Event.previousMatchSelectedRewards) =
            (true, [new(Consumable.Coin, 40)]), 5.1f);
        PlayTowers("clash all won", 6, seconds: 5);
        PlayTowers("clash is over", 6, () => Data.towerRowardCollected = true);
        PlayTowers("clash nobody came", 2, param: "try_again_later");
        PlayTowers("clash lesson goes on", 0, () => Event.endTutorial = true, 4);
        PlayTowers("clash at stake", 2, () => Data.lostStreak = true, 5);
        PlayTowers("clash question", 2, () => Data.lostStreak = true, 5, Key.Escape);
        PlayTowers("clash streak has no price", 2,
            () => (Data.lostStreak, Event.EventData!.resetStreakCost) = (true, null), 5);
        Play("clash at stake too late", host =>
        {
            Begin(host, 2);
            Data.lostStreak = true;
            Open(host, PopupType.ZimoClashLoseStreak, 2);
            Event.EndEvent();
            host.Run(1);
        });
        Play("clash somebody is looked for", host => { SearchOpponent(host); host.Run(1.5f); });
        Play("clash somebody is found", host =>
        {
            SearchOpponent(host);
            host.RunUntil(() => Event.currentMatch != null);
            host.Run(1.6f);
        });
        Play("clash first word", host => { StartMatch(host); host.Run(.7f); });
        Play("clash in the middle", host => PlayUntil(host, () => Match.MyScore > 60 && Match.IsMyTurn, 1));
        Play("clash rival at it", host => PlayUntil(host, () => Match.MyScore > 60 && !Match.IsMyTurn, 5));
        Play("clash forfeited", host =>
            { StartMatch(host); host.RunUntil(() => Match.levelQuit, 200); host.Run(1.5f); });
        Play("clash line cut", host =>
        {
            PlayUntil(host, () => Match.MyScore > 30, .1f);
            Match.ConnectionChanged.Raise(DuelSide.Mine, false);
            host.Run(3);
        });
        Play("clash left open", host =>
        {
            PlayUntil(host, () => Match.MyScore > 30, .1f);
            Open(host, PopupType.ZimoClashMatchRejoin, 1.5f);
        });
        Play("clash booster in hand", host =>
        {
            Player.Currencies.Increase(Consumable.BoosterShovel, 2, "", "");
            PlayUntil(host, () => Match is { OpponentScore: > 0, IsMyTurn: true }, 1);
            host.Tap(GameCanvasManager.Current!.BoosterMenuUi.GetBoosterButton(Consumable.BoosterShovel)!);
            host.Run(1);
        });
        Play("clash pause", host =>
        {
            PlayUntil(host, () => Match.MyScore > 30, .1f);
            Open(host, PopupType.ZimoClashGamePause, 1.5f);
        });
        foreach (int step in Enumerable.Range(1, 10))
            Play($"clash lesson {step}", host => PlayTutorialStep(host, step));
        Play("clash lesson pause", host =>
            { PlayTutorialStep(host, 2); Open(host, PopupType.ZimoClashGamePause, 1.5f); });
        Play("clash warned", host =>
        {
            StartMatch(host);
            host.RunUntil(() => host.App.Root.Find<SpeechBubble>() != null, 120);
            host.Run(2);
        });
        Play("clash won", host =>
        {
            PlayUntil(host, () => Match is { OpponentScore: > 0, IsMyTurn: true }, .1f);
            RealtimeDatabaseController.Instance.Client.Set(
                $"zimo_clash_matches/{Data.currentMatchId}/players/{1 - Match.MyIndex}/isInMatch", false);
            host.Run(7);
        });
        Play("clash ends", host => PlayUntil(host, () => Match.MatchResult != MatchResult.None, 5));
        Play("clash left", host =>
        {
            PlayUntil(host, () => Match.MyScore > 30, .1f);
            Match.QuitMatch();
            host.Run(5);
        });
    }

    private static void Begin(HeadlessHost host, int wins = 0, bool knowsTutorial = true, int level = 60)
    {
        Events.BeginAt(host, tuesday, level);
        if (knowsTutorial) Player.Tutorials.Complete(TutorialType.ZimoClash);
        Data.passedOppenents = [.. faces[..wins].Select(face => new PlayerInfo { avatar = face, name = "Amara" })];
        Data.selectedTowerReward = wins == 0 ? []
            : [new(Consumable.Coin, 40 * wins), new(Consumable.BoosterShovel, wins)];
        Event.infoPopupSeen = true;
        Game.ClearMapInteractions();
        host.App.Root.Add(new Backdrop(CosmeticLoader.SelectedTheme));
    }

    private void PlayPopup(string name, PopupType popup) => Play(name, host => { Begin(host); Open(host, popup, 3); });

    private void PlayTowers(string name, int wins, Action? prepare = null, float seconds = 3, Key key = Key.None,
        string? param = null) => Play(name, host =>
    {
        Begin(host, wins);
        prepare?.Invoke();
        PopupManager.Instance.ShowPopupNow(PopupType.ZimoClashEvent, param);
        host.Run(seconds);
        if (key == Key.None) return;
        host.Press(key);
        host.Run(1);
    });

    private static void SearchOpponent(HeadlessHost host)
    {
        Begin(host, 1);
        PopupManager.Instance.ShowPopupNow(PopupType.ZimoClashMatchLobby);
    }

    /// <summary>Looks for an opponent, and waits until the first turn can begin.</summary>
    private static void StartMatch(HeadlessHost host)
    {
        SearchOpponent(host);
        host.RunUntil(() => ZimoClashMatch.Instance is { IsMatchInProgress: true }, 60);
    }

    private static void PlayTutorialStep(HeadlessHost host, int step)
    {
        Begin(host, knowsTutorial: false);
        Event.StartTutorial();
        var robot = App.Get<RobotPlayer>();
        robot.Play();
        host.RunUntil(() => Player.Tutorials.Showing?.stepCounter == step, 90);
        robot.End();
        host.Run(2.9f);
    }

    private static void PlayUntil(HeadlessHost host, Func<bool> isReached, float seconds)
    {
        StartMatch(host);
        var robot = App.Get<RobotPlayer>();
        robot.MoveInterval = .1f;
        robot.Play();
        host.RunUntil(isReached, 400);
        robot.End();
        host.Run(seconds);
    }
}
