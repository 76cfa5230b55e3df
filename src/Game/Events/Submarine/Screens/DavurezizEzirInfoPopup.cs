namespace Zimoweave;

/// <summary>The popup that explains the submarine event.</summary>
public sealed class DavurezizEzirInfoPopup() : EventInfoPopup(EventName.DavurezizEzir, width: 960)
{
    /// <summary>
    /// True if the player sees the explanation for the first time. The text about the batteries is left out then,
    /// because Zimo explains them right afterwards.
    /// </summary>
    private bool isFirst;

    protected override void AfterOnSnow(object? param) => isFirst = param is true;

    protected override Node[] MakeExplanation() =>
    [
        new PictureWindow(800, new SubmarineDemo()),
        new PopupText(Text.LiveOps("submarine_rise_desc")),
        .. When(!isFirst, () => new PopupText(EventsManager.Get<DavurezizEzirEventController>().BatteriesText)),
    ];
}
