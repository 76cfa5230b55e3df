namespace Zimoweave;

/// <summary>A progress bar for a value out of a maximum, which reports when the value reaches certain marks.</summary>
public class FillBarHelper : Bar
{
    /// <summary>The seconds that the bar takes to fill.</summary>
    private const float TWEEN_SPEED = .5f;
    /// <summary>The marks, as fractions of the maximum, in ascending order.</summary>
    private List<float> sections = [];
    /// <summary>The index of the last mark that onSectionReachedAnimated has reported; -1: none.</summary>
    private int currentSectionIndex = -1;
    private Tween? tweener;

    public float maxValue { get; private set; } = 1;
    public float currentValue { get; private set; }

    /// <summary>
    /// Called when a mark is reached, with its index and its fraction of the bar: the first when the value changes, the
    /// second when the bar starts to move.
    /// </summary>
    public Action<int, float>? onSectionReached, onSectionReachedAnimated;

    /// <summary>Sets everything at once. The marks are fractions of the maximum, not percents.</summary>
    public void SetupFillBar(float maxValue, float currentValue, List<float> sectionsPercentage)
    {
        this.maxValue = maxValue;
        this.currentValue = currentValue;
        sections = sectionsPercentage;
        Filled = currentValue / maxValue;
    }

    public void AddValue(float value)
    {
        ChangeValue(value);
        if (FindReachedSection() is { } reached) onSectionReached?.Invoke(reached, sections[reached]);
        AnimateFill();
    }

    public void RemoveValue(float value)
    {
        ChangeValue(-value);
        AnimateFill();
    }

    /// <summary>Adds a fraction of the maximum. Unlike AddValue, this doesn't call onSectionReached.</summary>
    public void AddPercentage(float fraction)
    {
        ChangeValue(fraction * maxValue);
        AnimateFill();
    }

    public void RemovePercentage(float fraction) => AddPercentage(-fraction);

    private void ChangeValue(float difference) => currentValue = Math.Clamp(currentValue + difference, 0, maxValue);

    /// <summary>
    /// Returns the index of the highest mark that the value has reached. Null: none, or onSectionReachedAnimated has
    /// reported it already.
    /// </summary>
    private int? FindReachedSection()
    {
        int reached = sections.FindLastIndex(mark => currentValue >= maxValue * mark);
        return reached > currentSectionIndex ? reached : null;
    }

    private void AnimateFill()
    {
        float from = Filled, distance = currentValue / maxValue - from;
        tweener?.End();
        if (!IsVisible)
        {
            Filled = from + distance;
            return;
        }
        tweener = Tween(TWEEN_SPEED, t =>
        {
            Filled = from + distance * t;
            if (FindReachedSection() is not { } reached) return;
            onSectionReachedAnimated?.Invoke(reached, sections[reached]);
            currentSectionIndex = reached;
        });
    }
}
