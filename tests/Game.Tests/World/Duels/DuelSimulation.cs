using Zimoweave.LocalServices;

/// <summary>
/// Simulates duels by the rules alone, without a game around them: a thousand take a second. The simulated players are
/// made from the ratings with which <see cref="SimulatedPlayer"/> plays levels.
/// </summary>
public static class DuelSimulation
{
    public readonly record struct Outcome(int Person, int House, double Seconds, int Mistakes);

    /// <summary>A kind of player: their rating, and the seconds that they take for a plain line.</summary>
    public sealed record Person(string Name, int Rating, double Pace)
    {
        private const int Lives = 3, Strokes = 35;

        /// <summary>
        /// The share of strokes that are mistakes. With this share the player loses a level as often as their rating
        /// says.
        /// </summary>
        public double Slips(int level)
        {
            double wins = EloSystemController.CalculateExpectedWinRate(Rating, level), slips = 0;
            while (Survives(slips) > wins) slips += .001;
            return slips;
        }

        private static double Survives(double slips) => Enumerable.Range(0, Lives).Sum(mistakes =>
            Enumerable.Range(0, mistakes).Aggregate(1.0, (ways, i) => ways * (Strokes - i) / (i + 1))
            * Math.Pow(slips, mistakes) * Math.Pow(1 - slips, Strokes - mistakes));

        public DuelHabits On(int level) => new(
            Pace, ExtraLines: Rating / 400, Slips(level), Attention: Rating / 2500.0,
            CrossChance: (Rating - 400) / 1000.0);
    }

    public static readonly Person[] People =
        [new("a slow beginner", 500, 3.2), new("a usual player", 900, 1.8), new("an expert", 1300, .9)];

    /// <summary>Plays one duel. The first turn has only one move.</summary>
    public static Outcome Play(int[,] picture, DuelHabits person, DuelHabits house, bool houseBegins, Random chance)
    {
        var board = new DuelBoard(picture);
        DuelHabits[] habits = [person, house];
        DuelMind[] minds = [new(board, person, chance), new(board, house, chance)];
        int[] score = [0, 0];
        double seconds = 0;
        int mistakes = 0;
        for (int turns = 0, who = houseBegins ? 1 : 0; !board.IsDone; turns++, who = 1 - who)
        {
            var turn = new DuelTurn(board, score[who], turns == 0 ? 1 : DuelTurn.Moves);
            double left = DuelTurn.Seconds, clock = left;
            while (turn.MovesLeft > 0 && !board.IsDone)
            {
                var stroke = minds[who].Next(left, mustPlay: true)!;
                left -= stroke.Seconds;
                clock -= stroke.Seconds * habits[who].TimeFactor;
                if (!stroke.Cells.All(cell => turn.Play(cell, stroke.Fills))) mistakes += who == 0 ? 1 : 0;
                turn.EndMove();
            }
            turn.End(clock);
            score[who] = turn.Score;
            seconds += DuelTurn.Seconds - clock + .5;
            minds[1 - who].Watch(DuelTurn.Seconds - clock);
        }
        return new(score[0], score[1], seconds, mistakes);
    }
}
