using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>How high the player has climbed, and what lies in the chest.</summary>
[Stored("ZimoClash")]
public sealed class ZimoClashEventPlayerData : PlayerEventData
{
    /// <summary>The match that was begun; none when it has ended.</summary>
    public string? currentMatchId;
    /// <summary>The chest was paid.</summary>
    public bool towerRowardCollected;
    /// <summary>Whom the player has beaten in this climb: so many towers high they stand.</summary>
    public List<PlayerInfo> passedOppenents = [];
    /// <summary>A win is still to be shown on the towers.</summary>
    public bool hasTowerJump;
    /// <summary>A lost match has put the streak at stake, and the player hasn't decided yet.</summary>
    public bool lostStreak;
    public List<Reward> selectedTowerReward = [];
    /// <summary>The last win's prize wasn't chosen yet.</summary>
    public bool hasPrizeToChoose;

    // ---- when the event shows itself
    /// <summary>How often it was asked whether to do so.</summary>
    public int sessionCount;
    /// <summary>UTC.</summary>
    [JsonConverter(typeof(NotAhead))] public DateTime eventStartShowedDateTime;
    /// <summary>Each time at the table: the lesson, and a match that was gone on with, too.</summary>
    public int matchCount;
    public bool hasSeenStartPopup;

    /// <summary>The chest that was paid is a step, too.</summary>
    internal override long Reached => passedOppenents.Count + (towerRowardCollected ? 1 : 0);
    internal override string Stand => $"{base.Stand} {lostStreak}";

    public void MatchWon(PlayerInfo opponent)
    {
        passedOppenents.Add(new() { name = opponent.name, avatar = opponent.avatar });
        (currentMatchId, hasTowerJump, hasPrizeToChoose) = (null, true, true);
        Save();
    }

    /// <summary>Who stands below has nothing to lose.</summary>
    public void MatchLost()
    {
        lostStreak |= passedOppenents.Count > 0;
        (currentMatchId, hasTowerJump) = (null, false);
        Save();
    }

    /// <summary>Neither won nor lost.</summary>
    public void ClearCurrentMatch()
    {
        currentMatchId = null;
        Save();
    }

    public void StreakPaid(bool paid)
    {
        if (!paid) (passedOppenents, selectedTowerReward) = ([], []);
        lostStreak = false;
        Save();
    }

    public void AddToSelectedReward(List<Reward> prizes)
    {
        Tell("Rewards to add", prizes);
        foreach (var prize in prizes)
        {
            int same = selectedTowerReward.FindIndex(known => known.type == prize.type);
            if (same < 0) selectedTowerReward.Add(prize);
            else selectedTowerReward[same] = new(prize.type, selectedTowerReward[same].amount + prize.amount);
        }
        Tell("Rewards", selectedTowerReward);
        hasPrizeToChoose = false;
        Save();
    }

    private static void Tell(string what, List<Reward> rewards) =>
        Log.Info($"{what} {JsonConvert.SerializeObject(rewards)}");

    public void SetPlayedAtLeastOnce()
    {
        matchCount++;
        Save();
    }

    public void SetSeenPopupOnce()
    {
        if (hasSeenStartPopup) return;
        hasSeenStartPopup = true;
        Save();
    }
}
