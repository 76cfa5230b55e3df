/*
 * Keeps the list of active types and raises a signal whenever one is added or removed, so that
 * badges can follow without asking again.
 */
namespace Zimoweave;

/// <summary>Remembers which buttons lead to something new.</summary>
public sealed class AttentionIndicatorSpawner
{
    private readonly List<AttentionIndicatorType> activeIndicators = [];
    public readonly Signal<AttentionIndicatorType> onIndicatorAdded = new(), onIndicatorRemoved = new();

    public bool IsIndicatorActive(AttentionIndicatorType type) => activeIndicators.Contains(type);

    public void Set(AttentionIndicatorType type, bool isActive)
    {
        if (isActive) AddIndicator(type);
        else RemoveIndicator(type);
    }

    public void AddIndicator(AttentionIndicatorType type)
    {
        // Keeps each type in the list once, so a single removal is enough, and repeated calls
        // raise no signal.
        if (IsIndicatorActive(type)) return;
        activeIndicators.Add(type);
        onIndicatorAdded.Raise(type);
    }

    public void RemoveIndicator(AttentionIndicatorType type)
    {
        if (activeIndicators.Remove(type)) onIndicatorRemoved.Raise(type);
    }
}
