/*
 * Confirms the name held in Param and has the controller store it; the current price decides
 * whether the button shows a cost and whether coins fly before the popup closes.
 */
namespace Zimoweave;

/// <summary>Asks whether the pet is to get its new name. The first one is free.</summary>
public sealed class RavudadeRenamePopup : PopupBase<string>
{
    private static RavudadeController Event => EventsManager.Get<RavudadeController>();

    protected override Node Build()
    {
        string label = Text.LiveOps("ravudade_rename");
        BigButton rename = Event.RenamePrice > 0 ? new PriceButton(label, Event.RenamePrice) : new BigButton(label);
        rename.SetOnClickEvent(() => Rename(rename));
        return new PopupCard(Text.LiveOps("ravudade_rename_title"))
        {
            CardColours = Event.CardColours,
            Children =
            [
                new PetPortrait(Event.PetType, Event.PlayerData.Age, 340),
                new Label(Param) { FontSize = 92, Weight = 800, Width = 760, IsPlainText = true },
                Event.RenamePrice > 0 ? new PetOffer(rename) : rename,
            ],
        };
    }

    private void Rename(Node button)
    {
        // Read before RenamePet runs: the first name is free, so a successful rename can change
        // the price, and the coin animation must match what this rename cost.
        bool isPaid = Event.RenamePrice > 0;
        if (!Event.RenamePet(Param)) ShopVisit.Open();
        else if (isPaid) WalletFlights.Instance.Spend(Consumable.Coin, button, Close);
        else Close();
    }
}
