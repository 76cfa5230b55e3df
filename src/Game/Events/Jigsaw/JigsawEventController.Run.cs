namespace Zimoweave;

/// <summary>How a run of the jigsaw begins, shows itself on the map, and ends.</summary>
public sealed partial class JigsawEventController : IPrizeAdjuster
{
    /// <summary>If the player has more packs than this, the jigsaw opens by itself on the map.</summary>
    private const int AutoOpenPackLimit = 10;

    protected override (string Type, int Amount, int Tier) Sink =>
        ("pieces", PlayerData.placedPieces.Count, PlayerData.claimedBoardRewards.Count);

    /// <summary>
    /// True if the tray still has pieces after the end of a run. Packs don't count, because they are kept for the next
    /// run.
    /// </summary>
    protected override bool CanStillPay(Jigsaw config) => IsPast(config) && PlayerData.piecesForPlacement.Count > 0;

    protected override void Setup(JigsawPlayerData data)
    {
        if (!PlayerData.ended) EndEvent();  // the player never came back to finish the last run
        data.seedForRandomization = Random.Next(1000);
        data.EndTime = RunEndTime;
    }

    protected override void OnEnabled(Owner subscriptions)
    {
        if (PlayerData.EndTime == RunEndTime) return;
        DebugLogger.Log(LoggingTopic.Backend, $"Jigsaw end date updated: {PlayerData.EndTime} -> {RunEndTime}");
        PlayerData.EndTime = RunEndTime;
        PlayerData.Save();
    }

    // ---- on the map
    public override bool IsLongRunning => true;
    public override bool HasQuests => !IsBoardCompleted;
    /// <summary>
    /// The number on the button. When the picture is complete, a joker that is left doesn't count, because it can't be
    /// used before the next run.
    /// </summary>
    public override int? BadgeNumber
    {
        get
        {
            if (UnopenedPacks > 0) return UnopenedPacks;
            if (IsBoardCompleted) return 0;
            return PlayerData.piecesForPlacement.Count + (HasJoker ? 1 : 0);
        }
    }

    public override string BadgeText
    {
        get
        {
            if (base.BadgeText is { Length: > 0 } number) return number;
            return isEventActive && IsBarterUnvisited ? "!" : "";
        }
    }

    public override float? Progress => EventData == null ? null
        : (float)PlayerData.placedPieces.Count / EventData.numberOfPieces;
    public override IEnumerable<Reward> PossibleRewards => EventData?.GrandReward ?? [];

    protected override string IntroPopupName => "jigsaw_start";

    protected override void ShowPopups()
    {
        if (State == EventState.Ending && !HasPacksOrPieces) EndEvent();
        else if (PlayerData.justActivated || State == EventState.Ending) base.ShowPopups();
        else if (IsBoardCompleted) return;
        else if (HasManyPacks) Show(PopupName, () => IsPopupDue && HasManyPacks);
        else base.ShowPopups();
    }

    /// <summary>
    /// The jigsaw doesn't open by itself if the picture was finished after the popup had been queued.
    /// </summary>
    protected override bool IsPopupDue => base.IsPopupDue && !IsBoardCompleted;

    private static bool HasManyPacks => PackKinds.Sum(kind => Wallet.Get(kind)) > AutoOpenPackLimit;

    /// <summary>Returns true at the first call in a run: then the rules are to be shown.</summary>
    public bool TryMarkInfoSeen()
    {
        if (PlayerData.InfoPopupSeen) return false;
        PlayerData.InfoPopupSeen = true;
        PlayerData.Save();
        return true;
    }

    // ---- the end
    /// <summary>
    /// True if the player has packs or pieces that can still be used. Jokers alone are kept for the next run.
    /// </summary>
    private bool HasPacksOrPieces => UnopenedPacks > 0 || PlayerData.piecesForPlacement.Count > 0;

    /// <summary>
    /// Places everything that is in the tray, jokers included. Returns the pieces, the places of the jokers, and the
    /// segments that have paid.
    /// </summary>
    public (List<int> Pieces, List<int> Jokers, List<int> PaidSegments) PlaceEverything()
    {
        using var savingDelay = SaveSystem.DelaySaving(this, "the tray of the jigsaw");
        List<int> pieces = [.. PlayerData.piecesForPlacement];
        var jokers = PlaceAllJokersRandom();
        var paidSegments = PlacePieces([.. pieces, .. jokers]);
        return (pieces, jokers, paidSegments);
    }

    // ---- packs in the prizes of other features
    /// <summary>Adds packs to a prize as long as the player misses pieces.</summary>
    public List<Reward> AdjustPrize(string rewardId, List<Reward> rewards)
    {
        if (!IsInProgress || AllPiecesCollected) return rewards;
        List<Reward> adjusted = [.. rewards];
        PackRewards.GetJigsawBonus(rewardId, adjusted, EventData!.packRewardsReplacements, isRunning: true);
        return adjusted;
    }
}
