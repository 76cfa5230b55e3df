using Care = Zimoweave.RavudadeQuestType;

namespace Zimoweave;

/// <summary>Gives the player a pet for a week: levels earn its care, and care lets it grow.</summary>
public sealed partial class RavudadeController : LiveEvent<Ravudade, RavudadePlayerData>
{
    private const string Place = "ravudade_popup";

    /// <summary>It was fed, played with or washed.</summary>
    public static Signal<Care> OnScoreUpdated => Events<RavudadeController>.Get<Signal<Care>>();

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
    public override DateTime RunEnds => EventData is { } config && config.Version == PlayerData.version
        ? PlayerData.startTime.Later(config.Duration) : base.RunEnds;

    // ---- the run
    public override void Check()
    {
        GiveLostGhost();
        base.Check();
    }

    /// <summary>It comes hungry. Before its lesson its first day is an easy one.</summary>
    protected override void Setup(RavudadePlayerData data)
    {
        (data.lastReset, data.startTime) = (PetCalendar.Now, Util.DateUtcNow);
        data.ComeHungry();
        DrawQuests(data);
        if (!Player.IsTutorialCompleted(TutorialType.RavudadeQuest))
        {
            data.currentFeedQuest = new(Care.Feed, new SquareFillQuest(15, QuestIcon.Fill, "ravudade_earn_tiles"));
            data.currentCleanQuest = new(Care.Clean, new CurrencyQuest(1, Consumable.BoosterShovel,
                QuestIcon.BoosterShovel, "ravudade_spend_boosters"));
        }
        new RavudadeQuestShowSave().Save();
    }

    /// <summary>
    /// Its week isn't up, it left a ghost that nobody has found yet, or waits for care that brings its next prize.
    /// </summary>
    protected override bool Owes(Ravudade run)
    {
        if (PlayerData.IsGrowing && Now < PlayerData.startTime.Later(run.Duration)) return true;
        if (PlayerData.petDead) return !PlayerData.ghostAvatarClaimed;
        int care = cares.Count(care => PlayerData.IsQuestCompleted(care) && currentPet.Wants(care));
        return care > 0 && run.milestones.Keys.Skip(PlayerData.milestonesPassed)
            .Any(needed => PlayerData.totalScore + care >= needed);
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
}
