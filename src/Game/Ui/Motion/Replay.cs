namespace Zimoweave;

/// <summary>
/// The base class of short animations that explain something. They start again, with new children, whenever they are
/// over. If nobody has touched the game for a while, the last picture stays until the next touch.
/// </summary>
public abstract class Replay : Node
{
    private const double SecondsUntilPause = 20;
    private const float FadeSeconds = .2f;

    protected Replay()
    {
        Size = Length.Fill;
        Touchable = false;
    }

    protected override bool HasAmbientAnimation => true;
    protected abstract Steps Show();

    protected override void OnShow() => Start(Repeat());

    private Steps Repeat()
    {
        var app = App.Current;
        double startTime = app.RealTime;
        while (true)
        {
            PausesAmbient = false;
            ReplaceChildren();
            this.FadeIn(FadeSeconds);
            yield return Start(Show());
            if (app.RealTime >= startTime + SecondsUntilPause)
            {
                PausesAmbient = true;
                yield return Wait.Until(() => app.IdleTime < SecondsUntilPause);
            }
            yield return this.FadeOut(FadeSeconds);
        }
    }
}
