using Care = Zimoweave.RavudadeQuestType;

namespace Zimoweave;

/// <summary>What one can do for the pet. All of it is written down at once; the show only comes after it.</summary>
public sealed class RavudadePet(RavudadeController of)
{
    private RavudadePlayerData Data => of.PlayerData;

    /// <summary>It hasn't had this since midnight.</summary>
    public bool Wants(Care care) => PetCalendar.Nights(Data.LastTime(care), PetCalendar.Now) > 0;
    public bool isHungry => Wants(Care.Feed);
    public bool isBored => Wants(Care.Play);
    public bool isDirty => Wants(Care.Clean);

    /// <summary>A fed one eats, too. It always leaves something.</summary>
    public void Feed()
    {
        Give(Care.Feed, CustomStat.RavudadeFeedCount, "feed");
        Data.poopRemoved = false;
        Data.Save();
    }

    public void PlayWith() => Give(Care.Play, CustomStat.RavudadePlayCount, "play");

    public void Clean()
    {
        Give(Care.Clean, CustomStat.RavudadeCleanCount, "bath");
        RemovePoop();
    }

    public void RemovePoop()
    {
        if (Data.poopRemoved) return;
        Data.poopRemoved = true;
        Note("remove_poop");
    }

    public void Hatch()
    {
        Data.isHatched = true;
        Data.Save();
    }

    public void Die()
    {
        Data.petDead = true;
        Note("die");
    }

    private void Give(Care care, CustomStat stat, string called)
    {
        if (!Data.IsGrowing || !Wants(care)) return;
        Data.LastTime(care) = PetCalendar.Now;
        Data.totalScore++;
        Player.Achievements.AddStat(stat, 1);
        Note(called);
        RavudadeController.OnScoreUpdated.Raise(care);
    }

    private void Note(string interaction)
    {
        Data.Save();
        new RavudadeInteractionEvent(interaction, Data).Send();
    }
}

/// <summary>Something was done for the pet, or has happened to it.</summary>
public sealed class RavudadeInteractionEvent(string interaction, RavudadePlayerData pet) : BaseAnalitycsEvent(
    "ravudade_interact", "1-0-3", 0, ("interaction", interaction), ("pet_name", pet.petName), ("version", pet.version),
    ("total_score", pet.totalScore), PlayerElo);
