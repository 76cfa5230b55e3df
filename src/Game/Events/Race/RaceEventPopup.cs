namespace Zimoweave;

/// <summary>The popup with the race. Players who finish among the first three go on to the podium.</summary>
public sealed class RaceEventPopup() : EventLeaderboardPopup(EventName.RaceEvent)
{
    private Routine? lossRoutine;

    private static RaceEventController Race => EventsManager.Get<RaceEventController>();

    /// <summary>True while the popup shows how a streak was lost. New results wait until that is over.</summary>
    protected override bool IsBusy => lossRoutine.IsRunning;
    private static bool FitsTrack => Race.MaxPlayers <= RaceTrack.MaxLanes;
    protected override (float Height, Node EmptyScene)? Scene =>
        FitsTrack ? (RaceTrack.FullHeight, new RaceGround(Race.Leaderboard.GetMaxPlayers)) : null;

    /// <summary>The info button, which opens the explanation of the race again.</summary>
    protected override Node[] MakeHeader() => [HideWhenOver(RoundButton.Info(() =>
        CloseAnd(() => PopupManager.Instance.ShowPopupNow(PopupType.RaceEventStart))))];

    protected override Steps ShowRanking(Node into)
    {
        if (!FitsTrack)
        {
            SaveSeenStreak();
            yield return Start(base.ShowRanking(into));
            yield break;
        }
        var board = Race.Leaderboard;
        bool isOffPodium = IsOver && board.GetPlayerRank() > Podium.Places;
        var racers = board.GetSortedEntries();
        var lanes = board.Seats;
        var track = new RaceTrack([.. lanes.Select(lane => lane.Row)], Race.RemainingFraction, Race.PrizeAt,
            [.. lanes.Select(lane => lane.Rank)], hidesPrizes: isOffPodium);
        if (isOffPodium) track.Add(new Consolation());
        into.Add(track);
        bool canSpeak = !IsOver && racers.Exists(racer => racer.me) && racers[0].highScore > 0;
        var myLane = track.Lanes[0];
        if (canSpeak && board.previousStreak > Race.PlayerData.currentScore)
            lossRoutine = myLane.Start(ShowLoss(myLane));
        else
        {
            SaveSeenStreak();
            if (canSpeak) myLane.Start(myLane.SayNextGoal(racers));
        }
    }

    private static Steps ShowLoss(RaceLane myLane)
    {
        var animation = myLane.Start(myLane.PlayStreakLoss(Race.Leaderboard.previousStreak));
        yield return Wait.Until(() => myLane.Find<RaceBubble>() != null);
        SaveSeenStreak();
        yield return animation;
        yield return Wait.Until(() => myLane.Find<RaceBubble>() == null);
    }

    /// <summary>Remembers the length of the streak that the player has now seen.</summary>
    private static void SaveSeenStreak()
    {
        var board = Race.Leaderboard;
        int streak = Race.PlayerData.currentScore;
        if (board.previousStreak == streak) return;
        board.previousStreak = streak;
        board.Save();
    }

    protected override Steps ShowNewRanking()
    {
        while (IsBusy) yield return null;
        yield return Start(base.ShowNewRanking());
    }

    private static bool HasPlaceOnPodium =>
        Race.Leaderboard.IsFinal && Race.Leaderboard.GetPlayerRank() <= Podium.Places;

    protected override void Finish()
    {
        if (HasPlaceOnPodium) CloseAnd(() => PopupManager.Instance.ShowPopupNow(PopupType.RaceEventRankings));
        else base.Finish();
    }

    /// <summary>Shows the podium instead of closing, if the player has a place on it.</summary>
    public override void Close(bool shouldDestroy)
    {
        if (shouldDestroy && IsOver && !IsFinishing && HasPlaceOnPodium) BeginFinish();
        else base.Close(shouldDestroy);
    }
}

/// <summary>Zimo, who cheers for players without a prize. He stands where the prizes were.</summary>
file sealed class Consolation : Node
{
    public Consolation()
    {
        Size = 200;
        Anchor = Place.TopRight;
        Offset = new(-164, 28);
        Touchable = false;
        Add(new Zimo(200)).Play(ZimoAct.LevelWin);
    }
}
