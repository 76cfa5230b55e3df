/// <summary>
/// Checks the islands as they are shown: the places of their level stones, the animations on them
/// and the boat trip from one to the next. Open puts an IslandView into the tree of the app, and
/// Host then lets time pass for it. The animation tests start a movement and look at the state it
/// leaves behind, both when it is cut short and when it runs to its end. Chapters are counted from
/// 0 here.
/// </summary>
public class IslandTests : GameTestBase
{
    private IslandView Open(int chapter) => App.Root.Add(new IslandView(Island.Of(chapter)));

    public static TheoryData<int> Chapters => [.. Enumerable.Range(0, ChapterIslands.Count)];

    [Theory, MemberData(nameof(Chapters))]
    public void No_level_stone_is_hidden_on_any_island(int chapter)
    {
        var island = Open(chapter).Island;
        var stones = Enumerable.Range(0, island.Levels).Select(level => island.Stones[level]).ToArray();

        Assert.Equal(Island.MissionCount, island.Spots.Count);
        Assert.All(stones, stone => Assert.True(Island.Frame.Contains(stone.X, stone.Y)));
        // Only neighbours in the order of levels are compared. The message counts from 1, as the
        // player does.
        for (int i = 1; i < stones.Length; i++)
            Assert.True(Vector2.Distance(stones[i - 1], stones[i]) > 45, $"stones {i} and {i + 1} touch");
        // The query pairs each stone with each place and collects the pairs that fail, so one run
        // names all hidden stones of an island. A stone may be covered by the place itself or by
        // its sign.
        Assert.Empty(
            from level in Enumerable.Range(0, stones.Length) from spot in Enumerable.Range(0, Island.MissionCount)
            where island.Spots[spot].Hides(stones[level]) || LiesUnderSign(stones[level], island.Spots[spot])
            select $"stone {level} can't be seen for place {spot}");
    }

    private static bool LiesUnderSign(Vector2 stone, MissionSpot spot)
    {
        // Offset and sign position together give the middle of the sign. A stone counts as covered
        // if it is less than 100 to the side of it and less than 38 above or below: one at (99,
        // 37) is covered, one at (100, 0) is not.
        var distance = Vector2.Abs(stone - spot.Offset - spot.SignPosition);
        return distance is { X: < 100, Y: < 38 };
    }

    [Theory, InlineData(.5f), InlineData(8f)]
    public void Island_animations_reach_their_final_state_if_the_player_leaves(float seconds)
    {
        var island = Open(0).Island;
        var walker = new Node { Width = 100, Height = 100 };
        island.PutOnStone(walker, 0);
        island.Spots[0].Show(MissionSpotLook.Open, 1);

        island.Walk(walker, 0, 7);
        island.Spots[0].Solve();
        Host.Run(seconds);
        // No time passes after this, so switching the island off must itself put everything into
        // its final state, even half a second into the walk.
        island.Active = false;

        Assert.Equal(MissionSpotLook.Solved, island.Spots[0].Look);
        // The walker must belong to the last stone by its offset. A translation left over from the
        // walk would show it beside the stone.
        Assert.Equal((island.Stones[7], Vector2.Zero), (walker.Offset, walker.Translation));
    }

    [Fact]
    public void The_boat_brings_its_crew_to_the_next_island()
    {
        var view = Open(0);
        var (next, crew) = (Island.Of(1), new Node { Width = 100, Height = 100 });
        view.Island.PutOnStone(crew, 24);

        var sail = view.SailTo(next, crew);

        Assert.True(Host.RunUntil(() => sail.Ended, 20));
        Assert.Same(next, view.Island);
        Assert.Same(next, crew.Parent);
        Assert.Equal((next.Stones[0], Vector2.Zero), (crew.Offset, crew.Translation));
        // The old island and its sea must be gone after the trip, or they would pile up with each
        // chapter.
        Assert.Single(view.All<Island>());
        Assert.Single(view.All<Sea>());
    }

    /// <summary>The sea must not show the boat appear out of nothing or vanish, in a window of any width.</summary>
    [Theory, InlineData(450, 975), InlineData(1440, 900), InlineData(2560, 1080)]
    public void The_boat_comes_from_outside_the_window_and_leaves_it(int width, int height)
    {
        App.Resize(width, height);
        var view = Open(0);
        Host.Step();
        var (next, crew) = (Island.Of(1), new Node { Width = 100, Height = 100 });
        view.Island.PutOnStone(crew, 24);
        // The parts are noted before the trip begins, so that the boat can be told apart as the
        // new one with order 1.
        var others = view.All<PicturePart>().ToHashSet();
        var sail = view.SailTo(next, crew);
        var boat = view.All<PicturePart>().Single(part => part.Order == 1 && !others.Contains(part));
        Host.Step();
        Assert.True(boat.ToScreen(default).X < 0);
        float lastX = 0;
        Assert.True(Host.RunUntil(() =>
        {
            // The position is taken only while the boat exists, so lastX keeps the place where it
            // was last seen. That must be to the right of the window, just as its first place is
            // left of 0.
            if (!boat.Ended) lastX = boat.ToScreen(default).X;
            return boat.Ended;
        }, 20));
        Assert.True(sail.Ended && lastX > App.ScreenSize.X);
    }
}
