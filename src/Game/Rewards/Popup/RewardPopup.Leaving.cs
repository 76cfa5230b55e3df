namespace Zimoweave;

/// <summary>The way out: every reward flies to where it belongs.</summary>
public sealed partial class RewardPopup
{
    private static CoinsUiIndicator? Coins => App.Current.Root.Find<CoinsUiIndicator>();
    private static int CoinsHeld => GameManager.Instance.playerInfo.Currencies.Get(Consumable.Coin);
    private int CoinsGiven => param.rewards.classicRewards.Where(r => r.type == Consumable.Coin).Sum(r => r.amount);

    /// <summary>The coins are the player's already: the counter waits until they have flown to it.</summary>
    protected override void OnFocus() => Coins?.UpdateCoinUi(-Math.Min(CoinsGiven, CoinsHeld));

    private void DismissRewards()
    {
        continueButton.Active = false;
        Start(Leave());
        param.onContinue?.Invoke();
    }

    private Steps Leave()
    {
        using var block = BlockInput("rewards fly");
        var bag = Add(new Icon("backpack", 260)
        {
            Anchor = Place.Bottom, Offset = new(0, -120), Opacity = 0, Order = -1,
        });
        if (instantiatedRewardIcons.Exists(i => Target(i.type) == null))
            bag.Tween(.25f, t => (bag.Opacity, bag.Scale) = (t, t), Ease.Settle);
        Routine? last = null;
        foreach (var icon in instantiatedRewardIcons)
        {
            last = Start(Fly(icon, Target(icon.type), bag));
            yield return Wait.Seconds(.1f);
        }
        yield return last;
        Close(true);
    }

    private static Steps Fly(RewardIcon icon, Node? target, Icon bag)
    {
        var way = icon.ToLocal((target ?? bag).Center) - icon.Extent / 2;
        yield return icon.Tween(.5f, t =>
        {
            icon.Shift = way * t + new Vector2(0, 240 * t * (1 - t));
            icon.Scale = 1 - .7f * t;
        }, Ease.InOut);
        icon.Opacity = 0;
        if (target == null) bag.Tween(.2f, t => bag.Scale = 1 + .12f * t, Ease.Punch(1));
        else if (icon.type == Consumable.Coin)
            Coins?.CountTo(CoinsHeld);
    }

    /// <summary>
    /// The counter that a reward belongs to, if it is on the screen; everything else goes into the bag.
    /// </summary>
    private static Node? Target(Consumable type) => type switch
    {
        Consumable.Coin or Consumable.Bill or Consumable.Avatar =>
            Coins is { Shown: true, Shift.Y: 0 } coins ? coins.Icon : null,
        _ => null,
    };
}
