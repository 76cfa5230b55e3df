namespace Zimoweave;

/// <summary>The popup with the race. Players who finish among the first three go on to the podium.</summary>
public sealed class RaceEventPopup() : BoardPopup(EventName.RaceEvent, "tiny_sprint_title")
{
    private Routine? loss;

    private static RaceEventController Race => EventsManager.Get<RaceEventController>();

    /// <summary>True while the popup shows how a streak was lost. New results wait until that is over.</summary>
    protected override bool IsBusy => loss is { Ended: false };
    protected override float Tall => RaceTrack.Tall;

    /// <summary>The info button, which opens the explanation of the race again.</summary>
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
        // waits until the player is back at the game
        yield return Wait.Until(() => !WebServiceController.Instance.IsLeft);
        var show = mine.Start(mine.PlayStreakLoss(Race.Leaderboard.previousStreak));
        yield return Wait.Until(() => mine.Find<RaceWords>() != null);
        Remember();
        yield return show;
        yield return Wait.Until(() => mine.Find<RaceWords>() == null);
    }

    /// <summary>Remembers the length of the streak that the player has now seen.</summary>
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
        (Width, Height, Anchor, Offset, Touchable) = (200, 200, Place.TopRight, new(-164, 28), false);
        Add(new Zimo(200)).Play(ZimoAct.LevelWin);
    }
}
