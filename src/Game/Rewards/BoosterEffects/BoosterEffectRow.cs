namespace Zimoweave;

/// <summary>A row with all boosters that are free now, and a button that explains them.</summary>
public sealed class BoosterEffectRow : Node
{
    public BoosterEffectRow()
    {
        Layout = Layout.Row(20);
        if (BoosterEffect.AnyBoosterEffects()) BoosterEffect.ResetBoosterEffectLocalUses();
        var effects = Player.Currencies.BoosterEffects;
        Children =
        [
            .. effects.Select(effect => new BoosterEffectIcon(effect)),
            .. When(effects.Count > 0, () => new InfoButton(Explain, 84)),
        ];
        Active = effects.Count > 0;
    }

    private static void Explain() => PopupManager.Instance.ShowPopupNow(PopupType.LimitedTimeBoosterEffect,
        showOverCurrentPopup: true,
        popupInfo: new(PopupGroup.Basic, PopupPlacement.Map, PopupPlacementType.Info, "HotStreak"));

    protected override void OnEnter() =>
        Listen(BoosterEffectIcon.OnBoosterExpired, () => Active = BoosterEffect.AnyBoosterEffects());
}
