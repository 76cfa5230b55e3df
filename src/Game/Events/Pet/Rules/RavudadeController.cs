using Newtonsoft.Json;
using Care = Zimoweave.RavudadeQuestType;

namespace Zimoweave;

/// <summary>Gives the player a pet for a week: levels earn its care, and care lets it grow.</summary>
public sealed partial class RavudadeController : LiveEvent<Ravudade, RavudadePlayerData>
{
    private const string Place = "ravudade_popup";

    /// <summary>It was fed, played with or washed.</summary>
    public static Signal<Care> OnScoreUpdated =>
        Events<RavudadeController>.Get<Signal<Care>>();

    public RavudadePet currentPet { get; }

    public RavudadeController() : base(EventName.Ravudade, "ravudade", "hatching-chick")
    {
        currentPet = new RavudadePet(this);
        foreach (var (quest, care) in ((DailyQuestType, Care)[])[(DailyQuestType.RavudadeFeed, Care.Feed),
            (DailyQuestType.RavudadePlay, Care.Play), (DailyQuestType.RavudadeClean, Care.Clean)])
            QuestKinds.Instance.Add(quest,
                open => open.Listen(OnScoreUpdated, done => open.Count(done == care ? 1 : 0)));
    }

    public override Livery Livery { get; } = Livery.Of(new(0xFFFF9270)) with { Tone = Tone.Red };
    public override DateTime RunEnds => PlayerData.startTime.AddHours(EventData?.Duration ?? 0);

    protected override Ravudade? ReadConfig(string text) =>
        JsonConvert.DeserializeObject<Ravudade>(text) is { CanBePlayed: true } config ? config : null;

    // ---- the run
    /// <summary>It comes hungry. Before its lesson its first day is an easy one.</summary>
    protected override void Setup(RavudadePlayerData data)
    {
        var now = data.lastReset = PetCalendar.Now;
        data.startTime = Util.DateUtcNow;
        data.lastFed = data.lastPlayedWith = data.lastCleaned = now.AddDays(-1);
        DrawQuests(data);
        if (!Player.IsTutorialCompleted(TutorialType.RavudadeQuest))
        {
            data.currentFeedQuest = new(Care.Feed, new SquareFillQuest(15, QuestIcon.Fill, "ravudade_earn_tiles"));
            data.currentCleanQuest = new(Care.Clean, new CurrencyQuest(1, Consumable.BoosterShovel,
                QuestIcon.BoosterShovel, "ravudade_spend_boosters"));
        }
        new RavudadeQuestShowSave().Save();
    }

    protected override void OnEnabled(Owner run)
    {
        run.Listen(GameManager.OnConsumableSpent, (what, amount) => Count(task => task.PointsFor(what, amount)));
        run.Listen(GameManager.OnAfterEndGame, CountLevel);
        run.Listen(GameManager.OnLevelQuit, CountLevel);
    }

    public override void RefreshState()
    {
        base.RefreshState();
        if (IsInProgress) CheckDay();
    }

    // ---- the player is with the pet
    public RavudadePetType PetType => EventData?.petType ?? default;

    /// <summary>From now on levels count. After the end it was the last visit.</summary>
    internal void Visit()
    {
        PlayerData.eventUnlocked = true;
        PlayerData.Save();
        NothingIsNew();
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
    internal bool TakeNews()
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
        Pay(rewards, $"ravudade_tier{data.milestonesPassed + 1}", Place, data.version, () =>
        {
            data.milestonesPassed++;
            data.allRewardsClaimed = data.milestonesPassed >= Milestones.Count;
            data.Save();
        });
        return rewards;
    }
}
