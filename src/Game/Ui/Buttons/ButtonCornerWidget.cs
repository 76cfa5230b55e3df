namespace Zimoweave;

/// <summary>
/// A badge at the corner of a button that shows what a tap costs or gives. By default it shows the energy for the next
/// level.
/// </summary>
public class ButtonCornerWidget : Box
{
    private readonly Label text;
    private readonly Icon icon;

    public Consumable type { get; private set; }
    /// <summary>
    /// What a tap costs or gives. After SetWidgetManually, a price is below 0 and a gain above. Otherwise it is a cost,
    /// and never below 0.
    /// </summary>
    public int Cost { get; private set; }
    /// <summary>True if a tap costs something other than energy, which comes back by itself.</summary>
    public bool IsPayment => Cost < 0 && type != Consumable.Energy;
    /// <summary>
    /// True if the cost is a price that the player should think about. Tickets and jello, which serve only to play this
    /// one game, aren't, as long as the player has enough of them.
    /// </summary>
    public bool IsPrice => IsPayment && !IsPaidByTickets;
    private bool IsPaidByTickets =>
        type is Consumable.Ticket or Consumable.ZimodokuJello && Player.Currencies.Get(type) >= -Cost;

    public ButtonCornerWidget(Consumable type = Consumable.Energy)
    {
        this.type = type;
        IgnoresLayout = true;
        Anchor = Place.TopRight;
        Pivot = Place.Center;
        Offset = new(-30, 6);
        Height = 68;
        Radius = 34;
        Padding = (18, 0);
        Layout = Layout.Row(4);
        Fill = Palette.Glass;
        Shadow = 10;
        text = new Label { FontSize = 46, Weight = 800 };
        icon = new Icon("high-voltage", 50);
        Children = [text, icon];
    }

    protected override void OnEnter()
    {
        UpdateLook();
        if (text.Text.Length == 0) ShowLevelCost();
    }

    /// <summary>Shows what a tap costs. 0: the energy for the next level.</summary>
    public void SetCost(int cost)
    {
        Cost = Math.Abs(cost);
        if (Cost == 0) ShowLevelCost();
        else Show("-" + Cost);
    }

    /// <summary>Shows a gain (value above 0), a price (below 0) or the word "free" (0).</summary>
    public void SetWidgetManually(Consumable type, int value)
    {
        this.type = type;
        Cost = value;
        UpdateLook();
        Show(value == 0 ? Text.Misc("free") : value.ToString("+0;-0"));
    }

    /// <summary>Shows a gain of what the badge stands for already. The cost stays as it is.</summary>
    public void SetPositiveAddValue(int amount) => Show("+" + Math.Abs(amount));

    protected virtual string IconName => GameConstants.GetIconFor(type);

    private void ShowLevelCost()
    {
        if (type == Consumable.Energy && Game.IsEnergyOnHold)
        {
            SetWidgetManually(Consumable.Energy, 0);  // "free"
            return;
        }
        Cost = type == Consumable.Energy ? Game.GetLevelCost() : 0;
        Show("-" + Cost);
        Active = Cost > 0;
        if (type == Consumable.Energy && Player.Currencies.IsReducedEnergy)
            CountDownTo(Player.Currencies.GetReducedEnergyTimerExpireDate(), ShowLevelCost,
                clock: () => Util.DateUtcNow);
    }

    private void Show(string caption)
    {
        text.Text = caption;
        Active = true;
    }

    /// <summary>Colours the text in a dark shade of the button on which the badge sits, and shows the icon.</summary>
    private void UpdateLook()
    {
        text.Colour = ((Parent as BigButton)?.Tone ?? Tone.Warm).Fold;
        icon.IconName = IconName;
    }
}
