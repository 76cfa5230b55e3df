namespace Zimoweave;

/// <summary>How a climb goes: up, a wheel, and on.</summary>
public sealed class DavurezizEzirInfoPopup : PopupBase
{
    protected override Node Build() => new PopupCard(Text.LiveOps("submarine_rise_title"))
    {
        Width = 960,
        Children =
        [
            new PictureWindow(800, new SubmarineTrip()),
            new Words(Text.LiveOps("submarine_rise_desc")),
            new Words(Text.LiveOps("submarine_charge_1")),
            new BigButton(Text.Misc("ok"), Close) { Name = "ok" },
        ],
    };
}
