namespace Zimoweave;

/// <summary>A little show that begins anew, with new things, whenever it is over.</summary>
public abstract class Replay : Node
{
    protected Replay() => (Width, Height, Touchable) = (Length.Fill, Length.Fill, false);

    protected override bool PlaysByItself => true;
    protected abstract Steps Show();

    protected override void OnShow() => Start(Repeat());

    private Steps Repeat()
    {
        while (true)
        {
            Refill();
            yield return Start(Show());
        }
    }
}
