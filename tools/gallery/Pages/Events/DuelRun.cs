/*
 * Shows the duel event from its towers to the end of a match. Begin prepares the player data;
 * tower scenes then open a popup, while match scenes go through SearchOpponent and StartMatch into
 * a live match. A robot makes the moves in PlayUntil and PlayTutorialStep, and is stopped once the
 * wanted state is reached. Since searches and turns have no fixed length, these scenes wait for a
 * condition and then run a short, fixed time.
 */
namespace Zimoweave.Gallery;

/// <summary>Duels against the computer, as players see them.</summary>
public sealed class DuelRun : Page
{
    private static readonly DateTime tuesday = new(2026, 1, 27, 12, 0, 0, DateTimeKind.Utc);
    /// <summary>The avatars of the opponents who were beaten.</summary>
    private static readonly int[] faces = [14, 22, 31, 8, 40, 52];

    private static ZimoClashEventController Event => EventsManager.Get<ZimoClashEventController>();
    private static ZimoClashEventPlayerData Data => Event.PlayerData;
    /// <summary>
    /// Null until a match exists, so read it only after StartMatch, which itself tests the instance
    /// with a pattern.
    /// </summary>
    private static ZimoClashMatch Match => ZimoClashMatch.Instance!;

    public DuelRun()
    {
        PlayPopup("clash begins", PopupType.ZimoClashEventStart);
        Play("clash not open yet", host =>
        {
            Begin(host, level: 51);
            Open(host, PopupType.ZimoClashEventStart, 3);
        });
        PlayPopup("clash explained", PopupType.ZimoClashInfo);
        PlayTowers("clash no tower won", towersWon: 0);
        PlayTowers("clash three towers won", towersWon: 3);
        PlayTowers("clash jump to a tower", towersWon: 3, seconds: 5.1f, prepare: () =>
        {
            Data.hasTowerJump = true;
            Event.previousMatchSelectedRewards = [new(Consumable.Coin, 40)];
        });
        PlayTowers("clash all towers won", towersWon: 6, seconds: 5);
        PlayTowers("clash chest paid", towersWon: 6, prepare: () => Data.towerRowardCollected = true);
        // The key reaches the popup as its parameter, which is how the reason gets on screen.
        PlayTowers("clash nobody is free", towersWon: 2, messageKey: "try_again_later");
        PlayTowers("clash towers lesson", towersWon: 0, seconds: 4, prepare: () => Event.endTutorial = true);
        PlayTowers("clash streak at stake", towersWon: 2, seconds: 5, prepare: () => Data.lostStreak = true);
        // Escape is pressed after the five seconds, when the streak offer is up, and the answer
        // gets one more second.
        PlayTowers("clash streak question", towersWon: 2, seconds: 5, key: Key.Escape,
            prepare: () => Data.lostStreak = true);
        PlayTowers("clash streak not for sale", towersWon: 2, seconds: 5, prepare: () =>
        {
            Data.lostStreak = true;
            // Begin has started the event by now, so its settings are loaded and the price can be
            // removed from them.
            Event.EventData!.resetStreakCost = null;
        });
        Play("clash streak too late", host =>
        {
            Begin(host, 2);
            Data.lostStreak = true;
            Open(host, PopupType.ZimoClashLoseStreak, 2);
            // Ends the event while the popup is still open, to show how it reacts.
            Event.EndEvent();
            host.Run(1);
        });
        Play("clash opponent search", host =>
        {
            SearchOpponent(host);
            host.Run(1.5f);
        });
        Play("clash opponent found", host =>
        {
            SearchOpponent(host);
            host.RunUntil(() => Event.currentMatch != null);
            host.Run(1.6f);
        });
        Play("clash match begins", host =>
        {
            StartMatch(host);
            host.Run(.7f);
        });
        Play("clash my turn", host => PlayUntil(host, () => Match.MyScore > 60 && Match.IsMyTurn, 1));
        Play("clash opponent plays", host => PlayUntil(host, () => Match.MyScore > 60 && !Match.IsMyTurn, 5));
        Play("clash lost by idling", host =>
        {
            StartMatch(host);
            // No robot plays here, so the turns run out until the match counts as quit.
            host.RunUntil(() => Match.levelQuit, 200);
            host.Run(1.5f);
        });
        Play("clash connection lost", host =>
        {
            PlayUntil(host, () => Match.MyScore > 30, .1f);
            // Raises the signal by hand for the player's own side; the connection itself is left
            // alone.
            Match.ConnectionChanged.Raise(DuelSide.Mine, false);
            host.Run(3);
        });
        Play("clash match to rejoin", host =>
        {
            PlayUntil(host, () => Match.MyScore > 30, .1f);
            Open(host, PopupType.ZimoClashMatchRejoin, 1.5f);
        });
        Play("clash booster selected", host =>
        {
            // Given before the match starts, so that the booster button has stock when it is
            // tapped.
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
        {
            PlayTutorialStep(host, 2);
            Open(host, PopupType.ZimoClashGamePause, 1.5f);
        });
        Play("clash idle warning", host =>
        {
            StartMatch(host);
            // Nobody moves, so the first speech bubble to appear is the one waited for.
            host.RunUntil(() => host.App.Root.Find<SpeechBubble>() != null, 120);
            host.Run(2);
        });
        Play("clash last idle warning", host =>
        {
            StartMatch(host);
            string warning = Text.LiveOps("zimo_clash_forfeit_warning");
            // Earlier bubbles can carry other messages, so the text is compared and not just the
            // presence of a bubble.
            host.RunUntil(() => host.App.Root.Find<SpeechBubble>()?.Message == warning, 200);
            host.Run(2);
        });
        Play("clash opponent left", host =>
        {
            PlayUntil(host, () => Match is { OpponentScore: > 0, IsMyTurn: true }, .1f);
            // The two players have the indices 0 and 1, so 1 minus the own index is the opponent:
            // if the player is 0, the entry of player 1 is set to false.
            RealtimeDatabaseController.Instance.Client.Set(
                $"zimo_clash_matches/{Data.currentMatchId}/players/{1 - Match.MyIndex}/isInMatch", false);
            host.Run(7);
        });
        Play("clash match ends", host => PlayUntil(host, () => Match.MatchResult != MatchResult.None, 5));
        Play("clash match given up", host =>
        {
            PlayUntil(host, () => Match.MyScore > 30, .1f);
            Match.QuitMatch();
            host.Run(5);
        });
    }

    private static void Begin(HeadlessHost host, int towersWon = 0, bool knowsTutorial = true, int level = 60)
    {
        Events.BeginAt(host, tuesday, level);
        if (knowsTutorial) Player.Tutorials.Complete(TutorialType.ZimoClash);
        // Every beaten opponent gets the same name; only the avatar differs.
        Data.passedOppenents = [.. faces[..towersWon].Select(face => new PlayerInfo { avatar = face, name = "Amara" })];
        // Grows with the towers: three won give 120 coins and 3 shovels, none gives an empty list.
        Data.selectedTowerReward = towersWon == 0 ? []
            : [new(Consumable.Coin, 40 * towersWon), new(Consumable.BoosterShovel, towersWon)];
        Event.infoPopupSeen = true;
        // Drops the interactions waiting on the map before the scene shows its own popup.
        Game.ClearMapInteractions();
        host.App.Root.Add(new Backdrop(CosmeticLoader.SelectedTheme));
    }

    private void PlayPopup(string name, PopupType popup) => Play(name, host => { Begin(host); Open(host, popup, 3); });

    /// <summary>Adds a picture of the towers.</summary>
    /// <param name="seconds">The time before the picture is taken, or before the key is pressed.</param>
    /// <param name="messageKey">The text that says why no opponent was found.</param>
    private void PlayTowers(string name, int towersWon, Action? prepare = null, float seconds = 3, Key key = Key.None,
        string? messageKey = null) => Play(name, host =>
    {
        Begin(host, towersWon);
        // Runs after Begin and before the popup is shown, so it can override anything that Begin
        // has set.
        prepare?.Invoke();
        PopupManager.Instance.ShowPopupNow(PopupType.ZimoClashEvent, messageKey);
        host.Run(seconds);
        if (key == Key.None) return;
        host.Press(key);
        host.Run(1);
    });

    private static void SearchOpponent(HeadlessHost host)
    {
        Begin(host, 1);
        // Does not run the host, so the caller decides how far the search gets.
        PopupManager.Instance.ShowPopupNow(PopupType.ZimoClashMatchLobby);
    }

    /// <summary>Looks for an opponent, and waits until the first turn can begin.</summary>
    private static void StartMatch(HeadlessHost host)
    {
        SearchOpponent(host);
        // A match can exist before it is in progress, so both are tested.
        host.RunUntil(() => ZimoClashMatch.Instance is { IsMatchInProgress: true }, 60);
    }

    private static void PlayTutorialStep(HeadlessHost host, int step)
    {
        // The tutorial must not be marked as complete here, since this scene plays it.
        Begin(host, knowsTutorial: false);
        Event.StartTutorial();
        var robot = App.Get<RobotPlayer>();
        robot.Play();
        // While no tutorial is showing, the comparison with null is false and the wait goes on.
        host.RunUntil(() => Player.Tutorials.Showing?.stepCounter == step, 90);
        // Stops the robot at once, or it could play past the wanted step in the seconds that
        // follow.
        robot.End();
        host.Run(2.9f);
    }

    /// <summary>
    /// Plays a match with the robot until isReached holds, then stops it and runs on for the given
    /// seconds. The condition is first tested after StartMatch, so it may read Match.
    /// </summary>
    private static void PlayUntil(HeadlessHost host, Func<bool> isReached, float seconds)
    {
        StartMatch(host);
        var robot = App.Get<RobotPlayer>();
        // Set before Play, so that the robot uses the short interval from its first move.
        robot.MoveInterval = .1f;
        robot.Play();
        host.RunUntil(isReached, 400);
        robot.End();
        host.Run(seconds);
    }
}
