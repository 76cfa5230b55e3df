namespace Zimoweave;

/// <summary>The parlour opens.</summary>
public sealed class ZodedeDariduriReworkStartPopup : PopupBase
{
    private static ZodedeDariduriReworkController Cones => EventsManager.Get<ZodedeDariduriReworkController>();

    protected override Node Build() => new PopupCard(Text.LiveOps("zodede_dariduri_rework_title"))
    {
        Width = 940,
        Children =
        [
            new PictureWindow(ConesExplained.Tall, new ConesExplained(Cones.EventData!)),
            new Words(Text.LiveOps("zodede_dariduri_rework_desc_start_popup")),
            new TimePill(Cones),
            new BigButton(Text.Misc("play"), () =>
            {
                whenGone = Cones.Open;
                Close();
            }) { Name = "continue" },
        ],
    };
}

/// <summary>How it is played. A tap anywhere leads back.</summary>
public sealed class ZodedeDariduriReworkInfoPopup : PopupBase
{
    private static ZodedeDariduriReworkController Cones => EventsManager.Get<ZodedeDariduriReworkController>();

    protected override Node Build() => new PopupCard(Text.LiveOps("zodede_dariduri_rework_title"))
    {
        Width = 940,
        Children =
        [
            new PictureWindow(ConesExplained.Tall, new ConesExplained(Cones.EventData!)),
            new Words(Text.LiveOps("zodede_dariduri_rework_info_melt")),
            Cones.Tiers(),
            new Words(Text.LiveOps("zodede_dariduri_rework_info_streak")),
            new BigButton(Text.Misc("ok"), Close) { Name = "ok" },
        ],
    };
}
