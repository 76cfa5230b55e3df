/// <summary>
/// Simulates duels by the rules alone, without a game around them: a thousand take a second. The simulated players are
/// made from the ratings with which <see cref="SimulatedPlayer"/> plays levels.
/// </summary>
public static class DuelSimulation
{
    public readonly record struct Outcome(int PersonScore, int BotScore, double Seconds, int Mistakes);

    /// <summary>A kind of player: their rating, and the seconds that they take for a plain line.</summary>
    public sealed record Person(string Name, int Rating, double SecondsPerLine)
    {
        private const int Lives = 3, Strokes = 35;

        /// <summary>
        /// The share of strokes that are mistakes. With this share the player loses a level as often as their rating
        /// says.
        /// </summary>
        public double MistakeRate(int level)
        {
            double winRate = EloSystemController.CalculateExpectedWinRate(Rating, level), mistakeRate = 0;
            while (WinRate(mistakeRate) > winRate) mistakeRate += .001;
            return mistakeRate;
        }

        private static double WinRate(double mistakeRate) => Enumerable.Range(0, Lives).Sum(mistakes =>
            Enumerable.Range(0, mistakes).Aggregate(1.0, (ways, i) => ways * (Strokes - i) / (i + 1))
            * Math.Pow(mistakeRate, mistakes) * Math.Pow(1 - mistakeRate, Strokes - mistakes));

        public DuelHabits HabitsOn(int level) =>
            new(SecondsPerLine, ExtraLines: Rating / 400, MistakeRate(level), Attention: Rating / 2500.0,
                CrossChance: (Rating - 400) / 1000.0);
    }

    public static readonly Person[] People =
        [new("a slow beginner", 500, 3.2), new("a usual player", 900, 1.8), new("an expert", 1300, .9)];

    /// <summary>Plays one duel. The first turn has only one move.</summary>
    public static Outcome Play(int[,] picture, DuelHabits person, DuelHabits bot, bool botBegins, Random random)
    {
        var board = new DuelBoard(picture);
        DuelHabits[] habits = [person, bot];
        DuelMind[] minds = [new(board, person, random), new(board, bot, random)];
        int[] score = [0, 0];
        double seconds = 0;
        int mistakes = 0;
        for (int turns = 0, player = botBegins ? 1 : 0; !board.IsDone; turns++, player = 1 - player)
        {
            var turn = new DuelTurn(board, score[player], turns == 0 ? 1 : DuelTurn.Moves);
            double secondsLeft = DuelTurn.Seconds, clockLeft = secondsLeft;
            while (turn.MovesLeft > 0 && !board.IsDone)
            {
                var stroke = minds[player].Next(secondsLeft, mustPlay: true)!;
                secondsLeft -= stroke.Seconds;
                clockLeft -= stroke.Seconds * habits[player].TimeFactor;
                if (!stroke.Cells.All(cell => turn.Play(cell, stroke.Fills))) mistakes += player == 0 ? 1 : 0;
                turn.EndMove();
            }
            turn.End(clockLeft);
            score[player] = turn.Score;
            seconds += DuelTurn.Seconds - clockLeft + .5;
            minds[1 - player].Watch(DuelTurn.Seconds - clockLeft);
        }
        return new(score[0], score[1], seconds, mistakes);
    }
}
