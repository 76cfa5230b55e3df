namespace Zimoweave;

/// <summary>An icon and a number that counts to its new value. Rewards fly to its <see cref="Icon"/>.</summary>
public class Counter : Box
{
    /// <summary>
    /// How long the number counts, in seconds. A payment counts fast, because the popup and often the counter close as
    /// soon as it has arrived.
    /// </summary>
    private const float GainSeconds = .9f, PaymentSeconds = .3f;

    private readonly Label number;
    private Tween? countTween;
    private double shownNumber;

    public readonly Icon Icon;

    public Counter(string icon, int value)
    {
        // The width is fixed, because one that follows the digits would make the counter shake.
        Width = 290;
        this.MakePill(96);
        Padding = new(10, 0, 34, 0);
        Layout = Layout.Row(12);
        AnimatesLayout = true;
        Icon = new Icon(icon, 86);
        number = new Label { FontSize = 54, Weight = 800, Width = Length.Fill };
        Children = [Icon, number];
        Set(value);
    }

    /// <summary>Shows the value at once.</summary>
    public void Set(int value)
    {
        countTween?.End();
        Show(value);
    }

    public void CountTo(int value)
    {
        double from = shownNumber;
        countTween?.End();
        if (IsVisible)
            countTween = Tween(value < from ? PaymentSeconds : GainSeconds, t => Show(from + (value - from) * t));
        else Show(value);
    }

    /// <summary>Lets the icon pulse, because something has just arrived.</summary>
    public void Bump() => Icon.Pulse(.22f, growth: .22f);

    protected virtual void Show(double value)
    {
        shownNumber = value;
        number.Text = Numbers.Format((int)Math.Round(value));
    }
}
