namespace Zimoweave;

/// <summary>
/// Shows on a play button how long levels still cost less energy: a bar that empties in steps, and the time left.
/// </summary>
public sealed class EnergyReductionBarUi : Box
{
    private const int BarSteps = 10;

    private readonly GenericProgressBar bar = new() { Width = 220, Height = 28, Colour = Palette.Sun };
    private readonly Label energyReductionTimerText = new() { FontSize = 40, Weight = 800, Width = 160 };

    private Countdown? countdown;

    private static CurrenciesSave Wallet => Player.Currencies;
    /// <summary>True if the next level will cost energy, but less than usual.</summary>
    public static bool IsDue => Wallet.IsReducedEnergy && !Game.IsEnergyOnHold;

    public EnergyReductionBarUi()
    {
        IgnoresLayout = true;
        Anchor = Place.Bottom;
        Pivot = Place.Center;
        Offset = new(0, -10);
        Height = 60;
        Radius = 30;
        Fill = Palette.Glass;
        Shadow = 10;
        Padding = new(24, 0, 20, 0);
        Layout = Layout.Row(12);
        Children = [bar, energyReductionTimerText];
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
