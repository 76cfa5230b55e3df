namespace Zimoweave;

/// <summary>
/// A badge on a button's corner: what a tap costs or gives. By itself it tells the energy of a level.
/// </summary>
public class ButtonCornerWidget : Box
{
    private readonly Label text;
    private readonly Icon icon;

    public Consumable type { get; private set; }
    public int Cost { get; private set; }
    /// <summary>It takes what the player has won; energy comes back by itself.</summary>
    public bool Takes => Cost < 0 && type != Consumable.Energy;
    /// <summary>What serves for nothing but this game is none, as long as there is enough of it.</summary>
    public bool IsPrice => Takes
        && !(type is Consumable.Ticket or Consumable.ZimodokuJello && Player.Currencies.Get(type) >= -Cost);

    public ButtonCornerWidget(Consumable type = Consumable.Energy)
    {
        this.type = type;
        Loose = true;
        Anchor = Place.TopRight;
        Pivot = Place.Center;
        Offset = new(-30, 6);
        Height = 68;
        Radius = 34;
        Padding = (18, 0);
        Layout = Layout.Row(4);
        Fill = Palette.Glass;
        Shadow = 10;
        Children = [text = new Label { FontSize = 46, Weight = 800 }, icon = new Icon("high-voltage", 50)];
    }

    protected override void OnEnter()
    {
        Dress();
        if (text.Text.Length == 0) ShowLevelCost();
    }

    /// <summary>What a tap takes away. Of nothing it shows the energy of the next level again.</summary>
    public void SetCost(int cost)
    {
        Cost = Math.Abs(cost);
        if (Cost == 0) ShowLevelCost();
        else Show("-" + Cost);
    }

    /// <summary>A gain above 0, a price below, "free" at 0.</summary>
    public void SetWidgetManually(Consumable type, int value)
    {
        (this.type, Cost) = (type, value);
        Dress();
        Show(value == 0 ? Text.Misc("free") : value.ToString("+0;-0"));
    }

    public void SetPositiveAddValue(int valueAdding) => Show("+" + Math.Abs(valueAdding));

    protected virtual string Picture => GameConstants.GetIconFor(type);

    private void ShowLevelCost()
    {
        Cost = type == Consumable.Energy ? Game.GetLevelCost() : 0;
        Show("-" + Cost);
        Active = Cost > 0;
        if (type == Consumable.Energy && Player.Currencies.IsReducedEnergy)
            Until(Player.Currencies.GetReducedEnergyTimerExpireDate(), ShowLevelCost, clock: () => Util.DateUtcNow);
    }

    private void Show(string words) => (text.Text, Active) = (words, true);

    /// <summary>Its text is as dark as the edge of the button on which it sits.</summary>
    private void Dress()
    {
        text.Color = ((Parent as BigButton)?.Tone ?? Tone.Warm).Edge;
        icon.Picture = Picture;
    }
}

/// <summary>The seconds that a button gives.</summary>
public sealed class TimeButtonCornerWidget() : ButtonCornerWidget(Consumable.None)
{
    protected override string Picture => "stopwatch";

    /// <summary>At the left, since prices lie at the right; what films give hangs there, too.</summary>
    public static BigButton On(BigButton button, int seconds)
    {
        var gain = button.Add(new TimeButtonCornerWidget());
        if (button is not AdButton) (gain.Anchor, gain.Offset) = (Place.TopLeft, new(44, 5));
        gain.SetPositiveAddValue(seconds);
        return button;
    }
}
