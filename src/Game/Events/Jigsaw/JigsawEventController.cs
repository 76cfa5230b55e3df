namespace Zimoweave;

/// <summary>
/// The rules of the jigsaw's board: placing pieces, and paying complete parts. The packs, the barter corner and the
/// course of a run have files of their own.
/// </summary>
public sealed partial class JigsawEventController : LiveEvent<Jigsaw, JigsawPlayerData>
{
    private const string BoardPopup = "puzzle_board_popup";

    /// <summary>Raised when a piece was put into its place.</summary>
    public static Signal OnPiecePlaced => Events<JigsawEventController>.Get<Signal>();

    public JigsawEventController() : base(EventName.Jigsaw, "jigsaw", "puzzle-piece", popup: "jigsaw_puzzle")
    {
        QuestKinds.Instance.Add(DailyQuestType.JigsawPlacePiece,
            quest => quest.Listen(OnPiecePlaced, () => quest.Count(1)));
        AddQuest(DailyQuestType.JigsawOpenPackCommon, Consumable.jigsaw_pack_common);
        AddQuest(DailyQuestType.JigsawOpenPackRare, Consumable.jigsaw_pack_rare);
        AddQuest(DailyQuestType.JigsawOpenPackEpic, Consumable.jigsaw_pack_epic);

        static void AddQuest(DailyQuestType quest, Consumable kind) => QuestKinds.Instance.Add(quest,
            openQuest => openQuest.Listen(OnPackOpened, openedKind => openQuest.Count(openedKind == kind ? 1 : 0)));
    }

    public override CardColours CardColours => CardColours.Bay;

    // ---- the board
    public int BoardWidth => EventData?.BoardWidth ?? 0;
    public IReadOnlyList<int[]> segments => EventData?.Segments ?? [];
    public bool IsBoardCompleted => PlayerData.placedPieces.Count >= EventData?.numberOfPieces;
    public bool AllPiecesCollected =>
        PlayerData.placedPieces.Count + PlayerData.piecesForPlacement.Count >= EventData?.numberOfPieces;

    /// <summary>
    /// Puts pieces into their places and pays the parts that they complete, all in one moment. Returns these parts.
    /// With the last part, the whole picture is paid, too.
    /// </summary>
    public List<int> PlacePieces(params IEnumerable<int> pieces)
    {
        using var together = SaveSystem.DelaySaving(this, "pieces of the jigsaw");
        foreach (int piece in pieces.ToArray()) PuzzlePiecePlaced(piece);
        PlayerData.Save();
        if (IsBoardCompleted) Player.DailyQuests.CompleteUnplayableLiveOpsQuests();
        return CheckForSegmentReward();
    }

    private void PuzzlePiecePlaced(int piece)
    {
        PlayerData.piecesForPlacement.Remove(piece);
        if (PlayerData.placedPieces.Contains(piece))
        {
            Log.Error("Puzzle Piece Placed already - duplicate piece");
            return;
        }
        PlayerData.placedPieces.Add(piece);
        OnPiecePlaced.Raise();
    }

    /// <summary>The rewards that each part of the picture has paid, kept so that they can be shown.</summary>
    internal Dictionary<int, List<Reward>> PaidRewards { get; } = [];

    /// <summary>
    /// Pays all complete parts that haven't paid yet, no matter how they were completed, and returns them.
    /// </summary>
    public List<int> CheckForSegmentReward()
    {
        var data = PlayerData;
        int[] done = [.. from key in Enumerable.Range(0, segments.Count)
                         where !data.claimedBoardRewards.Contains(key) && CountMissing(key) == 0 select key];
        if (done.Length == 0) return [];
        foreach (int key in done)
            PaidRewards[key] = Pay(EventData!.boardMilestoneRewards[key], $"reward_puzzle_board_segment_{key}", BoardPopup,
                data.version, () => data.claimedBoardRewards.Add(key));
        if (data.claimedBoardRewards.Count >= segments.Count)
            Pay(EventData!.GrandReward, "reward_puzzle_board_solved", BoardPopup, version: 0, () => { }, payer: "");
        data.Save();
        return [.. done];
    }

    /// <summary>Returns how many pieces a part still misses.</summary>
    public int CountMissing(int segment) => segments[segment].Count(piece => !PlayerData.placedPieces.Contains(piece));
}
