namespace Zimoweave;

/// <summary>
/// The rules of the pet event: the player has a pet for some days. Levels earn care for it, and care lets it grow.
/// </summary>
public sealed partial class RavudadeController : LiveEvent<Ravudade, RavudadePlayerData>
{
    private const string PopupPlace = "ravudade_popup";

    /// <summary>Raised when the pet was fed, played with or washed.</summary>
    public static Signal<Care> OnScoreUpdated => Events<RavudadeController>.Get<Signal<Care>>();

    public RavudadePet currentPet { get; }

    public RavudadeController() : base(EventName.Ravudade, "ravudade", "hatching-chick")
    {
        currentPet = new RavudadePet(this);
        AddQuest(DailyQuestType.RavudadeFeed, Care.Feed);
        AddQuest(DailyQuestType.RavudadePlay, Care.Play);
        AddQuest(DailyQuestType.RavudadeClean, Care.Clean);

        static void AddQuest(DailyQuestType quest, Care care) => QuestKinds.Instance.Add(quest,
            openQuest => openQuest.Listen(OnScoreUpdated, givenCare => openQuest.Count(givenCare == care ? 1 : 0)));
    }

    public override CardColours CardColours { get; } = CardColours.From(new(0xFFFF9270)) with { Tone = Tone.Red };
    public override DateTime RunEndTime => EventData is { } config && config.Version == PlayerData.version
        ? PlayerData.startTime.Later(config.Duration) : base.RunEndTime;

    // ---- the run
    public override void UpdateRun()
    {
        GiveLostGhost();
        base.UpdateRun();
    }

    /// <summary>
    /// Prepares a new pet, which is hungry. Players who haven't seen the tutorial yet get easy tasks on the first day.
    /// </summary>
    protected override void Setup(RavudadePlayerData data)
    {
        data.lastReset = PetCalendar.Now;
        data.startTime = Util.DateUtcNow;
        data.ResetNeeds();
        PickQuests(data);
        if (!Player.IsTutorialCompleted(TutorialType.RavudadeQuest))
        {
            data.currentFeedQuest = new(Care.Feed, new SquareFillQuest(15, QuestIcon.Fill, "ravudade_earn_tiles"));
            data.currentCleanQuest = new(Care.Clean, new CurrencyQuest(1, Consumable.BoosterShovel,
                QuestIcon.BoosterShovel, "ravudade_spend_boosters"));
        }
        new RavudadeQuestShowSave().Save();
    }

    /// <summary>
    /// True if the pet is still growing and its time isn't over, if it has died and the player hasn't got the avatar of
    /// its ghost yet, or if the care that the player has already earned would bring the next prize.
    /// </summary>
    protected override bool CanStillPay(Ravudade config)
    {
        if (PlayerData.IsGrowing && Now < PlayerData.startTime.Later(config.Duration)) return true;
        if (PlayerData.petDead) return !PlayerData.ghostAvatarClaimed;
        int possibleGain = cares.Count(care => PlayerData.IsQuestCompleted(care) && currentPet.Wants(care));
        return possibleGain > 0 && config.milestones.Keys.Skip(PlayerData.milestonesPassed)
            .Any(needed => PlayerData.totalScore + possibleGain >= needed);
    }

    protected override void OnEnabled(Owner subscriptions)
    {
        subscriptions.Listen(GameManager.OnConsumableSpent, (spent, amount) =>
            Count(requirement => requirement.GetPoints(spent, amount)));
        subscriptions.Listen(GameManager.OnAfterEndGame, CountLevel);
        subscriptions.Listen(GameManager.OnLevelQuit, CountLevel);
    }

    public override void RefreshState()
    {
        base.RefreshState();
        if (IsInProgress) CheckDay();
    }
}
