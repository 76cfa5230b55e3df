namespace Zimoweave;

/// <summary>
/// The row of prizes. The next prize shows how many points are missing, and each later one how many more it takes.
/// </summary>
public sealed class ZimodokuPrizes : Node
{
    private const float FullWidth = 840, MaxTileSize = 168;

    private readonly IReadOnlyList<RankRewards> prizes;
    private readonly PrizeTile[] tiles;
    private readonly PrizeTrack track;
    private int score;

    public ZimodokuPrizes(IReadOnlyList<RankRewards> prizes, int collectedCount, int score)
    {
        this.prizes = prizes;
        float spacing = FullWidth / Math.Max(4, prizes.Count), tileSize = MathF.Min(MaxTileSize, spacing - 14);
        tiles =
            [.. prizes.Select((prize, i) => new PrizeTile(prize.Rewards, tileSize) { Active = i >= collectedCount })];
        track = Add(new PrizeTrack([.. tiles.Select(tile => new PrizeStop("", tile))], spacing, tileSize));
        this.score = score;
        Show(score);
    }

    private void Show(float score)
    {
        float reached = prizes.Count, remaining = score;
        foreach (var (i, prize) in prizes.Index())
        {
            bool isReached = remaining >= prize.RequiredRank, isNext = remaining >= 0 && !isReached;
            if (isNext) reached = i + remaining / prize.RequiredRank;
            int missing = prize.RequiredRank - (isNext ? (int)remaining : 0);
            track.SetCaption(i, isReached ? "" : "+" + Numbers.Format(missing));
            remaining -= prize.RequiredRank;
        }
        track.Reached = reached;
    }

    /// <summary>
    /// Animates the progress up to a new number of points. Returns null if the number hasn't changed.
    /// </summary>
    public Tween? AnimateTo(int newScore)
    {
        int oldScore = score;
        if (newScore == oldScore) return null;
        score = newScore;
        return Tween(.9f, t => Show(oldScore + (newScore - oldScore) * t), Ease.InOut);
    }

    /// <summary>The total number of points that a prize takes.</summary>
    public int PointsOf(int tier) => prizes.Take(tier + 1).Sum(prize => prize.RequiredRank);

    /// <summary>Removes a prize that the player has got: the row shows only what can still be won.</summary>
    public void HidePrize(int tier)
    {
        tiles[tier].Touchable = false;
        tiles[tier].FadeOut(.3f);
    }
}
