namespace Zimoweave;

/// <summary>How the map looked when the player last saw it.</summary>
public sealed class MapMemory
{
    /// <param name="DoneStones">How many stones of the path were blue.</param>
    /// <param name="Scores">The score of each mission of the chapter.</param>
    public sealed record Visit(int Chapter, int DoneStones, int[] Scores);

    private Visit? last;

    public static Visit? LastVisit
    {
        get => App.Get<MapMemory>().last;
        set => App.Get<MapMemory>().last = value;
    }
}
