namespace Zimoweave;

/// <summary>The way to the next cloud, and the package behind it. What is new runs into the bar.</summary>
public sealed class StormProgress : Node
{
    private readonly GenericProgressBar bar = new() { Height = 72, Colour = Palette.Grape };
    private readonly Icon energy = new("high-voltage", 96);
    private readonly float from, to;

    public StormProgress(StormEventController storm)
    {
        var data = storm.PlayerData;
        int cloud = data.cloudsCollected;
        var (now, needed) = storm.GetCurrentUiProgressData(cloud, data.energyCollected);
        (from, to) = (Math.Max(0, now - data.animationEnergy) / (float)needed, now / (float)needed);
        if (now < needed)                                       // else the rest belongs to the next cloud
        {
            data.animationEnergy = 0;
            data.Save();
        }
        var package = new RewardBoxSkin(130);
        package.SetupBoxSkin(RewardPackage.RankOf(cloud));
        bar.Add(new BarLabel($"{now}/{needed}"));
        (Width, Layout, Children) = (800, Layout.Row(14), [energy, bar, package]);
    }

    protected override void OnShow()
    {
        bar.SetProgres(from);
        if (to > from) Start(Run());
    }

    private Steps Run()
    {
        yield return Wait.Seconds(.45f);
        energy.Tween(.6f, t => energy.Scale = 1 + .25f * t, Ease.Punch(3));
        bar.ShiftProgress(to);
    }
}
