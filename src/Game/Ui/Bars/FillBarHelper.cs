namespace Zimoweave;

/// <summary>A progress bar for a value out of a maximum, which reports when the value reaches certain marks.</summary>
public class FillBarHelper : Bar
{
    private const float TWEEN_SPEED = .5f;
    private List<float> sections = [];
    private int currentSectionIndex = -1;
    private Tween? tweener;

    public float maxValue { get; private set; } = 1;
    public float currentValue { get; private set; }

    /// <summary>
    /// Called when a mark is reached, with its index and its fraction of the bar: the first when the value changes, the
    /// second when the bar starts to move.
    /// </summary>
    public Action<int, float>? onSectionReached, onSectionReachedAnimated;

    public void SetupFillBar(float maxValue, float currentValue, List<float> sectionsPercentage)
    {
        this.maxValue = maxValue;
        this.currentValue = currentValue;
        sections = sectionsPercentage;
        Filled = currentValue / maxValue;
    }

    public void AddValue(float value)
    {
        Change(value);
        if (NextSection() is { } index) onSectionReached?.Invoke(index, sections[index]);
        Fill();
    }

    public void RemoveValue(float value)
    {
        Change(-value);
        Fill();
    }

    public void AddPercentage(float fraction)
    {
        Change(fraction * maxValue);
        Fill();
    }

    public void RemovePercentage(float fraction) => AddPercentage(-fraction);

    private void Change(float by) => currentValue = Math.Clamp(currentValue + by, 0, maxValue);

    /// <summary>Returns the index of the highest mark that was reached and not reported yet, or null.</summary>
    private int? NextSection()
    {
        int reached = sections.FindLastIndex(mark => currentValue >= maxValue * mark);
        return reached > currentSectionIndex ? reached : null;
    }

    private void Fill()
    {
        float from = Filled, way = currentValue / maxValue - from;
        tweener?.End();
        if (!IsVisible)
        {
            Filled = from + way;
            return;
        }
        tweener = Tween(TWEEN_SPEED, t =>
        {
            Filled = from + way * t;
            if (NextSection() is not { } index) return;
            onSectionReachedAnimated?.Invoke(index, sections[index]);
            currentSectionIndex = index;
        });
    }
}
