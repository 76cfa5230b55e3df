namespace Zimoweave;

public sealed class ErrorEvent(string error, string stackDump, string screen, string origin)
    : BaseAnalitycsEvent("error",
    ("error", error), ("stackDump", stackDump), ("screen", screen), ("origin", origin))
{
    public override AnalyticSinks Sinks => AnalyticSinks.Tracker;
}

public sealed class ShowPopupEvent(PopupType popup, PopupInfo? info, string popupSpec, int rewindMoneyPrice)
    : BaseAnalitycsEvent("show_popup",
    ("popup", popup.ToString()), ("screen", ZimoSceneManager.Instance.GetActiveSceneName()),
    ("popup_placement", (info?.popupPlacement ?? PopupPlacement.None).ToString()),
    ("popup_placement_type", (info?.popupPlacementType ?? PopupPlacementType.None).ToString()),
    ("popup_group", (info?.popupGroup ?? PopupGroup.None).ToString()),
    ("reason", info?.popupName ?? ""), ("popup_spec", popupSpec), ("rewind_money_price", rewindMoneyPrice));
