namespace Zimoweave;

/// <summary>The heights of a climb: one pole for each milestone, all equally tall.</summary>
public sealed class ClimbColumn(IReadOnlyList<int> milestones, float pole)
{
    /// <summary>Over the ground, where every climb begins.</summary>
    public const float Floor = 278.7402f;
    /// <summary>So much of the ground is to be seen.</summary>
    public const float Deep = 700;

    public int Poles => milestones.Count;
    /// <summary>Of the last milestone.</summary>
    public float Top => FootOf(Poles);

    public float FootOf(int index) => Floor + index * pole;
    /// <summary>Of the milestone on it; there is none beyond the last.</summary>
    public float MilestoneOf(int index) => FootOf(Math.Min(index + 1, Poles));

    public int WinsBefore(int index) => index > 0 ? milestones[index - 1] : 0;
    /// <summary>So many lead from the milestone below to its own.</summary>
    public int LevelsOf(int index) => milestones[index] - WinsBefore(index);

    /// <summary>The number of the pole on which one is after so many wins.</summary>
    public int PoleOf(int wins) => milestones.Count(milestone => milestone <= wins);

    /// <summary>After so many wins.</summary>
    public float HeightOf(int wins)
    {
        if (wins >= milestones[^1]) return Top;
        int index = PoleOf(wins);
        return FootOf(index) + pole * (wins - WinsBefore(index)) / LevelsOf(index);
    }

    /// <summary>Such a part of a pole lies below.</summary>
    public float PartOf(int index, float altitude) => Math.Clamp((altitude - FootOf(index)) / pole, 0, 1);
}
