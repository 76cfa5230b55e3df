namespace Zimoweave;

/// <summary>
/// Explains boosters that are free for a limited time. The popup opens by itself once, with the player's first such
/// booster.
/// </summary>
public sealed class LimitedTimeBoosterEffectPopup : PopupBase
{
    /// <summary>
    /// Opens the explanation after the given rewards were shown, if the player's first such booster is among them.
    /// </summary>
    public static void ExplainFirst(List<Reward> gifts)
    {
        var popups = PopupManager.Instance;
        if (Player.Settings.seenTimeLimitedBoosterInfo) return;
        if (popups.IsPopupOpened(PopupType.LimitedTimeBoosterEffect)) return;
        if (!gifts.Exists(gift => gift.type == Consumable.TimeLimitedBooster)) return;
        popups.ShowPopupLater(PopupType.LimitedTimeBoosterEffect, popupInfo: new(PopupGroup.Basic, PopupPlacement.Map,
            PopupPlacementType.Info, "LimitedTimeBoosterEffect"));
    }

    protected override Node Build()
    {
        var settings = Player.Settings;
        settings.seenTimeLimitedBoosterInfo = true;
        settings.Save();
        var web = WebServiceController.Instance;
        web.Request(web.SavePlayerSettings(nameof(MyPlayerSave.seenTimeLimitedBoosterInfo)));
        var effects = Player.Currencies.BoosterEffects;
        float size = MathF.Min(200, 450f / Math.Max(1, effects.Count));  // small enough for all of them
        return new PopupCard(Text.Boosters("free_boosters"))
        {
            Children =
            [
                new SceneryWindow(430, new Node
                {
                    Layout = Layout.Row(20),
                    Children =
                    [
                        new StandingIcon("hourglass-done", 270),
                        .. effects.Select(effect =>
                            new StandingIcon(GameConstants.GetIconFor(effect.BoosterId), size) { Rotation = .1f }),
                    ],
                }),
                new Label(Text.Boosters("free_boosters_explained")) { FontSize = 54, MaxLines = 0 },
                new BigButton(Text.Misc("continue"), Close) { Name = "continue" },
            ],
        };
    }
}
