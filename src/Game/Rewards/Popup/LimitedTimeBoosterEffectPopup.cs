namespace Zimoweave;

/// <summary>
/// What it means that a booster is free for a while. It comes once by itself, with the first of them.
/// </summary>
public sealed class LimitedTimeBoosterEffectPopup : PopupBase
{
    /// <summary>The player sees these gifts. If such a booster is new among them, it is explained after that.</summary>
    public static void ExplainFirst(List<Reward> gifts)
    {
        var popups = PopupManager.Instance;
        if (Player.Settings.seenTimeLimitedBoosterInfo || popups.IsPopupOpened(PopupType.LimitedTimeBoosterEffect)
            || !gifts.Exists(gift => gift.type == Consumable.TimeLimitedBooster)) return;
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
        float size = MathF.Min(200, 450f / Math.Max(1, effects.Count));             // there is room for all
        return new PopupCard(Text.Boosters("free_boosters"))
        {
            Children =
            [
                new PlaceWindow(430, new Node
                {
                    Layout = Layout.Row(20),
                    Children =
                    [
                        new Icon("hourglass-done", 270),
                        .. effects.Select(effect =>
                            new Icon(GameConstants.GetIconFor(effect.BoosterId), size) { Turn = .1f }),
                    ],
                }),
                new Label(Text.Boosters("free_boosters_explained")) { FontSize = 54, Lines = 0 },
                new BigButton(Text.Misc("continue"), Close) { Name = "continue" },
            ],
        };
    }
}
