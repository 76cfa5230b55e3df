using Care = Zimoweave.RavudadeQuestType;

namespace Zimoweave;

// The player is with the pet: what one does for it, and what that brings.
public sealed partial class RavudadeController
{
    public RavudadePetType PetType => EventData?.petType ?? default;

    /// <summary>From now on levels count. After the end it was the last visit.</summary>
    internal void Visit()
    {
        if (!PlayerData.isHatched) PlayerData.ComeHungry();         // however long the egg lay there
        PlayerData.eventUnlocked = true;
        PlayerData.Save();
        if (State == EventState.Ending) EndEvent();
    }

    /// <summary>For texts. An empty sign behind each bracket: whatever was typed stays what it is.</summary>
    public (string, object?) Named => ("PETNAME", PlayerData.petName.Replace("<", "<</size>"));

    /// <summary>What is left of a pet is the player's, once.</summary>
    internal bool ClaimGhost()
    {
        var data = PlayerData;
        if (data.ghostAvatarClaimed || Ghost is not { } ghost) return false;
        Pay([ghost], "ravudade_ghost_claim", Place, data.version, () =>
        {
            data.ghostAvatarClaimed = true;
            data.Save();
        });
        return true;
    }

    /// <summary>Of the first pet some had the note that it was given, and nothing else.</summary>
    private void GiveLostGhost()
    {
        if (EventData is not { Version: 1 } || !PlayerData.ghostAvatarClaimed) return;
        Avatar[] ghosts = [.. AvatarConfig.All.Where(avatar => avatar.avatarType == AvatarType.AvatarRavudadeGhost)];
        if (!Player.CosmeticsSave.OwnedAvatars.Intersect(ghosts).Any())
            Player.CosmeticsSave.AddAvatars(ghosts, eventId: 1, Called, "ravudade_ghost_fix");
    }

    public Reward? Ghost => EventData is { } config ? new(Consumable.Avatar, (int)config.petGhostAvatar) : null;

    // ---- prizes
    /// <summary>How much care each takes, and what it gives.</summary>
    internal IReadOnlyList<KeyValuePair<int, List<Reward>>> Milestones => EventData?.milestones.ToArray() ?? [];

    /// <summary>How much of the way from one prize to the next is done: 1 is all of it.</summary>
    internal float NormalizeScore(float score, int milestone)
    {
        if (milestone >= Milestones.Count) return 0;
        int from = milestone > 0 ? Milestones[milestone - 1].Key : 0;
        return (score - from) / (Milestones[milestone].Key - from);
    }

    /// <summary>The player sees what the last care brought: did it bring something?</summary>
    internal bool ResetPreviousTotalScore()
    {
        var data = PlayerData;
        if (data.previousTotalScore >= data.totalScore) return false;
        data.previousTotalScore = data.totalScore;
        data.Save();
        return true;
    }

    /// <summary>Care, and the prize if that was enough for the next one, in one moment.</summary>
    internal List<Reward>? CareFor(Care care)
    {
        using var together = SaveSystem.Hold(this, "care and what it brings");
        switch (care)
        {
            case Care.Feed: currentPet.Feed(); break;
            case Care.Play: currentPet.PlayWith(); break;
            default: currentPet.Clean(); break;
        }
        return ClaimReward();
    }

    private List<Reward>? ClaimReward()
    {
        var data = PlayerData;
        if (Milestones.ElementAtOrDefault(data.milestonesPassed) is not { Value: { } rewards, Key: var needed }
            || data.totalScore < needed) return null;
        return Pay(rewards, $"ravudade_tier{data.milestonesPassed + 1}", Place, data.version, () =>
        {
            data.milestonesPassed++;
            data.allRewardsClaimed = data.milestonesPassed >= Milestones.Count;
            data.Save();
        }, AnalyticGroupUsageType.None);
    }
}
