namespace Zimoweave;

/// <summary>How the map looked when the player last saw it.</summary>
public sealed class MapMemory
{
    public sealed record Visit(int Chapter, int DoneStones, int[] Scores);

    private Visit? last;

    public static Visit? LastVisit
    {
        get => App.Get<MapMemory>().last;
        set => App.Get<MapMemory>().last = value;
    }
}
