namespace Zimoweave;

/// <summary>
/// A little show that begins anew, with new things, whenever it is over. When nobody has touched the game for a while,
/// its last picture stays until somebody does.
/// </summary>
public abstract class Replay : Node
{
    private const double Patience = 20;

    protected Replay() => (Width, Height, Touchable) = (Length.Fill, Length.Fill, false);

    protected override bool PlaysByItself => true;
    protected abstract Steps Show();

    protected override void OnShow() => Start(Repeat());

    private Steps Repeat()
    {
        var app = App.Current;
        for (double begun = app.RealTime; ;)
        {
            Rests = false;
            Refill();
            yield return Start(Show());
            if (app.RealTime < begun + Patience) continue;
            Rests = true;
            yield return Wait.Until(() => app.Untouched < Patience);
        }
    }
}
