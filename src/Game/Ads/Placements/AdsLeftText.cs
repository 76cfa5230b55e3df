namespace Zimoweave;

/// <summary>How many films for jello are left today, of how many: (1/2).</summary>
public sealed class AdsLeftText(AdFreeZimodokuJello offer) : Label
{
    protected override void OnShow() => Start(Refresh());

    private Steps Refresh()
    {
        while (true)
        {
            Text = $"({offer.AdsLeft}/{offer.AdsCap})";
            yield return Wait.RealSeconds(1);
        }
    }
}
