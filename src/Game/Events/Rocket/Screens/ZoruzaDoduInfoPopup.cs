namespace Zimoweave;

/// <summary>How a flight goes: up, a safe, and never lower than that.</summary>
public sealed class ZoruzaDoduInfoPopup : PopupBase
{
    protected override Node Build() => new PopupCard(Text.LiveOps("rocket_rise_title"))
    {
        Width = 960,
        Children =
        [
            new PictureWindow(800, new RocketTrip()),
            new Words(Text.LiveOps("rocket_rise_desc")),
            new Words(Text.LiveOps("rocket_rise_safe")),
            new BigButton(Text.Misc("ok"), Close) { Name = "ok" },
        ],
    };
}
