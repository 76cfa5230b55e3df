namespace Zimoweave;

/// <summary>
/// The rules of the dice game: won levels give dice, and a lost level takes away all dice and the points that aren't
/// banked. VedarudoController.Throw.cs has the throws.
/// </summary>
public sealed partial class VedarudoController
    : LeaderboardEvent<Vedarudo, VedarudoPlayerData, VedarudoLeaderboardSave>
{
    private const int StartingDice = 3, LevelsBetweenPopups = 3;
    public const string PointsIcon = "gem-stone";
    private static readonly List<GameMode> countedModes = [GameMode.Regular, GameMode.ChampionsLottery];

    /// <summary>
    /// The number of levels won since the start of the game, or since the popup last opened by itself because of them.
    /// </summary>
    private int passedLevelsInSession;

    /// <summary>The run that a lost level has ended, until the board has shown that.</summary>
    public LostRun? Lost { get; set; }

    public override CardColours CardColours => CardColours.Night;

    public VedarudoController() : base(EventName.Vedarudo, "vedarudo", "game-die")
    {
        LevelBonuses.Instance.Add(BonusFeatures.VedarudoDice, () =>
        {
            bool hasWonDice = CanCollectInLevel && Game.levelStats.passed && Counts(Game.levelStats);
            return hasWonDice ? new(Icon, GetNumberOfDices) : null;
        });
        LevelProspects.Instance.Add(BonusFeatures.VedarudoDice, () =>
        {
            if (!CanCollectInLevel || Game.LevelModel is not { } level) return null;
            return new(Icon, level.IsNoMistake ? EventData!.NoMistakeBonusDice : level.lives);
        });
        Stakes.Instance.Add(StakeKind.Dice, () => AtStake(Icon, PlayerData.DiceRolls));
        Stakes.Instance.Add(StakeKind.DicePoints, () => AtStake(PointsIcon, PlayerData.CurrentScore));
        QuestKinds.Instance.Add(DailyQuestType.JewelThrowDice,
            quest => quest.Listen(onDiceRoll, () => quest.Count(1)));
    }

    /// <summary>Returns what the player would lose with this level, or null if the level doesn't count.</summary>
    private Stake? AtStake(string icon, int amount) =>
        CanActivateInLevel && Counts(Game.levelStats) ? Stake.Of(icon, amount) : null;

    private static bool Counts(LevelStats stats) => stats.IsMode(countedModes);

    // ---- on the map
    /// <summary>The dice that can still be thrown. After the end of the event, the rest are worth nothing.</summary>
    public override int? BadgeNumber => CanActivateInLevel ? PlayerData.DiceRolls : null;
    public override bool BadgeBlinks => true;
    /// <summary>
    /// True throughout the event: its button is shown after every won level, because dice may be waiting.
    /// </summary>
    public override bool ShowsInLevelResult => isEventActive;

    protected override void ShowPopups()
    {
        base.ShowPopups();
        if (!IsInProgress || !GameManager.IsOnMap) return;
        if (passedLevelsInSession >= LevelsBetweenPopups)
        {
            passedLevelsInSession = 0;
            Show(PopupName);
        }
        CheckVedarudoNotification();
    }

    /// <summary>
    /// Asks the server for the new ranking, and tells the player on the map if somebody has overtaken them.
    /// </summary>
    private void CheckVedarudoNotification()
    {
        int before = Leaderboard.HasPlace ? Leaderboard.GetPlayerRank() : int.MaxValue;
        WebServiceController.Instance.Request(Leaderboard.UpdateLeaderboard(), () =>
        {
            if (IsInProgress && before < Leaderboard.GetPlayerRank())
                Game.AddMapInteraction(new InteractionVedarudoIconBubble());
        });
    }

    // ---- ranks
    public override int Score => PlayerData.SubmittedScore;
    public override int MaxPlayers => EventData?.MaxPlayersInLeaderboard ?? 0;
    protected override List<RankRewards>? Prizes => EventData?.RankRewards;
    protected override string RewardId(RankRewards prize) => $"vedarudo_{Prizes!.IndexOf(prize)}";
    protected override string ReasonOf(int rank) => "reward_vedarudo";
    protected override string PayerName => $"{Name}";
    protected override bool ReportsResultFirst => false;
    protected override (string Type, int Amount, int Tier) Sink => ("coin", 0, 0);

    // ---- the run
    protected override void Setup(VedarudoPlayerData data)
    {
        base.Setup(data);
        data.DiceRolls = StartingDice;
        Lost = null;
    }

    protected override void OnEnabled(Owner subscriptions) =>
        subscriptions.Listen(GameManager.OnLevelOver, ProcessLevelCompletion);

    private void ProcessLevelCompletion(LevelStats stats)
    {
        if (stats.passed) passedLevelsInSession++;
        if (!CanActivateInLevel || !Counts(stats)) return;
        if (!stats.passed) ResetRunProgress();
        else if (LeaderboardOfflinePolicy.LeaderboardActionsAllowed) IncreaseDiceRolls(GetNumberOfDices);
    }

    /// <summary>The number of dice that the present level gives when it is won.</summary>
    public int GetNumberOfDices =>
        Game.levelStats.noMistakeLevel ? EventData?.NoMistakeBonusDice ?? 0 : Game.livesCount;

    private void IncreaseDiceRolls(int dice)
    {
        PlayerData.DiceRolls += dice;
        PlayerData.Save();
    }

    /// <summary>Gives the dice for an advert that was watched.</summary>
    public void AddAdWatchDiceRolls() => IncreaseDiceRolls(EventData?.AdWatchDiceRolls ?? 0);

    /// <summary>
    /// Ends the run after a lost level: the player loses all dice, and the points that aren't banked.
    /// </summary>
    private void ResetRunProgress()
    {
        var data = PlayerData;
        if (data.CurrentScore != 0)
        {
            Lost = new(data.CurrentTileIndex, data.LapCount, data.CurrentScore);
            Show(PopupName);
        }
        data.ResetRun();
        data.DiceRolls = 0;
        data.Save();
    }

    /// <summary>Takes the dice that are left, because they are worth nothing after the event.</summary>
    public override void EndEvent()
    {
        if (!PlayerData.ended) PlayerData.DiceRolls = 0;
        base.EndEvent();
    }
}

/// <summary>A run that a lost level has ended: where the token stood, and the points that weren't banked.</summary>
public sealed record LostRun(int Tile, int Lap, int Points);

public sealed partial class EventsManager
{
    public static VedarudoController VedarudoController => Get<VedarudoController>();
}
