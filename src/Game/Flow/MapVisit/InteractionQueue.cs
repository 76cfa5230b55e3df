namespace Zimoweave;

/// <summary>
/// A queue of things that are still to happen, with at most one of each kind. The highest priority comes first, then
/// the oldest.
/// </summary>
public class CustomQueue
{
    private readonly List<ZimoInteraction> interactions = [];

    public int Count => interactions.Count;
    public bool HasInteraction() => Count > 0;
    public bool HasInteraction(object kind) => interactions.Exists(interaction => interaction.Kind.Equals(kind));

    public void AddInteraction(ZimoInteraction? interaction)
    {
        if (interaction != null && !HasInteraction(interaction.Kind)) interactions.Add(interaction);
    }

    public void RemoveInteraction(object kind)
    {
        interactions.RemoveAll(interaction => interaction.Kind.Equals(kind));
        DebugLogger.Log(LoggingTopic.Events, $"Removed map interaction of type: {(kind as Type)?.Name ?? kind}");
    }

    public void ClearAll() => interactions.Clear();

    public ZimoInteraction? PeekNext() => interactions.MaxBy(interaction => interaction.GetPriority());

    /// <summary>
    /// Runs the next thing. If it fails, it is dropped and the following one runs. Returns false if there was nothing
    /// to run: then nothing will call this method again.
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

    /// <summary>Runs everything that is waiting now, in the order in which it was added.</summary>
    public void RunAll()
    {
        foreach (var interaction in interactions.ToArray()) interaction.Run();
        ClearAll();
    }
}

/// <summary>The queue of everything that is due on the map. It lives as long as the app, but isn't saved.</summary>
public sealed class SaveableQueue : CustomQueue;

/// <summary>The queue of the start-up's steps. Each step starts the next one when it is finished.</summary>
public sealed class LoadingInteractionQueue(Action defaultFinish) : CustomQueue
{
    public void AddInteraction(ZimoLoadingInteraction interaction, Action? customFinish = null)
    {
        interaction.onFinish = customFinish ?? defaultFinish;
        base.AddInteraction(interaction);
    }
}
