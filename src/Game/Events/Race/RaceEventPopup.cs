namespace Zimoweave;

/// <summary>The race as it stands. Who comes in among the first three goes on to the podium.</summary>
public sealed class RaceEventPopup() : BoardPopup(EventName.RaceEvent, "tiny_sprint_title")
{
    private Routine? loss;

    private static RaceEventController Race => EventsManager.Get<RaceEventController>();

    /// <summary>A lost row is told to its end.</summary>
    protected override bool IsBusy => loss is { Ended: false };
    protected override float Tall => RaceTrack.Tall;

    /// <summary>What it is about can be read again.</summary>
    protected override Node[] Above() => [WhileItLasts(RoundButton.Info(() =>
        CloseAnd(() => PopupManager.Instance.ShowPopupNow(PopupType.RaceEventStart))))];

    protected override Steps Show(Node into)
    {
        var board = Race.Leaderboard;
        bool isWithoutPrize = IsOver && board.GetPlayerRank() > RaceEventController.OnPodium;
        var racers = board.GetSortedEntries();
        var lanes = board.Seats;
        var track = new RaceTrack([.. lanes.Select(lane => lane.Row)], Race.PartLeft, Race.PrizeAt,
            [.. lanes.Select(lane => lane.Rank)], areStepsFree: isWithoutPrize);
        if (isWithoutPrize) track.Add(new Consolation());
        into.Add(new PictureWindow(RaceTrack.Tall, track));
        bool hasWords = !IsOver && racers.Exists(racer => racer.me) && racers[0].highScore > 0;
        var mine = track.Lanes[0];
        if (hasWords && board.previousStreak > Race.PlayerData.currentScore) loss = mine.Start(TellLoss(mine));
        else
        {
            Remember();
            if (hasWords) mine.Start(mine.Plan(racers));
        }
        yield break;
    }

    private static Steps TellLoss(RaceLane mine)
    {
        yield return Wait.Until(() => !WebServiceController.Instance.IsLeft);           // somebody is there to see it
        var show = mine.Start(mine.PlayStreakLoss(Race.Leaderboard.previousStreak));
        yield return Wait.Until(() => mine.Find<RaceWords>() != null);
        Remember();
        yield return show;
        yield return Wait.Until(() => mine.Find<RaceWords>() == null);
    }

    /// <summary>The player knows how long their row is now.</summary>
    private static void Remember()
    {
        var (board, streak) = (Race.Leaderboard, Race.PlayerData.currentScore);
        if (board.previousStreak == streak) return;
        board.previousStreak = streak;
        board.Save();
    }

    protected override Steps ShowNews()
    {
        while (IsBusy) yield return null;
        yield return Start(base.ShowNews());
    }

    private static bool HasPlaceOnPodium =>
        Race.Leaderboard.IsFinal && Race.Leaderboard.GetPlayerRank() <= RaceEventController.OnPodium;

    protected override void Finish()
    {
        if (HasPlaceOnPodium) CloseAnd(() => PopupManager.Instance.ShowPopupNow(PopupType.RaceEventRankings));
        else base.Finish();
    }

    /// <summary>Nobody gets past the podium who has a place on it.</summary>
    public override void Close(bool shouldDestroy)
    {
        if (shouldDestroy && IsOver && !IsFinishing && HasPlaceOnPodium) BeginFinish();
        else base.Close(shouldDestroy);
    }
}

/// <summary>Where the prizes stood, somebody still cheers for those who came in late.</summary>
file sealed class Consolation : Node
{
    public Consolation()
    {
        (Width, Height, Anchor, Offset, Touchable) = (200, 200, Place.TopRight, new(-164, 28), false);
        Add(new Zimo(200)).Play(ZimoAct.LevelWin);
    }
}
