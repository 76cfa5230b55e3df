namespace Zimoweave;

/// <summary>
/// The points of the running game. The counter goes up with each sweet, and shows the exact score when all are eaten.
/// </summary>
public sealed class ZimodokuPointsUi : Counter
{
    private int shownScore;

    public ZimodokuPointsUi() : base("candy", 0) => Width = 270;

    public void SetScore(int score)
    {
        if (shownScore == score) return;
        shownScore = score;
        CountTo(score);
    }

    public void IncrementScore(int points = 1)
    {
        shownScore += points;
        Set(shownScore);
        Bump();
    }
}
