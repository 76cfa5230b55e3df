namespace Zimoweave;

/// <summary>Points, and the prizes to which they climb.</summary>
public sealed partial class ZimodokuEventController
{
    /// <summary>The points that the player has seen on the way to the prizes.</summary>
    public int lastShowedProgress;

    public IReadOnlyList<RankRewards> Prizes => EventData?.Prizes ?? [];

    /// <summary>So many prizes are reached, paid or not.</summary>
    public int Reached => Way.Reached;
    /// <summary>0: there is none any more.</summary>
    public int PointsForNextReward => Way.Missing;

    private (int Reached, int Missing) Way
    {
        get
        {
            int left = PlayerData.score;
            foreach (var (i, prize) in Prizes.Index())
                if ((left -= prize.RequiredRank) < 0) return (i, -left);
            return (Prizes.Count, 0);
        }
    }

    /// <summary>At once on the disk: a game that is killed loses only its board.</summary>
    public void UpdateScore(int gain)
    {
        if (!isEventActive || gain == 0) return;
        PlayerData.score += gain;
        PlayerData.Save(saveOnline: false);
        OnScoreUpdated.Raise(gain);
    }

    /// <summary>Pays all that is reached. With the last prize the event is over.</summary>
    public List<List<Reward>> TryCollectRewards(string place)
    {
        List<List<Reward>> paid = [];
        while (isEventActive && PlayerData.rewardsCollected < Reached)
        {
            int tier = PlayerData.rewardsCollected + 1;
            paid.Add(Pay(Prizes[tier - 1].Rewards, $"reward_zimodoku_tier{tier}", place, PlayerData.version, () =>
            {
                PlayerData.rewardsCollected = tier;
                PlayerData.Save();
                Player.Achievements.AddStat(CustomStat.ZimodokuReward, 1);
            }));
        }
        if (isEventActive && PlayerData.rewardsCollected == Prizes.Count) EndEvent();
        return paid;
    }

    /// <summary>Jello is worth nothing after it.</summary>
    public override void EndEvent()
    {
        if (PlayerData.ended) return;
        using var together = SaveSystem.Hold(this, "the jello goes");
        PlayerData.jelloAtEnd = Jello;
        Player.Currencies.Reset(Consumable.ZimodokuJello, "zimodoku_reset");
        base.EndEvent();
    }

    /// <summary>
    /// Videos let the player go on, too, with a pause between them, unless a country has rules of its own.
    /// </summary>
    public bool CanWatchToGoOn => AdsController.UsesCountryLimits
        || Util.DateUtcNow > PlayerData.lastAdRewind.AddMinutes(Game.Zimodoku.AdRewindCooldownMinutes);

    /// <summary>A film, that is: the club's way round it starts no pause.</summary>
    public void AdRewindWatched()
    {
        PlayerData.lastAdRewind = Util.DateUtcNow;
        PlayerData.Save();
    }
}
