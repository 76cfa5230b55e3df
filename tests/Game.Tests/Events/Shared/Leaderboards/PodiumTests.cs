/// <summary>The best three stand on a podium, and everybody else in the list below it.</summary>
public sealed class PodiumTests : GameTestBase
{
    private const Consumable Coin = Consumable.Coin;
    /// <summary>
    /// Each place up to 6 gets this same list object, which suits tests that only ask whether a
    /// place has a prize.
    /// </summary>
    private static readonly List<Reward> prize = [new(Coin, 10)];

    /// <summary>
    /// Ranks 1 and 3 stand on the podium, 4 and 6 are list rows with a prize, and 8 is a row beyond
    /// the last prize.
    /// </summary>
    [Theory, InlineData(1, 6), InlineData(3, 4), InlineData(4, 1), InlineData(6, 2), InlineData(8, 8)]
    public void Every_player_is_listed_once_and_the_own_prize_box_is_marked_at_any_rank(int rank, int previousRank)
    {
        Standing[] all =
            [.. Enumerable.Range(1, 8).Select(i => new Standing($"racer {i}", i, 100 - i, IsMe: i == rank))];
        List<Reward>? PrizeAt(int place) => place <= 6 ? prize : null;
        var board = App.Root.Add(new Node { Width = 900, Layout = Layout.Column(0) });
        board.Add(new Podium(all, PrizeAt));
        // With firstRank 4 the list leaves three players to the podium and holds the other five,
        // one more than its visible rows.
        var list = board.Add(new LeaderboardUi(all, "trophy", PrizeAt, visibleRows: 4, firstRank: 4));
        Host.Run(.1f);
        var names = board.All<Label>().Select(label => label.Text).Where(text => text.StartsWith("racer")).ToArray();
        // Both sides are sorted because the podium need not hold its winners in order of rank. A
        // player shown twice or left out makes the sequences differ.
        Assert.Equal(all.Select(standing => standing.Name).Order(), names.Order());
        Assert.Equal(rank <= 6 ? 1 : 0, board.All<RankBox>().Count(box => box.IsMine));

        // The jump may reorder rows while it runs, so the badges are read only after it has ended
        // and must then count from 4 to 8 again.
        var animation = list.Start(list.JumpFrom(previousRank));
        Assert.True(Host.RunUntil(() => animation.Ended, 5));
        Assert.Equal(["4", "5", "6", "7", "8"],
            list.All<RankBadge>().Select(badge => badge.All<Label>().Single().Text));
    }

    /// <summary>
    /// Equal prizes may be different lists: an event that adds something to the prizes of others makes a new list each
    /// time.
    /// </summary>
    [Fact]
    public void Equal_prizes_lie_in_equal_boxes_also_when_they_are_copies()
    {
        // Ranks 2 and 3 get separate lists of 20 coins and share silver, so 5 coins come next as
        // bronze. Rank 5 wins 0, which becomes null. Rank 6 must give null without asking for a
        // prize, as coins[5] would throw.
        int[] coins = [50, 20, 20, 5, 0];
        var dress = RankBox.GetStyles(coins.Length,
            rank => coins[rank - 1] is > 0 and var won ? [new(Coin, won)] : null);
        Assert.Equal([BoxesRank.Gold, BoxesRank.Silver, BoxesRank.Silver, BoxesRank.Bronze, null, null],
            Enumerable.Range(1, 6).Select(dress));
    }

    /// <summary>
    /// The player's portrait flies up or down from the place that was seen last. The new place stays empty until it
    /// arrives.
    /// </summary>
    [Theory, InlineData(1, 6), InlineData(1, 2), InlineData(3, 1), InlineData(4, 3), InlineData(6, 2)]
    public void The_players_portrait_flies_from_the_old_rank_to_the_new_one(int rank, int previousRank)
    {
        Standing[] all =
            [.. Enumerable.Range(1, 8).Select(i => new Standing($"racer {i}", i, 100 - i, IsMe: i == rank))];
        var board = App.Root.Add(new Ranking(all, "trophy", _ => null, visibleRows: 4, new Podium(all, _ => null)));
        Host.Run(.1f);
        var animation = board.Start(board.Show(previousRank));
        Assert.True(Host.RunUntil(() => FindFlyingPortrait() != null, 3));
        // The flight must last longer than this quarter second, or there is no portrait left to
        // take the start height from.
        Host.Run(.25f);
        float startY = FindFlyingPortrait()!.Center.Y;
        Assert.True(Host.RunUntil(() => FindFlyingPortrait() == null, 3));
        // A portrait inside a list row is judged by the row's IsMe. Outside a row that is null,
        // and the portrait is compared with the one on the podium at this rank.
        var ownPortrait = board.All<Portrait>().Single(portrait =>
            portrait.Up<LeaderboardItem>()?.IsMe
            ?? portrait == board.Find<Podium>()!.WinnerAt(rank)?.Find<Portrait>());
        // Y grows downwards: from rank 6 to rank 1 the portrait must end at a smaller Y than it
        // had early in the flight.
        Assert.Equal(rank < previousRank, ownPortrait.Center.Y < startY);
        Assert.True(ownPortrait.IsVisible);
        Assert.True(Host.RunUntil(() => animation.Ended, 5));

        // Only direct children of the board count as flying. Portraits in rows or on the podium
        // lie deeper.
        Portrait? FindFlyingPortrait() => board.Children.OfType<Portrait>().SingleOrDefault();
    }

    [Fact]
    public void The_row_of_a_player_without_points_does_not_move()
    {
        // Points run from 7 down to 0, so the player at rank 8 has none.
        Standing[] all = [.. Enumerable.Range(1, 8).Select(i => new Standing($"racer {i}", i, 8 - i, IsMe: i == 8))];
        var board = App.Root.Add(new Ranking(all, "trophy", _ => null, visibleRows: 4, new Podium(all, _ => null)));
        Host.Run(.1f);
        var ownRow = board.All<LeaderboardItem>().Single(row => row.IsMe);
        var animation = board.Start(board.Show(previousRank: 1));
        // The wait also ends at the first movement, so the next line has to check that it was the
        // animation's end that stopped it.
        Assert.True(Host.RunUntil(() => animation.Ended || IsMoving(), 6));
        Assert.True(animation.Ended);

        bool IsMoving() => ownRow.Translation != default || board.Children.OfType<Portrait>().Any();
    }
}
