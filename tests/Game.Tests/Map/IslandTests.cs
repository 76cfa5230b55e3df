using System.Numerics;
using Engine;
using Xunit;
using Zimoweave;

public class IslandTests
{
    private static HeadlessHost Open(Island island)
    {
        var app = new App(Files.FindAssets(), seed: 1);
        app.Root.Add(new IslandView(island));
        return new HeadlessHost(app);
    }

    public static TheoryData<int> Chapters => [.. Enumerable.Range(0, Atlas.Count)];

    [Theory, MemberData(nameof(Chapters))]
    public void Every_stone_can_be_seen(int chapter)
    {
        using var host = Open(Island.Of(chapter));
        var island = host.App.Root.Find<Island>()!;
        var stones = Enumerable.Range(0, island.Levels).Select(level => island.Stones[level]).ToArray();

        Assert.Equal(Island.Places, island.Spots.Count);
        Assert.All(stones, stone => Assert.True(Island.Frame.Contains(stone.X, stone.Y)));
        for (int i = 1; i < stones.Length; i++) Assert.True(Vector2.Distance(stones[i - 1], stones[i]) > 45, $"stones {i} and {i + 1} touch");
        Assert.Empty(from level in Enumerable.Range(0, stones.Length) from spot in Enumerable.Range(0, Island.Places)
            where island.Spots[spot].Hides(stones[level]) select $"stone {level} behind place {spot}");
    }
}
