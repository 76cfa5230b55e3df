namespace Zimoweave;

/// <summary>Calculates which tier a number of points reaches, by the price of each tier.</summary>
public readonly record struct SeasonPassTiers(List<int> Costs)
{
    public int Count => Costs.Count;
    /// <summary>Returns the number of points with which a tier begins.</summary>
    public int PointsBefore(int tier) => Costs.Take(tier).Sum();

    public int CountCompletedTiers(int points)
    {
        int tier = 0;
        while (tier < Count && points >= Costs[tier])
        {
            points -= Costs[tier];
            tier++;
        }
        return tier;
    }

    /// <summary>Returns how many tiers are reached; 2.5 means halfway through the third.</summary>
    public float GetSectionsPassed(int points)
    {
        int tier = CountCompletedTiers(points);
        return tier == Count ? tier : tier + (points - PointsBefore(tier)) / (float)Costs[tier];
    }
}
