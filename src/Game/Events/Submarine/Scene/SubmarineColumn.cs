namespace Zimoweave;

/// <summary>The heights of a climb: one tower for each milestone, all equally tall.</summary>
public readonly struct SubmarineColumn(DavurezizEzir config)
{
    /// <summary>Over the ground, where every climb begins.</summary>
    public const float Floor = 278.7402f;
    public const float Tower = 900;

    public int Towers => config.rewardsMilestones.Count;
    /// <summary>Of the last wheel.</summary>
    public float Top => FootOf(Towers);

    public static float FootOf(int tower) => Floor + tower * Tower;
    /// <summary>The wins before the first level of a tower, and the levels that it has.</summary>
    public int WinsBefore(int tower) => tower > 0 ? config.rewardsMilestones[tower - 1] : 0;
    public int LevelsOf(int tower) => config.rewardsMilestones[tower] - WinsBefore(tower);

    /// <summary>After so many wins.</summary>
    public float HeightOf(int wins)
    {
        if (wins >= config.rewardsMilestones[^1]) return Top;
        int tower = config.GetMilestoneForScore(wins);
        return FootOf(tower) + Tower * (wins - WinsBefore(tower)) / LevelsOf(tower);
    }
}
