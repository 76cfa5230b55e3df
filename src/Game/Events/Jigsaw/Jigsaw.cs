namespace Zimoweave;

/// <summary>
/// The jigsaw: packs of pieces lie among the prizes of other features, and their pieces make a picture. Each part of it
/// pays when it is done, and so does the whole.
/// </summary>
public sealed class Jigsaw : ZimoEventConfig
{
    private static readonly List<Reward> usualGrandReward =
    [
        new(Consumable.CosmeticBackground, 0, "ZuzaZovav"), new(Consumable.CosmeticTile, 0, "ZuzaZovav/v1"),
    ];

    public int jigsawBoardId;
    public string? theme;
    /// <summary>A square number: the board is as high as it is wide.</summary>
    public int numberOfPieces;
    /// <summary>The pieces come in buckets; a window of so many moves on every so many days.</summary>
    public int numberOfBuckets, activeBuckets, bucketsChangeDays;
    /// <summary>In the last days every piece may come.</summary>
    public int allBucketsActiveDaysBeforeEnd;
    /// <summary>The first piece of each so manieth bucket is golden.</summary>
    public float goldenBucketFrequency;

    public Dictionary<Consumable, PackConfig> packs = [];
    public List<BackupRule>? backupRules;
    public int backupRuleProbabilty;
    /// <summary>So many pieces that the player had already buy a new one.</summary>
    public int duplicatesExchangeRate;

    /// <summary>One list for each part of the picture.</summary>
    public List<List<Reward>> boardMilestoneRewards = [];
    public List<Reward>? boardGrandReward;
    public List<BarterCornerItemData>? barterCornerItemsData;
    public BarterCornerBundleData? barterCornerOffer;
    /// <summary>Which packs lie in the prizes of other features.</summary>
    public List<PackRewardsPlacement>? packRewardsReplacements;

    internal override IEnumerable<IEnumerable<List<Reward>>> PrizeLists => [boardMilestoneRewards];

    internal List<Reward> GrandReward => boardGrandReward is { Count: > 0 } own ? own : usualGrandReward;

    internal int BoardWidth => (int)MathF.Sqrt(numberOfPieces);
    internal int BucketSize => numberOfPieces / numberOfBuckets;

    /// <summary>Nothing in it is left out, or divides by nothing.</summary>
    internal override bool CanBePlayed => numberOfPieces >= 4 && BoardWidth * BoardWidth == numberOfPieces
        && numberOfBuckets >= 1 && numberOfBuckets <= numberOfPieces && activeBuckets >= 1 && bucketsChangeDays >= 1
        && goldenBucketFrequency * BucketSize >= 1 && duplicatesExchangeRate >= 1 && packs is { Count: > 0 }
        && boardMilestoneRewards is { Count: > 0 } parts && parts.Count % 2 == 0 && parts.Count / 2 <= BoardWidth;

    /// <summary>
    /// The parts of the picture, each with its pieces: two rows of them, counted from the lower left as pieces are.
    /// </summary>
    internal IReadOnlyList<int[]> Segments => field ??= [.. SegmentGrid()];

    private IEnumerable<int[]> SegmentGrid()
    {
        int columns = boardMilestoneRewards.Count / 2;
        for (int row = 0; row < 2; row++)
            for (int column = 0; column < columns; column++)
            {
                var (left, right) = (Edge(column, columns), Edge(column + 1, columns));
                yield return [.. from y in Between(Edge(row, 2), Edge(row + 1, 2))
                                 from x in Between(left, right) select y * BoardWidth + x];
            }

        // Exactly halfway it goes to the even one.
        int Edge(int band, int bands) => (int)MathF.Round((float)BoardWidth / bands * band);
        static IEnumerable<int> Between(int from, int to) => Enumerable.Range(from, to - from);
    }
}

/// <summary>What one pack holds: pieces by chance, and so many at least that the player doesn't have.</summary>
public sealed class PackConfig
{
    public int randomPieces, newPieces;
    /// <summary>Of a hundred packs so many bring a golden piece.</summary>
    public int goldenPieceChance;

    public int Pieces => randomPieces + newPieces;
}

/// <summary>
/// Helps who has many pieces and few parts done: it holds above so many pieces, until so many parts are paid.
/// </summary>
public sealed class BackupRule
{
    public int placedPieces, milestoneCompleted;
}

/// <summary>A pack that can be had for coins, or for a video.</summary>
public sealed class BarterCornerItemData
{
    public Consumable consumable;
    public bool watchAdd;
    /// <summary>After a purchase it is away for so long, but never beyond midnight.</summary>
    public int hoursCooldown;
    public int coinPrice, adWatchesPerDay;
}

/// <summary>Packs for money.</summary>
public sealed class BarterCornerBundleData
{
    public string? productId;
    public List<Reward>? rewards;
    public int discountPercent;
    /// <summary>In one run; 0: as often as one likes.</summary>
    public int maxPurchases;
}
