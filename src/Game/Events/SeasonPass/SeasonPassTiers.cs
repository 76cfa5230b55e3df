namespace Zimoweave;

/// <summary>What each tier costs, one after the other, and where one stands with so many points.</summary>
public readonly record struct SeasonPassTiers(List<int> Costs)
{
    public int Count => Costs.Count;
    /// <summary>With so many points the tier begins.</summary>
    public int PointsBefore(int tier) => Costs.Take(tier).Sum();

    public int CountCompletedTiers(int points)
    {
        int tier = 0;
        while (tier < Count && (points -= Costs[tier]) >= 0) tier++;
        return tier;
    }

    /// <summary>2.5 is half way through the third.</summary>
    public float GetSectionsPassed(int points)
    {
        int tier = CountCompletedTiers(points);
        return tier == Count ? tier : tier + (points - PointsBefore(tier)) / (float)Costs[tier];
    }
}
