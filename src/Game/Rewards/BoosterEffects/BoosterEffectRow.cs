/*
 * Builds one icon for each current booster effect when it is constructed, and hides itself if
 * there are none. Each icon counts down alone and signals its end, upon which the row checks
 * whether to stay.
 */
namespace Zimoweave;

/// <summary>A row with all boosters that are free now. A tap explains them.</summary>
public sealed class BoosterEffectRow : ZimoButton
{
    public BoosterEffectRow()
    {
        Width = Length.Fill;
        Height = 116;
        Radius = 48;
        Fill = Palette.Cream;
        Layout = Layout.Row(34);
        if (BoosterEffect.AnyBoosterEffects()) BoosterEffect.ResetBoosterEffectLocalUses();
        var effects = Player.Currencies.BoosterEffects;
        Children =
        [
            .. effects.Select(effect => new BoosterEffectIcon(effect)),
            new Icon("information", 48) { IgnoresLayout = true, Anchor = Place.TopRight, Offset = new(6, -10) },
        ];
        SetOnClickEvent(Explain);
        // Without effects, only the information icon would be left to show.
        Active = effects.Count > 0;
    }

    private static void Explain() => PopupManager.Instance.ShowPopupNow(PopupType.LimitedTimeBoosterEffect,
        showOverCurrentPopup: true,
        popupInfo: new(PopupGroup.Basic, PopupPlacement.Map, PopupPlacementType.Info, "HotStreak"));

    /// <summary>
    /// The expired icon has already hidden itself, so only the row's own visibility is decided
    /// here.
    /// </summary>
    protected override void OnEnter() =>
        Listen(BoosterEffectIcon.OnBoosterExpired, () => Active = BoosterEffect.AnyBoosterEffects());
}
