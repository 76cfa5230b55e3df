namespace Zimoweave;

/// <summary>
/// Calculates the heights in a climb. Each milestone stands on a pole, and all poles are equally tall.
/// </summary>
public sealed class ClimbColumn(IReadOnlyList<int> milestones, float poleHeight)
{
    /// <summary>The height above the ground at which every climb begins.</summary>
    public const float StartHeight = 278.7402f;
    /// <summary>How much of the ground can be seen below height 0.</summary>
    public const float GroundDepth = 700;

    public int Poles => milestones.Count;
    /// <summary>The height of the last milestone.</summary>
    public float Top => FootHeightOf(Poles);

    public float FootHeightOf(int index) => StartHeight + index * poleHeight;
    /// <summary>
    /// The height of the milestone on this pole. Beyond the last pole it is the height of the last milestone.
    /// </summary>
    public float MilestoneHeightOf(int index) => FootHeightOf(Math.Min(index + 1, Poles));

    public int WinsBefore(int index) => index > 0 ? milestones[index - 1] : 0;
    /// <summary>The number of wins that lead from the milestone below to the one on this pole.</summary>
    public int LevelsOf(int index) => milestones[index] - WinsBefore(index);

    /// <summary>The index of the pole that the player has reached after so many wins.</summary>
    public int PoleOf(int wins) => milestones.Count(milestone => milestone <= wins);

    /// <summary>The height that the player has reached after so many wins.</summary>
    public float HeightOf(int wins)
    {
        if (wins >= milestones[^1]) return Top;
        int index = PoleOf(wins);
        return FootHeightOf(index) + poleHeight * (wins - WinsBefore(index)) / LevelsOf(index);
    }

    /// <summary>How much of a pole lies below this altitude, from 0 to 1.</summary>
    public float PoleProgress(int index, float altitude) =>
        Math.Clamp((altitude - FootHeightOf(index)) / poleHeight, 0, 1);
}
