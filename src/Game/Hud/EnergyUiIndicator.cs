/*
 * Shows the player's energy as a level out of its maximum, read from the wallet on each refresh
 * and not stored here. Refresh runs every second from the loop that OnShow starts, and also as
 * soon as a consumable is added or spent. A tap leads to the popup for more energy only while the
 * wallet isn't full.
 */
namespace Zimoweave;

/// <summary>The player's energy, and the time until more of it comes. A tap asks for more.</summary>
public sealed class EnergyUiIndicator : ZimoButton
{
    private readonly Icon icon = new("high-voltage", 86);
    private readonly Label amount = new() { FontSize = 50, Weight = 800 }, countdown = new() { FontSize = 30, Color = Palette.Soft };

    /// <summary>Energy came back.</summary>
    public static Signal UpdateEnergyUi => Events<EnergyUiIndicator>.Get<Signal>();

    private static CurrenciesSave Wallet => GameManager.Instance.playerInfo.Currencies;

    public UiPopupInteraction PopupInteraction { get; private set; } = null!;

    public EnergyUiIndicator()
    {
        (Width, Height, Radius, Fill, Shadow) = (260, 96, 48, Palette.Glass, 16);
        (Padding, Layout) = (new(4, 0, 24, 0), Layout.Row(6));
        Children = [icon, new Node { Width = Length.Fill, Layout = Layout.Column(-10), Children = [amount, countdown] }];
        SetOnClickEvent(OpenFreeEnergyPopup);
    }

    protected override void OnEnter()
    {
        PopupInteraction = new UiPopupInteraction(this, exeptions: [PopupType.LevelPlay, PopupType.NoEnergy]);
        // Both handlers ignore what was added or spent, because Refresh reads the wallet itself.
        Listen(GameManager.OnConsumableAdded, (_, _) => Refresh());
        Listen(GameManager.OnConsumableSpent, (_, _) => Refresh());
        Flights.Instance.SetPlace(Consumable.Energy, icon);
    }

    protected override void OnShow() => Start(EverySecond());

    private Steps EverySecond()
    {
        while (true)
        {
            // Refreshes before the wait, so that the numbers are right at once and not a second
            // later.
            Refresh();
            yield return Wait.Seconds(1);
        }
    }

    /// <summary>
    /// A level of 3 with a maximum of 5 gives "3/5"; the countdown is hidden once the wallet is
    /// full.
    /// </summary>
    private void Refresh()
    {
        amount.Text = $"{Wallet.EnergyLevel}/{ConfigVariables.GetMaximumCurrency(Consumable.Energy)}";
        countdown.Active = !Wallet.IsEnergyFull;
    }

    private static void OpenFreeEnergyPopup()
    {
        if (!Wallet.IsEnergyFull && !PopupManager.Instance.IsPopupOpened(PopupType.Shop))
            PopupManager.Instance.ShowPopupNow(PopupType.NoEnergy);
    }
}
