using Xunit.Abstractions;
using Zimoweave.LocalServices;

/// <summary>Who wins duels against the house, and what the boards have to do with it.</summary>
public sealed class FairnessTests(ITestOutputHelper output) : GameTest
{
    private const int Duels = 60;

    private static (int Number, int[,] Picture, int Rating)[] Boards() => [.. Enumerable.Range(1, 12).Select(number =>
    {
        var level = new LevelModel();
        level.Setup(TextAsset.Load($"ZimoClash/ClashLevel{number}")!, GameMode.ZimoClash);
        return (number, level.levelPattern, LevelRating.Rate(level));
    })];

    /// <summary>To see the table: --logger "console;verbosity=detailed".</summary>
    [Fact]
    public void A_usual_player_wins_two_of_three_at_the_bottom_and_every_second_at_the_top()
    {
        var boards = Boards();
        foreach (var person in ManyDuels.People)
            foreach (var (category, wins) in new[] { ("1,2,3", .66), ("2,1,3", .58), ("3,2,1", .5) })
            {
                int[] strengths = [.. Enumerable.Range(0, Duels).Select(_ => DuelHouse.DrawStrength(category))];
                var duels = boards.AsParallel().SelectMany(board => strengths.Select((strength, i) => ManyDuels.Play(
                    board.Picture, person.On(board.Rating), DuelHabits.Of(strength), i % 2 == 0, new(i)))).ToArray();
                double won = duels.Average(duel => duel.Person > duel.House ? 1 : 0);
                output.WriteLine($"{person.Name}, {category}: wins {won:P0}, "
                    + $"{duels.Average(duel => duel.Person):F0} to {duels.Average(duel => duel.House):F0} points in {duels.Average(duel => duel.Seconds):F0} s");
                if (person == ManyDuels.People[1]) Assert.InRange(won, wins - .07, wins + .07);
            }
    }

    [Fact]
    public void No_board_is_won_by_beginning_and_none_is_over_at_once()
    {
        foreach (var (number, picture, rating) in Boards())
        {
            var usual = ManyDuels.People[1].On(rating);
            var duels = Enumerable.Range(0, 300).AsParallel().Select(i =>
                ManyDuels.Play(picture, usual, usual, houseBegins: false, new(i))).ToArray();
            double begins = duels.Average(duel => duel.Person > duel.House ? 1 : duel.Person == duel.House ? .5 : 0);
            double seconds = duels.Average(duel => duel.Seconds);
            output.WriteLine($"board {number}: {seconds:F0} s, who begins wins {begins:P0}");
            Assert.InRange(begins, .38, .62);
            Assert.InRange(seconds, 115, 245);
        }
    }
}
