namespace Zimoweave;

/// <summary>
/// The rules of the jigsaw's board: placing pieces, and paying complete segments. The packs, the barter corner and the
/// course of a run have files of their own.
/// </summary>
public sealed partial class JigsawEventController : LiveEvent<Jigsaw, JigsawPlayerData>
{
    private const string BoardPopup = "puzzle_board_popup";

    /// <summary>The rewards that each segment has paid, kept so that they can be shown.</summary>
    internal Dictionary<int, List<Reward>> PaidRewards { get; } = [];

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
    /// <summary>The segments of the picture, each with its pieces.</summary>
    public IReadOnlyList<int[]> segments => EventData?.Segments ?? [];
    public bool IsBoardCompleted => PlayerData.placedPieces.Count >= EventData?.numberOfPieces;
    /// <summary>True if the player has every piece, on the board or still in the tray.</summary>
    public bool AllPiecesCollected =>
        PlayerData.placedPieces.Count + PlayerData.piecesForPlacement.Count >= EventData?.numberOfPieces;

    /// <summary>
    /// Puts pieces into their places and pays the segments that they complete, all in one moment. Returns these
    /// segments. With the last one, the whole picture is paid, too.
    /// </summary>
    public List<int> PlacePieces(params IEnumerable<int> pieces)
    {
        using var savingDelay = SaveSystem.DelaySaving(this, "pieces of the jigsaw");
        foreach (int piece in pieces.ToArray()) PuzzlePiecePlaced(piece);
        PlayerData.Save();
        if (IsBoardCompleted) Player.DailyQuests.CompleteUnplayableLiveOpsQuests();
        return CheckForSegmentReward();
    }

    /// <summary>Moves a piece from the tray to the board, without saving that yet.</summary>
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

    /// <summary>
    /// Pays all complete segments that haven't paid yet, no matter how they were completed, and returns them.
    /// </summary>
    public List<int> CheckForSegmentReward()
    {
        var data = PlayerData;
        List<int> unpaidSegments = [.. Enumerable.Range(0, segments.Count)
            .Where(segment => !data.claimedBoardRewards.Contains(segment) && CountMissing(segment) == 0)];
        if (unpaidSegments.Count == 0) return [];
        foreach (int segment in unpaidSegments)
            PaidRewards[segment] = Pay(EventData!.boardMilestoneRewards[segment],
                $"reward_puzzle_board_segment_{segment}", BoardPopup,
                () => data.claimedBoardRewards.Add(segment));
        // Nothing else records that the whole picture was paid: it is, as soon as all segments are.
        if (data.claimedBoardRewards.Count >= segments.Count)
            Pay(EventData!.GrandReward, "reward_puzzle_board_solved", BoardPopup, () => { }, payer: "", version: 0);
        data.Save();
        return unpaidSegments;
    }

    /// <summary>Returns how many pieces a segment still misses.</summary>
    public int CountMissing(int segment) => segments[segment].Count(piece => !PlayerData.placedPieces.Contains(piece));

    /// <summary>Returns the number of the segment to which a piece belongs.</summary>
    internal int FindSegment(int piece) => segments.ToList().FindIndex(segment => segment.Contains(piece));
}
