/// <summary>The best three stand on a podium, and everybody else in the list below it.</summary>
public sealed class PodiumTests : GameTest
{
    private const Consumable Coin = Consumable.Coin;
    private static readonly List<Reward> prize = [new(Coin, 10)];

    /// <summary>
    /// The rows are the player's rank now and before: 6 to 1 climbs onto the podium, 1 to 4 falls
    /// off it, and 8 to 8 stays in place.
    /// </summary>
    [Theory, InlineData(1, 6), InlineData(3, 4), InlineData(4, 1), InlineData(6, 2), InlineData(8, 8)]
    public void Nobody_is_named_twice_and_the_players_box_is_found_wherever_they_climb_to(int rank, int previous)
    {
        Standing[] all =
            [.. Enumerable.Range(1, 8).Select(i => new Standing($"racer {i}", i, 100 - i, IsMe: i == rank))];
        // Places 7 and 8 get null, so a player there has no prize box, which the count of boxes
        // below relies on.
        List<Reward>? PrizeAt(int place) => place <= 6 ? prize : null;
        var board = App.Root.Add(new Node { Width = 900, Layout = Layout.Column(0) });
        board.Add(new Podium(all, PrizeAt));
        // Starts at place 4, right below the podium. Both parts get all eight players, so an
        // overlap would show a name twice.
        var list = board.Add(new LeaderboardUi(all, "trophy", PrizeAt, most: 4, first: 4));
        Host.Run(.1f);
        var names = board.All<Label>().Select(label => label.Text).Where(text => text.StartsWith("racer")).ToArray();
        // Both sides are sorted, since the podium needn't place its names by rank.
        Assert.Equal(all.Select(one => one.Name).Order(), names.Order());
        Assert.Equal(rank <= 6 ? 1 : 0, board.All<RankBox>().Count(box => box.IsMine));

        var climb = list.Start(list.JumpFrom(previous));
        Assert.True(Host.RunUntil(() => climb.Ended, 5));
        // However the climb went, the rows must end up in their order again.
        Assert.Equal(["4", "5", "6", "7", "8"], list.All<RankBadge>().Select(badge => badge.All<Label>().Single().Text));
    }

    /// <summary>An event that adds something to the prizes of others hands out a new list each time.</summary>
    [Fact]
    public void Equal_prizes_lie_in_equal_boxes_also_when_they_are_copies()
    {
        int[] coins = [50, 20, 20, 5, 0];
        var dress = RankBox.Dresses(coins.Length, rank => coins[rank - 1] is > 0 and var won ? [new(Coin, won)] : null);
        // Boxes go by the size of the prize and not by place: both prizes of 20 are silver, so 5
        // coins still get bronze. No coins give no box, nor does rank 6, which lies past the five
        // prizes.
        Assert.Equal([BoxesRank.Gold, BoxesRank.Silver, BoxesRank.Silver, BoxesRank.Bronze, null, null],
            Enumerable.Range(1, 6).Select(dress));
    }
}
