namespace Zimoweave;

/// <summary>
/// The settings of the jigsaw. Packs of pieces are among the prizes of other features, and the pieces make up a
/// picture. The picture is divided into segments. Each segment pays a reward when it is complete, and so does the whole
/// picture.
/// </summary>
public sealed class Jigsaw : ZimoEventConfig
{
    private static readonly List<Reward> defaultGrandReward =
    [
        new(Consumable.CosmeticBackground, 0, "ZuzaZovav"), new(Consumable.CosmeticTile, 0, "ZuzaZovav/v1"),
    ];

    /// <summary>The number of the picture: see <see cref="JigsawPicture.Of"/>.</summary>
    public int jigsawBoardId;
    /// <summary>The name of the picture's theme. The game goes by <see cref="jigsawBoardId"/>.</summary>
    public string? theme;
    /// <summary>A square number, because the board is as high as it is wide.</summary>
    public int numberOfPieces;
    /// <summary>
    /// The pieces are divided into numberOfBuckets buckets. Packs hold pieces from activeBuckets of them at a time.
    /// Every bucketsChangeDays days this range moves on by one bucket.
    /// </summary>
    public int numberOfBuckets, activeBuckets, bucketsChangeDays;
    /// <summary>The number of days before the end in which packs may hold any piece.</summary>
    public int allBucketsActiveDaysBeforeEnd;
    /// <summary>
    /// The number of buckets for each golden piece. The golden piece is the first one of the first of these buckets.
    /// </summary>
    public float goldenBucketFrequency;

    /// <summary>The content of each kind of pack.</summary>
    public Dictionary<Consumable, PackConfig> packs = [];
    /// <summary>The rules that help players, and the chance in percent that a pack follows them.</summary>
    public List<BackupRule>? backupRules;
    public int backupRuleProbabilty;
    /// <summary>The number of duplicates (pieces that the player already had) that buy a new piece.</summary>
    public int duplicatesExchangeRate;

    /// <summary>The rewards of each segment.</summary>
    public List<List<Reward>> boardMilestoneRewards = [];
    public List<Reward>? boardGrandReward;
    public List<BarterCornerItemData>? barterCornerItemsData;
    public BarterCornerBundleData? barterCornerOffer;
    /// <summary>The packs that are added to the prizes of other features.</summary>
    public List<PackRewardsPlacement>? packRewardsReplacements;

    internal override IEnumerable<IEnumerable<List<Reward>>> PrizeLists => [boardMilestoneRewards];

    internal List<Reward> GrandReward => boardGrandReward is { Count: > 0 } rewards ? rewards : defaultGrandReward;

    internal int BoardWidth => (int)MathF.Sqrt(numberOfPieces);
    internal int BucketSize => numberOfPieces / numberOfBuckets;

    /// <summary>True if no necessary value is missing, and nothing would be divided by zero.</summary>
    internal override bool CanBePlayed =>
        IsBoardSquare && AreBucketsValid && AreSegmentsValid && duplicatesExchangeRate >= 1 && packs is { Count: > 0 };

    private bool IsBoardSquare => numberOfPieces >= 4 && BoardWidth * BoardWidth == numberOfPieces;

    private bool AreBucketsValid => numberOfBuckets >= 1 && numberOfBuckets <= numberOfPieces
        && activeBuckets >= 1 && bucketsChangeDays >= 1 && goldenBucketFrequency * BucketSize >= 1;

    /// <summary>True if the segments fill two rows, and every segment is at least one piece wide.</summary>
    private bool AreSegmentsValid => boardMilestoneRewards is { Count: > 0 } segmentRewards
        && segmentRewards.Count % 2 == 0 && segmentRewards.Count / 2 <= BoardWidth;

    /// <summary>
    /// The segments, each with the numbers of its pieces. The segments lie in two rows and are counted from the lower
    /// left, as pieces are.
    /// </summary>
    internal IReadOnlyList<int[]> Segments => field ??= [.. SegmentGrid()];

    private IEnumerable<int[]> SegmentGrid()
    {
        int columns = boardMilestoneRewards.Count / 2;
        for (int row = 0; row < 2; row++)
            for (int column = 0; column < columns; column++)
            {
                int left = GetEdge(column, columns), right = GetEdge(column + 1, columns);
                int bottom = GetEdge(row, 2), top = GetEdge(row + 1, 2);
                yield return [.. from y in Between(bottom, top)
                                 from x in Between(left, right) select y * BoardWidth + x];
            }

        // Exactly halfway between two pieces, Round chooses the even one.
        int GetEdge(int index, int count) => (int)MathF.Round((float)BoardWidth / count * index);
        static IEnumerable<int> Between(int from, int to) => Enumerable.Range(from, to - from);
    }
}

/// <summary>
/// The content of a pack: random pieces, and a number of pieces that are certain to be new for the player.
/// </summary>
public sealed class PackConfig
{
    public int randomPieces, newPieces;
    /// <summary>The chance of a golden piece in a pack, in percent.</summary>
    public int goldenPieceChance;

    public int Pieces => randomPieces + newPieces;
}

/// <summary>
/// Helps players who have many pieces but few complete segments. The rule holds for a player with more than
/// placedPieces pieces who has been paid for fewer than milestoneCompleted segments.
/// </summary>
public sealed class BackupRule
{
    public int placedPieces, milestoneCompleted;
}

/// <summary>A pack that the barter corner offers for coins or for a video.</summary>
public sealed class BarterCornerItemData
{
    public Consumable consumable;
    /// <summary>True if the pack is for a video ad, not for coins.</summary>
    public bool watchAdd;
    /// <summary>
    /// The hours after a purchase until the pack can be bought again. After midnight it can be bought in any case.
    /// </summary>
    public int hoursCooldown;
    public int coinPrice, adWatchesPerDay;
}

/// <summary>A bundle of packs that the barter corner sells for real money.</summary>
public sealed class BarterCornerBundleData
{
    public string? productId;
    public List<Reward>? rewards;
    public int discountPercent;
    /// <summary>How often the bundle can be bought in one run; 0 means without a limit.</summary>
    public int maxPurchases;
}
