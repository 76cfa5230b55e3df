namespace Zimoweave;

/// <summary>
/// Who is in a hurry taps: until this ends, everything that moves goes many times as fast. Nothing is left out and
/// nothing changes its place, so whoever writes a show need not know of it: <c>using var haste = new Haste();</c>
/// </summary>
public sealed class Haste : Owner, IDisposable
{
    public Haste(float times = 10) => Listen(App.Current.Input.AnyPress, _ => App.Current.TimeScale = times);

    public void Dispose() => End();

    protected override void OnEnd()
    {
        App.Current.TimeScale = 1;
        base.OnEnd();
    }
}
