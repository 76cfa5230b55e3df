namespace Zimoweave;

/// <summary>What the player can do for the pet. Everything is saved at once, before the animation begins.</summary>
public sealed class RavudadePet(RavudadeController controller)
{
    private RavudadePlayerData Data => controller.PlayerData;

    /// <summary>True if the pet hasn't had this kind of care since midnight.</summary>
    public bool Wants(Care care) => PetCalendar.CountNights(Data.LastCareTime(care), PetCalendar.Now) > 0;
    public bool isHungry => Wants(Care.Feed);
    public bool isBored => Wants(Care.Play);
    public bool isDirty => Wants(Care.Clean);

    /// <summary>
    /// Feeds the pet if it is hungry. Afterwards there is a mess beside the pet, even if it wasn't hungry.
    /// </summary>
    public void Feed()
    {
        GiveCare(Care.Feed, CustomStat.RavudadeFeedCount, "feed");
        Data.poopRemoved = false;
        Data.Save();
    }

    public void PlayWith() => GiveCare(Care.Play, CustomStat.RavudadePlayCount, "play");

    public void Clean()
    {
        GiveCare(Care.Clean, CustomStat.RavudadeCleanCount, "bath");
        RemovePoop();
    }

    public void RemovePoop()
    {
        if (Data.poopRemoved) return;
        Data.poopRemoved = true;
        SaveAndReport("remove_poop");
    }

    public void Hatch()
    {
        Data.isHatched = true;
        Data.Save();
    }

    public void Die()
    {
        Data.petDead = true;
        SaveAndReport("die");
    }

    private void GiveCare(Care care, CustomStat stat, string interaction)
    {
        if (!Data.IsGrowing || !Wants(care)) return;
        Data.LastCareTime(care) = PetCalendar.Now;
        Data.totalScore++;
        Player.Achievements.AddStat(stat, 1);
        SaveAndReport(interaction);
        RavudadeController.OnScoreUpdated.Raise(care);
    }

    private void SaveAndReport(string interaction)
    {
        Data.Save();
        new RavudadeInteractionEvent(interaction, Data).Send();
    }
}

/// <summary>The analytics event for everything that is done for the pet or happens to it.</summary>
public sealed class RavudadeInteractionEvent(string interaction, RavudadePlayerData pet) : BaseAnalitycsEvent(
    "ravudade_interact", "1-0-3", 0, ("interaction", interaction), ("pet_name", pet.petName), ("version", pet.version),
    ("total_score", pet.totalScore), PlayerElo);
