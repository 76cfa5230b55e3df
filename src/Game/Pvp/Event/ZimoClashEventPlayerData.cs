using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>The player's progress in the duel event: the towers won, and the prizes in the chest.</summary>
[Stored("ZimoClash")]
public sealed class ZimoClashEventPlayerData : PlayerEventData
{
    /// <summary>The match that has begun; null when it has ended.</summary>
    public string? currentMatchId;
    /// <summary>True if the chest has been paid.</summary>
    public bool towerRowardCollected;
    /// <summary>The players beaten in this climb. Their number is the tower that the player stands on.</summary>
    public List<PlayerInfo> passedOppenents = [];
    /// <summary>True if the jump to the next tower hasn't been shown yet.</summary>
    public bool hasTowerJump;
    /// <summary>
    /// True if a lost match has put the streak at stake and the player hasn't decided yet whether to keep it.
    /// </summary>
    public bool lostStreak;
    /// <summary>The prizes in the chest.</summary>
    public List<Reward> selectedTowerReward = [];
    /// <summary>True if the player hasn't chosen the prize of the last win yet.</summary>
    public bool hasPrizeToChoose;

    // ---- when the event's popup opens by itself
    /// <summary>How often the game has checked whether to open the popup.</summary>
    public int sessionCount;
    /// <summary>When the popup last opened by itself, in UTC.</summary>
    [JsonConverter(typeof(PastTimeConverter))] public DateTime eventStartShowedDateTime;
    /// <summary>The number of duels begun, including the tutorial and matches that were continued.</summary>
    public int matchCount;
    public bool hasSeenStartPopup;

    /// <summary>The player's progress as a number. The paid chest counts as one more step.</summary>
    internal override long RunProgress => passedOppenents.Count + (towerRowardCollected ? 1 : 0);
    internal override string Revision => $"{base.Revision} {lostStreak}";

    public void MatchWon(PlayerInfo opponent)
    {
        passedOppenents.Add(new() { name = opponent.name, avatar = opponent.avatar });
        currentMatchId = null;
        hasTowerJump = true;
        hasPrizeToChoose = true;
        Save();
    }

    /// <summary>Ends the match as lost. Without any tower, there is no streak to lose.</summary>
    public void MatchLost()
    {
        lostStreak |= passedOppenents.Count > 0;
        currentMatchId = null;
        hasTowerJump = false;
        Save();
    }

    /// <summary>Ends the match without a win or a loss.</summary>
    public void ClearCurrentMatch()
    {
        currentMatchId = null;
        Save();
    }

    /// <summary>
    /// Ends the decision about a lost streak: the player keeps the towers and the prizes, or loses both.
    /// </summary>
    /// <param name="paid">True if the player has paid for the streak, with coins or by watching a video.</param>
    public void StreakPaid(bool paid)
    {
        if (!paid)
        {
            passedOppenents = [];
            selectedTowerReward = [];
        }
        lostStreak = false;
        Save();
    }

    public void AddToSelectedReward(List<Reward> prizes)
    {
        LogRewards("Rewards to add", prizes);
        foreach (var prize in prizes)
        {
            int index = CanAddUp(prize) ? selectedTowerReward.FindIndex(r => r.type == prize.type && CanAddUp(r)) : -1;
            if (index < 0) selectedTowerReward.Add(prize);
            else selectedTowerReward[index] = new(prize.type, selectedTowerReward[index].amount + prize.amount);
        }
        LogRewards("Rewards", selectedTowerReward);
        hasPrizeToChoose = false;
        Save();
    }

    /// <summary>False for an avatar, and for what only a text describes, such as a theme.</summary>
    private static bool CanAddUp(Reward reward) => reward.ShouldConsolidate() && reward.descriptionData == "";

    private static void LogRewards(string title, List<Reward> rewards) =>
        Log.Info($"{title} {JsonConvert.SerializeObject(rewards)}");

    /// <summary>Counts a duel that has begun.</summary>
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
