namespace Zimoweave;

/// <summary>How a run of the jigsaw begins, shows itself on the map, and ends.</summary>
public sealed partial class JigsawEventController
{
    /// <summary>With more packs than this the map brings the board by itself.</summary>
    private const int MostPacksLeftAlone = 10;

    protected override (string Type, int Amount, int Tier) Sink =>
        ("pieces", PlayerData.placedPieces.Count, PlayerData.claimedBoardRewards.Count);

    /// <summary>Packs wait for the next run, pieces are of this one.</summary>
    protected override bool Owes(Jigsaw run) => IsPast(run) && PlayerData.piecesForPlacement.Count > 0;

    protected override void Setup(JigsawPlayerData data)
    {
        if (!PlayerData.ended) EndEvent();                              // nobody came back to the last run
        (data.seedForRandomization, data.EndTime) = (Random.Next(1000), RunEnds);
    }

    protected override void OnEnabled(Owner run)
    {
        if (PlayerData.EndTime == RunEnds) return;
        DebugLogger.Log(LoggingTopic.Backend, $"Jigsaw end date updated: {PlayerData.EndTime} -> {RunEnds}");
        PlayerData.EndTime = RunEnds;
        PlayerData.Save();
    }

    // ---- on the map
    public override bool IsLong => true;
    public override bool HasQuests => !IsBoardCompleted;
    /// <summary>A joker that is left when the picture is done waits for the next run: there is nothing to do.</summary>
    public override int? Number => UnopenedPacks > 0 ? UnopenedPacks
        : IsBoardCompleted ? 0 : PlayerData.piecesForPlacement.Count + (HasJoker ? 1 : 0);
    public override string BadgeText => base.BadgeText is { Length: > 0 } number ? number
        : isEventActive && IsBarterNew ? "!" : "";
    public override float? Progress => EventData == null ? null
        : (float)PlayerData.placedPieces.Count / EventData.numberOfPieces;
    public override IEnumerable<Reward> ToBeWon => EventData?.GrandReward ?? [];

    protected override string FirstPopup => "jigsaw_start";

    protected override void ShowPopups()
    {
        if (State == EventState.Ending && !HasSomethingLeft) EndEvent();
        else if (PlayerData.justActivated || State == EventState.Ending) base.ShowPopups();
        else if (IsBoardCompleted) return;
        else if (HasManyPacks) Show(Popup, () => IsPopupDue && HasManyPacks);
        else base.ShowPopups();
    }

    /// <summary>The picture may have been finished since it was to be shown.</summary>
    protected override bool IsPopupDue => base.IsPopupDue && !IsBoardCompleted;

    private static bool HasManyPacks => PackKinds.Sum(kind => Wallet.Get(kind)) > MostPacksLeftAlone;

    /// <summary>True once: how it goes is still to be told.</summary>
    public bool SeeInfo()
    {
        if (PlayerData.InfoPopupSeen) return false;
        PlayerData.InfoPopupSeen = true;
        PlayerData.Save();
        return true;
    }

    // ---- the end
    /// <summary>Packs and pieces can still be used. Jokers alone wait for the next run.</summary>
    public bool HasSomethingLeft => UnopenedPacks > 0 || PlayerData.piecesForPlacement.Count > 0;

    /// <summary>Everything that waits goes to its place, jokers, too. Tells where, and which parts have paid.</summary>
    public (List<int> Pieces, List<int> Jokers, List<int> Paid) PlaceEverything()
    {
        using var together = SaveSystem.Hold(this, "the tray of the jigsaw");
        List<int> pieces = [.. PlayerData.piecesForPlacement], jokers = PlaceAllJokersRandom();
        return (pieces, jokers, PlacePieces([.. pieces, .. jokers]));
    }

    // ---- packs in the prizes of others
    /// <summary>While pieces are missing.</summary>
    public override List<Reward> InPrize(string rewardId, List<Reward> rewards)
    {
        if (!IsInProgress || AllPiecesCollected) return rewards;
        List<Reward> own = [.. rewards];
        PackRewards.GetJigsawBonus(rewardId, own, EventData!.packRewardsReplacements, runs: true);
        return own;
    }
}
