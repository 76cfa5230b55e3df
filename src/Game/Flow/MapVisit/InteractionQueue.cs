namespace Zimoweave;

/// <summary>What is still to happen, at most one of each class: the highest priority first, then the oldest.</summary>
public class CustomQueue
{
    private readonly List<ZimoInteraction> interactions = [];

    public int Count => interactions.Count;
    public bool HasInteraction() => Count > 0;
    public bool HasInteraction(object kind) => interactions.Exists(i => i.Kind.Equals(kind));

    public void AddInteraction(ZimoInteraction? interaction)
    {
        if (interaction != null && !HasInteraction(interaction.Kind)) interactions.Add(interaction);
    }

    public void RemoveInteraction(object kind)
    {
        interactions.RemoveAll(i => i.Kind.Equals(kind));
        DebugLogger.Log(LoggingTopic.Events, $"Removed map interaction of type: {(kind as Type)?.Name ?? kind}");
    }

    public void ClearAll() => interactions.Clear();

    public ZimoInteraction? PeekNext() => interactions.MaxBy(i => i.GetPriority());

    /// <summary>
    /// Runs the next one; one that fails is dropped, and the one behind it runs. False: there was none, so nobody will
    /// ask for another.
    /// </summary>
    public bool RunNext()
    {
        while (PeekNext() is { } next)
        {
            interactions.Remove(next);
            try
            {
                next.Run();
                return true;
            }
            catch (Exception e)
            {
                Log.Error(e, next.GetType().Name);
            }
        }
        return false;
    }

    /// <summary>Runs everything that waits now, in the order in which it came.</summary>
    public void RunAll()
    {
        foreach (var one in interactions.ToArray()) one.Run();
        ClearAll();
    }
}

/// <summary>What is to happen on the map. It lives as long as the app.</summary>
public sealed class SaveableQueue : CustomQueue;

/// <summary>The steps of the start-up: each finishes by calling for the next.</summary>
public sealed class LoadingInteractionQueue(Action defaultFinish) : CustomQueue
{
    public void AddInteraction(ZimoLoadingInteraction interaction, Action? customFinish = null)
    {
        interaction.onFinish = customFinish ?? defaultFinish;
        base.AddInteraction(interaction);
    }
}
