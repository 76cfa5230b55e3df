namespace Zimoweave;

/// <summary>Decides how a kind of task is shown in its row.</summary>
public interface ITaskSetup
{
    /// <param name="missing">How much is still missing for the task.</param>
    void Setup(TaskProgressUI row, float missing);
}

/// <summary>
/// Shows a task as a jar that fills up, with the icon of what fills it and the amount that is missing.
/// </summary>
public sealed class TaskProgressUI : Node
{
    private readonly HoneyJar progressImage;
    private readonly Icon taskCurrency, checkmark;
    private readonly Label taskText;
    private ITaskSetup? setupStrategy;

    public TaskProgressUI(float size)
    {
        float height = size * 1.12f;
        Width = size;
        Height = height;
        progressImage = new HoneyJar(size, height, HarvestTheme.Current.Filling);
        taskCurrency = new Icon("blossom", size * .46f) { Offset = new(0, -size * .12f) };
        checkmark = new Icon("check-mark-button", size * .54f) { Offset = new(0, size * .04f), Active = false };
        taskText = new Label
        {
            IgnoresLayout = true, Anchor = Place.Bottom, Pivot = Place.Center, Offset = new(0, -size * .27f),
            FontSize = size * .54f, Weight = 800, OutlineColour = Palette.Paper, OutlineWidth = size * .12f,
        };
        Children = [progressImage, taskCurrency, checkmark, taskText];
    }

    public void SetStrategy(ITaskSetup strategy) => setupStrategy = strategy;
    /// <summary>Shows how much is still missing for the task.</summary>
    public void Setup(float missing) => setupStrategy?.Setup(this, missing);
    public void SetTaskCurrency(string icon) => taskCurrency.IconName = icon;
    public void SetTaskText(string text) => taskText.Text = text;

    public bool IsComplete => checkmark.Active;
    /// <summary>Fills the jar.</summary>
    /// <param name="progress">How full the jar is, from 0 to 1.</param>
    public void UpdateProgress(float progress, bool isComplete)
    {
        progressImage.Fill = progress;
        checkmark.Active = isComplete;
        taskCurrency.Active = !isComplete;
    }
}

/// <summary>Shows how much is missing for the next jar.</summary>
public sealed class RadizIvadureTaskSetup(RadizIvadureTask task) : ITaskSetup
{
    public void Setup(TaskProgressUI row, float missing)
    {
        row.SetTaskCurrency(HarvestTheme.Current.IconOf(task.IconType));
        row.SetTaskText(Numbers.Format((int)missing));
        row.UpdateProgress(1 - missing / Math.Max(1, task.RequiredScore), isComplete: false);
    }
}
