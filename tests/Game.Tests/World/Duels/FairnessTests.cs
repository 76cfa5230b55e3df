/*
 * Checks the balance of the duel bot with simulated duels, without a running match. Climb plays
 * one person up six towers, adjusting the bot's strength after each duel, and the first test
 * compares the win rates per tower with expected ranges. The second test lets two equal players
 * meet on each board, so that an uneven result points to the board or to the right to begin.
 * Boards supplies both with pictures and ratings, and the ratings set how often a person errs.
 */
using Xunit.Abstractions;

/// <summary>
/// Simulates duels against the bot: how often each kind of player wins, and how much that depends on the boards.
/// </summary>
public sealed class FairnessTests(ITestOutputHelper output) : GameTestBase
{
    /// <summary>
    /// Counts the climbs for each kind of player; one climb has from 6 to 40 duels.
    /// </summary>
    private const int Duels = 300;

    private static (int Number, int[,] Picture, int Rating)[] Boards() => [.. Enumerable.Range(1, 12).Select(number =>
    {
        var level = new LevelModel();
        level.Setup(TextAsset.Load($"ZimoClash/ClashLevel{number}")!, GameMode.ZimoClash);
        return (number, level.levelPattern, LevelRating.Rate(level));
    })];

    /// <summary>The results are written as a table. To see it: --logger "console;verbosity=detailed".</summary>
    [Fact]
    public void The_duel_bot_is_easy_at_first_and_later_as_strong_as_the_player()
    {
        var boards = Boards();
        // In the order of DuelSimulation.People. The first row is a minimum for the average of the
        // first three towers, the second the middle of a range of .12 either way for the sixth.
        double[] minFirstWinRates = [.65, .85, .95], lastWinRates = [.45, .57, .86];
        foreach (var (person, minFirstWinRate, lastWinRate) in
            DuelSimulation.People.Zip(minFirstWinRates, lastWinRates))
        {
            // Each climb makes its own Random from its index, so parallel running doesn't change
            // the results.
            var climbs = Enumerable.Range(0, Duels).AsParallel().Select(i => Climb(boards, person, i)).ToArray();
            // The share is taken over duels, not climbs: two losses and then a win on a tower
            // count as one win in three.
            double[] won = [.. Enumerable.Range(0, 6).Select(tower => climbs.SelectMany(climb => climb)
                .Where(duel => duel.Tower == tower).Average(duel => duel.IsWon ? 1 : 0))];
            output.WriteLine($"{person.Name} wins {string.Join(" ", won.Select(share => $"{share:P0}"))}, and stands "
                + $"at the top after {climbs.Average(climb => climb.Count):F1} duels");
            Assert.InRange(won[..3].Average(), minFirstWinRate, 1);
            Assert.InRange(won[5], lastWinRate - .12, lastWinRate + .12);
        }
    }

    /// <summary>Plays duels up to the sixth tower. A lost duel costs coins, but no tower.</summary>
    private static List<(int Tower, bool IsWon)> Climb((int, int[,] Picture, int Rating)[] boards,
        DuelSimulation.Person person, int seed)
    {
        var random = new Random(seed);
        List<(int Tower, bool IsWon)> duels = [];
        // The limit of 40 duels ends the climb of a player who keeps losing, who then may not
        // reach the last tower.
        for (int tower = 0, botStrength = 0; tower < 6 && duels.Count < 40;)
        {
            var board = boards[random.Next(boards.Length)];
            int strength = DuelMatchmaker.DrawStrength(tower < 3 ? "1,2,3" : tower < 5 ? "2,1,3" : "3,2,1",
                botStrength, random);
            var duel = DuelSimulation.Play(board.Picture, person.HabitsOn(board.Rating), DuelHabits.Of(strength),
                random.Next(2) == 0, random);
            // A draw counts as lost here, so the player stays on the tower.
            bool isWon = duel.PersonScore > duel.BotScore;
            duels.Add((tower, isWon));
            botStrength = DuelMatchmaker.AdjustStrength(botStrength, isWon);
            if (isWon) tower++;
        }
        return duels;
    }

    [Fact]
    public void No_duel_board_favours_the_first_player_or_ends_too_quickly()
    {
        foreach (var (number, picture, rating) in Boards())
        {
            // Both sides get the same habits and the person always begins, which leaves the
            // advantage of the first turn to be measured.
            var usual = DuelSimulation.People[1].HabitsOn(rating);
            var duels = Enumerable.Range(0, 300).AsParallel().Select(i =>
                DuelSimulation.Play(picture, usual, usual, botBegins: false, new(i))).ToArray();
            // a draw counts as half a win
            double firstPlayerWinRate = duels.Average(duel => (1 + Math.Sign(duel.PersonScore - duel.BotScore)) / 2.0);
            double seconds = duels.Average(duel => duel.Seconds);
            output.WriteLine($"board {number}: {seconds:F0} s, who begins wins {firstPlayerWinRate:P0}");
            Assert.InRange(firstPlayerWinRate, .38, .62);
            Assert.InRange(seconds, 115, 245);
        }
    }
}
