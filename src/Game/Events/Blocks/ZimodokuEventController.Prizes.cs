namespace Zimoweave;

/// <summary>The event's points, and the prizes to which they lead.</summary>
public sealed partial class ZimodokuEventController
{
    /// <summary>The points that the event's popup has last shown to the player.</summary>
    public int lastShowedProgress;

    public IReadOnlyList<RankRewards> Prizes => EventData?.Prizes ?? [];

    /// <summary>The number of prizes that the player has reached, paid or not.</summary>
    public int ReachedPrizes => PrizeProgress.Reached;
    /// <summary>The points that are missing for the next prize. 0 if all prizes are reached.</summary>
    public int PointsForNextReward => PrizeProgress.Missing;

    private (int Reached, int Missing) PrizeProgress
    {
        get
        {
            int remaining = PlayerData.score;
            foreach (var (i, prize) in Prizes.Index())
            {
                remaining -= prize.RequiredRank;
                if (remaining < 0) return (i, -remaining);
            }
            return (Prizes.Count, 0);
        }
    }

    /// <summary>
    /// Adds points and saves them at once: if the app is killed during a game, only its board is lost.
    /// </summary>
    public void UpdateScore(int gain)
    {
        if (!isEventActive || gain == 0) return;
        PlayerData.score += gain;
        PlayerData.Save(saveOnline: false);
        OnScoreUpdated.Raise(gain);
    }

    /// <summary>Pays all prizes that the player has reached. The last prize ends the event.</summary>
    public List<List<Reward>> TryCollectRewards(string place)
    {
        List<List<Reward>> paid = [];
        while (isEventActive && PlayerData.rewardsCollected < ReachedPrizes)
        {
            int tier = PlayerData.rewardsCollected + 1;
            paid.Add(Pay(Prizes[tier - 1].Rewards, $"reward_zimodoku_tier{tier}", place, () =>
            {
                PlayerData.rewardsCollected = tier;
                PlayerData.Save();
                Player.Achievements.AddStat(CustomStat.ZimodokuReward, 1);
            }));
        }
        if (isEventActive && PlayerData.rewardsCollected == Prizes.Count) EndEvent();
        return paid;
    }

    /// <summary>Ends the event and takes away the player's jello, which is worth nothing afterwards.</summary>
    public override void EndEvent()
    {
        if (PlayerData.ended) return;
        using var savingDelay = SaveSystem.DelaySaving(this, "the jello goes");
        PlayerData.jelloAtEnd = Jello;
        Player.Currencies.Reset(Consumable.ZimodokuJello, "zimodoku_reset");
        base.EndEvent();
    }

    /// <summary>
    /// True if the player can continue a lost game by watching a video. There is a pause between two such videos,
    /// unless the player's country has limits of its own.
    /// </summary>
    public bool CanContinueForVideoAd => AdsController.UsesCountryLimits
        || Util.DateUtcNow > PlayerData.lastAdRewind.AddMinutes(Game.Zimodoku.AdRewindCooldownMinutes);

    /// <summary>
    /// Starts the pause after a video that was really watched. Club members who get the same without a video have no
    /// pause.
    /// </summary>
    public void AdRewindWatched()
    {
        PlayerData.lastAdRewind = Util.DateUtcNow;
        PlayerData.Save();
    }
}
