namespace Zimoweave;

/// <summary>
/// Who is in a hurry taps: until this ends, everything that moves goes many times as fast. Nothing is left out and
/// nothing changes its place, so whoever writes a show need not know of it: <c>using var haste = new Haste();</c>
/// </summary>
public sealed class Haste : Owner, IDisposable
{
    /// <summary>What comes over it, as a gift does, goes at its own pace: touches there are meant for that.</summary>
    private readonly PopupBase? front = Front;

    public Haste(float times = 10)
    {
        App.Current.TimeScale = 1;                              // however much another show was hurried
        Listen(App.Current.Input.AnyPress, _ => { if (Front == front) App.Current.TimeScale = times; });
        Listen(PopupManager.OnPopupFocusChanged, (_, _, _) => { if (Front != front) App.Current.TimeScale = 1; });
    }

    private static PopupBase? Front =>
        PopupManager.Instance.popupStack.Front is { IsClosing: false } popup ? popup : null;

    public void Dispose() => End();

    protected override void OnEnd()
    {
        App.Current.TimeScale = 1;
        base.OnEnd();
    }
}
