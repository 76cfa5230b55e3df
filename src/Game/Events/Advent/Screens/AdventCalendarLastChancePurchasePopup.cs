/*
 * Notes the product, the missed doors and their rewards when it is shown, then uses these for the
 * text, the tiles, the purchase and the windows opened afterwards. If midnight passes while it is
 * open, the offer therefore stays as the player saw it. The store answers through OnBought, which
 * takes the rewards from the controller and hands them on to be shown.
 */
namespace Zimoweave;

/// <summary>Offers all missed doors at once for money, when the calendar is nearly over.</summary>
public sealed class AdventCalendarLastChancePurchasePopup : PopupBase
{
    /// <summary>Null if there is nothing left to sell. The button then only closes the popup.</summary>
    private string? productId;
    /// <summary>
    /// Day numbers of the offered doors. For doors 2 and 5, the purchase gets the details "2,5",
    /// and OnBought later opens these two windows.
    /// </summary>
    private int[] missedDays = [];
    private List<Reward> offeredRewards = [];

    private static AdventCalendarController Advent => EventsManager.Get<AdventCalendarController>();

    protected override void AfterOnSnow(object? param)
    {
        productId = Advent.GetLastChanceProductId();
        missedDays = [.. Advent.GetMissedDays()];
        offeredRewards = Advent.GetMissedDoorRewards();
    }

    protected override Node Build() => new PopupCard(Text.LiveOps("advent_calendar_last_chance_title"))
    {
        CardColours = Advent.CardColours,
        Children =
        [
            new PopupText(Advent.GetText("last_chance", ("NUMBER1", missedDays.Length))),
            new TileRows(ZimoRewardsHolder.Combine(offeredRewards).AsList().Select(reward => new RewardTile(
                GameConstants.GetIconFor(reward.type, reward.amount), Numbers.Format(reward.amount)))),
            new TimePill(Advent),
            new BuyButton(ButtonText, Purchase) { Name = "buy", Width = 700 },
        ],
    };

    private string ButtonText =>
        productId == null ? Text.Misc("close") : PurchaseController.Instance.GetDisplayPrice(productId);

    private void Purchase()
    {
        if (productId == null)
        {
            Close();
            return;
        }
        PurchaseManager.PurchaseProduct(productId, $"popup_{Advent.NameForReports}_last_chance",
            "adventCalendarLastChancePopup", Advent.NameForReports, Advent.PlayerData.version, this, OnBought,
            skipDefaultHandle: true, productDescription: Advent.NameForReports + "_last_chance",
            rewards: offeredRewards, details: string.Join(',', missedDays));
    }

    /// <summary>
    /// Needs the calendar in the node tree to open its windows; otherwise the rewards wait for a
    /// popup of their own. As money was paid, even a single window opens without the camera moving
    /// to it.
    /// </summary>
    private void OnBought(bool success, StoreFailureReason reason, string product)
    {
        var rewards = Advent.TakePurchasedRewards();
        if (App.Current.Root.Find<AdventCalendarPopup>() is { } calendar)
            calendar.ShowPurchase(missedDays, rewards, isPaidWithMoney: true);
        else AdventCalendarPopup.ShowLater(new(rewards) { purchased = true });
    }
}
