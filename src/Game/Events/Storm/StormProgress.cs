namespace Zimoweave;

/// <summary>
/// The progress bar towards the next cloud, with the cloud's package at its end. Energy that the player hasn't seen yet
/// fills the bar with an animation.
/// </summary>
public sealed class StormProgress : Node
{
    private const float StartDelay = .2f, FillSeconds = 1;
    /// <summary>Seconds from the popup's arrival until the bar has stopped filling.</summary>
    public const float Duration = StartDelay + FillSeconds;

    private readonly GenericProgressBar bar = new() { Height = 72, Colour = Palette.Grape };
    private readonly Icon energy = new("high-voltage", 96);
    private readonly BarLabel numbers = new();
    private readonly float from, to;
    private readonly int needed;

    /// <param name="fillsCompletely">True if the cloud has just gone: the bar then fills from its beginning to its
    /// end.</param>
    public StormProgress(StormEventController storm, bool fillsCompletely = false)
    {
        var data = storm.PlayerData;
        int cloud = data.cloudsCollected;
        (int spent, needed) = storm.GetCurrentUiProgressData(cloud, data.energyCollected);
        bool isDone = storm.IsSkyClear;
        int previouslySpent = spent;
        if (fillsCompletely) previouslySpent = 0;
        else if (storm.IsInProgress) previouslySpent = Math.Max(0, spent - data.animationEnergy);
        from = previouslySpent / (float)needed;
        to = spent / (float)needed;
        if (spent < needed)  // a full bar keeps the rest for the next cloud
        {
            data.animationEnergy = 0;
            data.Save();
        }
        var package = new RewardBoxSkin(130, RewardPackage.RankOf(cloud));
        if (!isDone) bar.Add(numbers);
        Width = 800;
        Layout = Layout.Row(14);
        Children = [energy, bar, isDone ? new Icon("check-mark-button", 96) : package];
    }

    protected override void OnShow()
    {
        bar.SetProgres(from);
        ShowNumbers();
        if (to > from) Start(FillBar());
    }

    private Steps FillBar()
    {
        yield return PopupBase.ArrivalAround(this);
        yield return Wait.Seconds(StartDelay);
        energy.Pulse(.6f, growth: .25f, swings: 3);
        bar.ShiftProgress(to, ShowNumbers, ShowNumbers, FillSeconds);
    }

    private void ShowNumbers() => numbers.Text = $"{MathF.Round(bar.FillProgress * needed)}/{needed}";
}
