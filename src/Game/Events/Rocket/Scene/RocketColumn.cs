namespace Zimoweave;

/// <summary>The heights of a flight: one pole for each safe, all equally tall.</summary>
public readonly struct RocketColumn(ZoruzaDodu config)
{
    /// <summary>Over the ground, where every flight begins.</summary>
    public const float Floor = 250;
    public const float Pole = 720;

    public int Poles => config.MilestoneCount;
    /// <summary>Of the last safe.</summary>
    public float Top => FootOf(Poles);

    public static float FootOf(int pole) => Floor + pole * Pole;
    public int WinsBefore(int pole) => pole > 0 ? config.rewardsMilestones[pole - 1] : 0;
    /// <summary>The levels that lead to its safe.</summary>
    public int LevelsOf(int pole) => config.rewardsMilestones[pole] - WinsBefore(pole);

    /// <summary>After so many wins.</summary>
    public float HeightOf(int wins)
    {
        if (wins >= config.rewardsMilestones[Poles - 1]) return Top;
        int pole = config.rewardsMilestones.FindIndex(step => step > wins);
        return FootOf(pole) + Pole * (wins - WinsBefore(pole)) / LevelsOf(pole);
    }
}
