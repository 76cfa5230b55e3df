namespace Zimoweave;

/// <summary>
/// Opens after an update that has reset the player's progress. The popup gives coins for the levels that were already
/// played.
/// </summary>
public sealed class ResetProgressRewardPopup : PopupBase
{
    private int coins;

    protected override void AfterOnSnow(object? param)
    {
        coins = param as int?
            ?? throw new ArgumentException($"{popupType} needs a number of coins, not {param ?? "nothing"}");
        Player.Currencies.Increase(
            Consumable.Coin, coins, "reward_reset_progress_on_update", "reset_progress_reward_popup");
    }

    protected override Node Build() => new PopupCard(Text.Misc("fresh_start"))
    {
        Children =
        [
            new SceneryWindow(330, ZimoPose.Wave),
            new Label(Text.Misc("fresh_start_explained")) { FontSize = 54, MaxLines = 0 },
            new RewardTile("coin", "x" + Numbers.Format(coins)),
            new BigButton(Text.Misc("continue"), Close) { Name = "continue" },
        ],
    };
}
