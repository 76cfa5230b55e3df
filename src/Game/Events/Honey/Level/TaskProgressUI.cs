namespace Zimoweave;

/// <summary>Decides how a kind of task is shown in its row.</summary>
public interface ITaskSetup
{
    void Setup(TaskProgressUI row, float progress);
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
            FontSize = size * .54f, Weight = 800, OutlineColor = Palette.Paper, OutlineWidth = size * .12f,
        };
        Children = [progressImage, taskCurrency, checkmark, taskText];
    }

    public void SetStrategy(ITaskSetup strategy) => setupStrategy = strategy;
    public void Setup(float progress) => setupStrategy?.Setup(this, progress);
    public void SetTaskCurrency(string icon) => taskCurrency.IconName = icon;
    public void SetTaskText(string text) => taskText.Text = text;

    public bool IsComplete => checkmark.Active;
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
    public void Setup(TaskProgressUI row, float progress)
    {
        row.SetTaskCurrency(HarvestTheme.Current.IconOf(task.IconType));
        row.SetTaskText(Numbers.Format((int)progress));
        row.UpdateProgress(1 - progress / Math.Max(1, task.RequiredScore), isComplete: false);
    }
}
