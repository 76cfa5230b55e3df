namespace Zimoweave;

// The pet's last heart, its ghost, and how the player can bring it back.
public sealed partial class RavudadePopup
{
    private const float OfferDelay = 1.5f;
    /// <summary>True if the map has sent the player here to save the pet.</summary>
    private bool lastChanceAutoShow;
    /// <summary>True if the offer was already made during this visit.</summary>
    private bool lastChanceTriggered;

    /// <summary>
    /// Returns what to show if the pet has died, or if it is about to die and the player came to save it. Otherwise
    /// null.
    /// </summary>
    private Steps? GetDueOffer()
    {
        if (lastChanceTriggered) return null;
        if (Data.petDead) return HandlePetDeath();
        return lastChanceAutoShow && Data is { IsGrowing: true, petLives: 1 } ? ShowLastChanceSoon() : null;
    }

    /// <summary>Gives the player the avatar of the pet's ghost, and offers to bring the pet back to life.</summary>
    private Steps HandlePetDeath()
    {
        if (Event.ClaimGhost() && Event.Ghost is { } ghost)
        {
            yield return Start(ShowOver(PopupType.Reward, new RewardParam([ghost])));
            OfferSecondChance();
        }
        else yield return Start(ShowLastChanceSoon());
    }

    /// <summary>Offers to buy the hearts back, but only once in a visit.</summary>
    private void OfferSecondChance()
    {
        if (lastChanceTriggered) return;
        lastChanceTriggered = true;
        if (Event.IsInProgress) OpenOver(PopupType.RavudadeLastChance);
    }

    private Steps ShowLastChanceSoon()
    {
        if (Event.IsInProgress)
        {
            using var block = BlockInput("showingLastChanceSoon", this);
            yield return Wait.RealSeconds(OfferDelay);
        }
        OfferSecondChance();
    }

    /// <summary>Lets the ghost tremble until it is a pet again. Then it gets light in the room.</summary>
    private Steps Revive()
    {
        yield return Start(room.Grow(Data.Age));
        var oldRoom = room;
        room = roomHolder.Add(LoadPet(), at: 0);
        Refresh();
        room.Pet.Mood = PetAct.Glad;  // like the pet in the old room, so that only the light changes
        yield return oldRoom.FadeOut(.9f);
        oldRoom.Remove();
        SetupStatusIndicators();
    }
}
