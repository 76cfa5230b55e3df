namespace Zimoweave.Gallery;

/// <summary>
/// Opens another popup over a state while the state is still animating, and closes it again. Reports how the result
/// differs from the same state left undisturbed: things that stopped half-way, and gifts that were never shown.
/// </summary>
internal sealed class CoveredStateCheck(Page.Entry state, string? pictures = null)
{
    private const float SettleTime = 12;
    /// <summary>The frames at which the popup opens, counted from the state's last tap or last new popup.</summary>
    private static readonly int[] delays = [10, 40, 90, 180];

    /// <summary>The frame of the last tap or new popup when nothing covers the state.</summary>
    private int lastChangeFrame;

    public IEnumerable<string> FindFaults()
    {
        var expected = PlayState(null);
        return delays.SelectMany(delay => FindFaultsAt(lastChangeFrame + delay, expected)
            .Select(fault => $"{state.Name}, covered after {delay} frames: {fault}"));
    }

    private string[] FindFaultsAt(int moment, VisibleScreen expected)
    {
        var actual = PlayState(moment);
        string[] faults = [.. actual.Errors.Except(expected.Errors), .. expected.CompareWith(actual)];
        if (faults.Length > 0 && pictures != null)
        {
            PlayState(null, "expected");
            PlayState(moment, $"{moment}");
        }
        return faults;
    }

    /// <param name="moment">The frame at which the other popup opens, or null if none does.</param>
    private VisibleScreen PlayState(int? moment, string? picture = null)
    {
        List<int> changeFrames = [0];
        PopupBase? previousPopup = null;
        var (screen, frames) = StatePlayer.Play(state, (450, 975), SettleTime, (app, frame) =>
        {
            var frontPopup = PopupManager.Instance.popupStack.Front;
            if (frame == moment && frontPopup != null) app.Start(CoverState());
            if (frontPopup != previousPopup || app.IdleTime < .02) changeFrames.Add(frame);
            previousPopup = frontPopup;
        }, picture == null ? null : $"{pictures}/{state.Name}-{picture}.png");
        if (moment == null) lastChangeFrame = changeFrames.Last(frame => frame <= frames);
        return screen;
    }

    /// <summary>Covers the state with a message for a second.</summary>
    internal static IEnumerator<Wait?> CoverState()
    {
        PopupManager.Instance.ShowPopupNow(PopupType.Info, new InfoParam("no_internet"));
        yield return Wait.RealSeconds(1);
        PopupManager.Instance.ClosePopupByType(PopupType.Info);
    }
}
