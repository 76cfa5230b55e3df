namespace Zimoweave.Gallery;

/// <summary>
/// Opens another popup over a state while the state is still animating, and closes it again. Reports how the result
/// differs from the same state left undisturbed: things that stopped half-way, and gifts that were never shown.
/// </summary>
internal sealed class Covering(Page.Entry state, string? pictures = null)
{
    private const float SettleTime = 12;
    /// <summary>The frames at which the popup opens, counted from the state's last tap or last new popup.</summary>
    private static readonly int[] moments = [10, 40, 90, 180];

    private int begin;

    public IEnumerable<string> FindFaults()
    {
        var expected = PlayState(moment: 0);
        return moments.SelectMany(after => FaultsAt(begin + after, expected)
            .Select(fault => $"{state.Name}, covered after {after} frames: {fault}"));
    }

    private string[] FaultsAt(int moment, Sight expected)
    {
        var found = PlayState(moment);
        string[] faults = [.. found.Errors.Except(expected.Errors), .. expected.CompareWith(found)];
        if (faults.Length > 0 && pictures != null)
        {
            PlayState(0, "expected");
            PlayState(moment, $"{moment}");
        }
        return faults;
    }

    private Sight PlayState(int moment, string? picture = null)
    {
        List<int> begins = [0];
        PopupBase? front = null;
        var (sight, frames) = Trial.Play(state, (450, 975), SettleTime, (app, frame) =>
        {
            var now = PopupManager.Instance.popupStack.Front;
            if (frame == moment && now != null) app.Start(CoverState());
            if (now != front || app.IdleTime < .02) begins.Add(frame);
            front = now;
        }, picture == null ? null : $"{pictures}/{state.Name}-{picture}.png");
        if (moment == 0) begin = begins.Last(frame => frame <= frames);
        return sight;
    }

    private static IEnumerator<Wait?> CoverState()
    {
        PopupManager.Instance.ShowPopupNow(PopupType.Info, new InfoParam("no_internet"));
        yield return Wait.RealSeconds(1);
        PopupManager.Instance.ClosePopupByType(PopupType.Info);
    }
}
