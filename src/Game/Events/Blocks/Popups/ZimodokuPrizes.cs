namespace Zimoweave;

/// <summary>
/// The row of prizes. The next prize shows how many points are missing, and each later one how many more it takes. If
/// there are many prizes, only the next ones are shown.
/// </summary>
public sealed class ZimodokuPrizes : Node
{
    private const int MaxShown = 5;
    private const float FullWidth = 840, MaxTileSize = 168;

    private readonly IReadOnlyList<RankRewards> prizes, shownPrizes;
    private readonly int firstShown;
    private readonly PrizeTile[] tiles;
    private readonly PrizeTrack track;
    private int score;

    public ZimodokuPrizes(IReadOnlyList<RankRewards> prizes, int collectedCount, int score)
    {
        this.prizes = prizes;
        firstShown = Math.Clamp(collectedCount, 0, Math.Max(0, prizes.Count - MaxShown));
        shownPrizes = [.. prizes.Skip(firstShown).Take(MaxShown)];
        float spacing = FullWidth / Math.Max(4, shownPrizes.Count), tileSize = MathF.Min(MaxTileSize, spacing - 14);
        tiles =
        [
            .. shownPrizes.Select((prize, i) =>
                new PrizeTile(prize.Rewards, tileSize) { Active = firstShown + i >= collectedCount }),
        ];
        track = Add(new PrizeTrack([.. tiles.Select(tile => new PrizeStop("", tile))], spacing, tileSize));
        this.score = score;
        Show(score);
    }

    private void Show(float score)
    {
        float reached = shownPrizes.Count, remaining = MathF.Max(0, score - PointsOf(firstShown - 1));
        foreach (var (i, prize) in shownPrizes.Index())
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
        newScore = Math.Min(newScore, PointsOf(prizes.Count));  // more points than that change nothing in the row
        if (newScore == oldScore) return null;
        score = newScore;
        return Tween(.9f, t => Show(oldScore + (newScore - oldScore) * t), Ease.InOut);
    }

    /// <summary>The total number of points that a prize takes.</summary>
    public int PointsOf(int tier) => prizes.Take(tier + 1).Sum(prize => prize.RequiredRank);

    /// <summary>Removes a prize that the player has got: the row shows only what can still be won.</summary>
    public void HidePrize(int tier)
    {
        if (tiles.ElementAtOrDefault(tier - firstShown) is not { } tile) return;
        tile.Touchable = false;
        tile.FadeOut(.3f);
    }
}
