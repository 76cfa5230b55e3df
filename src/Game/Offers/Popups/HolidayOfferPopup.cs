/*
 * Sells the holiday sale on a card that takes avatars apart from the other rewards. The split only
 * affects the picture: the sale keeps its full list.
 */
namespace Zimoweave;

public sealed class HolidayOfferPopup() : OfferPopup("holidayOfferPopup", "holidayOfferPopup")
{
    private static HolidayOfferController Controller => EventsManager.Get<HolidayOfferController>();

    protected override ShopOffer? ShownOffer => Controller.Sale;
    protected override Card MakeCard(ShopOffer offer)
    {
        // The amount of an avatar reward is the avatar's number, not a count: amount 12 means
        // avatar 12.
        var avatars = offer.rewards.FindAll(reward => reward.type == Consumable.Avatar);
        var others = offer.rewards.FindAll(reward => reward.type != Consumable.Avatar);
        return new HolidayCard(Title, others, [.. avatars.Select(avatar => avatar.amount)], MakePayButton(),
            MakeTimeLeft(), Controller.Holiday);
    }
}
