namespace Zimoweave;

/// <summary>
/// The base class of short animations that explain something. They start again, with new children, whenever they are
/// over. If nobody has touched the game for a while, the last picture stays until the next touch.
/// </summary>
public abstract class Replay : Node
{
    private const double SecondsUntilPause = 20;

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
            foreach (var child in Children)
            {
                child.Order = 1;  // the last picture fades out over the new one, so that nothing flashes between them
                child.FadeAway(.25f);
            }
            yield return Start(Show());
            if (app.RealTime < startTime + SecondsUntilPause) continue;
            PausesAmbient = true;
            yield return Wait.Until(() => app.IdleTime < SecondsUntilPause);
        }
    }
}
