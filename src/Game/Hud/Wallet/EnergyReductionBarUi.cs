namespace Zimoweave;

/// <summary>Shows how long levels still cost less energy: a bar that empties in steps, and the time left.</summary>
public sealed class EnergyReductionBarUi : Box
{
    private const int BarSteps = 10;

    private readonly GenericProgressBar bar = new() { Width = 420, Height = 34, Colour = Palette.Sun };
    private readonly Label energyReductionTimerText = new() { FontSize = 40, Weight = 800, Width = 210 };

    private Countdown? countdown;

    private static CurrenciesSave Wallet => Player.Currencies;
    /// <summary>True if the next level will cost energy, but less than usual.</summary>
    public static bool IsDue => Wallet.IsReducedEnergy && !Game.IsEnergyOnHold;

    public EnergyReductionBarUi()
    {
        Height = 92;
        Radius = 46;
        Fill = Palette.Mist;
        Padding = (28, 0);
        Layout = Layout.Row(16);
        Children = [new Icon("high-voltage", 66), bar, energyReductionTimerText];
    }

    protected override void OnShow()
    {
        countdown?.End();
        var end = Wallet.GetReducedEnergyTimerExpireDate();
        countdown = CountDownTo(end, () => Active = false, ShowTimeLeft, () => Util.DateUtcNow);
    }

    private void ShowTimeLeft(TimeSpan timeLeft)
    {
        energyReductionTimerText.Text = Util.TimeSpanToString(timeLeft);
        int step = Math.Clamp((int)Math.Round(Wallet.GetReducedEnergyPercentage() * BarSteps - 1), 0, BarSteps - 1);
        bar.SetProgres(step / (BarSteps - 1f));
    }
}
