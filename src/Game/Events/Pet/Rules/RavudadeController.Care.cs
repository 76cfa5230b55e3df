namespace Zimoweave;

// What the player does for the pet, and the prizes for it.
public sealed partial class RavudadeController
{
    public RavudadePetType PetType => EventData?.petType ?? default;

    /// <summary>
    /// Called when the player opens the pet's popup. From then on, levels count for the tasks. If the event is over,
    /// this was the last visit.
    /// </summary>
    internal void OnPopupOpened()
    {
        if (!PlayerData.isHatched) PlayerData.ResetNeeds();  // the pet is hungry, no matter how long the egg has waited
        PlayerData.eventUnlocked = true;
        PlayerData.Save();
        if (State == EventState.Ending) EndEvent();
    }

    /// <summary>
    /// The pet's name, as a value for texts. In a label a "&lt;" begins a tag, such as a colour, and can't be escaped.
    /// So a closing tag follows each "&lt;" in the name: it shows nothing, and the "&lt;" stays an ordinary character.
    /// </summary>
    public NamedValue NameVariable => ("PETNAME", PlayerData.petName.Replace("<", "<</size>"));

    /// <summary>Gives the player the avatar of the pet's ghost. Returns false if the player already has it.</summary>
    internal bool ClaimGhost()
    {
        var data = PlayerData;
        if (data.ghostAvatarClaimed || Ghost is not { } ghost) return false;
        Pay([ghost], "ravudade_ghost_claim", PopupPlace, () =>
        {
            data.ghostAvatarClaimed = true;
            data.Save();
        });
        return true;
    }

    /// <summary>
    /// Repairs a fault in the first run of the event: for some players the ghost's avatar was recorded as given, but
    /// they never got it.
    /// </summary>
    private void GiveLostGhost()
    {
        if (EventData is not { Version: 1 } || !PlayerData.ghostAvatarClaimed) return;
        Avatar[] ghosts = [.. AvatarConfig.All.Where(avatar => avatar.avatarType == AvatarType.AvatarRavudadeGhost)];
        if (!Player.CosmeticsSave.OwnedAvatars.Intersect(ghosts).Any())
            Player.CosmeticsSave.AddAvatars(ghosts, eventId: 1, EventId, "ravudade_ghost_fix");
    }

    public Reward? Ghost => EventData is { } config ? new(Consumable.Avatar, (int)config.petGhostAvatar) : null;

    // ---- prizes
    /// <summary>The prizes, each with how many times the pet must be cared for.</summary>
    internal IReadOnlyList<KeyValuePair<int, List<Reward>>> Milestones => EventData?.milestones.ToArray() ?? [];

    /// <summary>Returns how much of the way from the previous prize to this one is done; 1 is all of it.</summary>
    internal float NormalizeScore(float score, int milestone)
    {
        if (milestone >= Milestones.Count) return 0;
        int previousNeeded = milestone > 0 ? Milestones[milestone - 1].Key : 0;
        return (score - previousNeeded) / (Milestones[milestone].Key - previousNeeded);
    }

    /// <summary>
    /// Saves that the player has seen the current score. Returns false if there was nothing new to see.
    /// </summary>
    internal bool ResetPreviousTotalScore()
    {
        var data = PlayerData;
        if (data.previousTotalScore >= data.totalScore) return false;
        data.previousTotalScore = data.totalScore;
        data.Save();
        return true;
    }

    /// <summary>
    /// Cares for the pet, and pays the next prize if that was enough for it. Both are saved together. Returns the
    /// prize, or null if there was none.
    /// </summary>
    internal List<Reward>? CareFor(Care care)
    {
        using var savingDelay = SaveSystem.DelaySaving(this, "care and what it brings");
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
        var next = Milestones.ElementAtOrDefault(data.milestonesPassed);
        if (next.Value is not { } rewards || data.totalScore < next.Key) return null;
        return Pay(rewards, $"ravudade_tier{data.milestonesPassed + 1}", PopupPlace, () =>
        {
            data.milestonesPassed++;
            data.allRewardsClaimed = data.milestonesPassed >= Milestones.Count;
            data.Save();
        }, AnalyticGroupUsageType.None);
    }
}
