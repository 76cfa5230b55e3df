namespace Zimoweave;

/// <summary>How long something can wait that wants to be seen on the map.</summary>
public enum Patience
{
    /// <summary>A result, a prize that is owed, what the player has asked for: it comes on this visit.</summary>
    None,
    /// <summary>What comes once, such as an invitation: until nothing else has come on a visit.</summary>
    Visit,
    /// <summary>News: until the visit before was free, too.</summary>
    Rest,
}

/// <summary>
/// What is to happen on the map. Between two puzzles one thing comes by itself, and after it the player rests for a
/// visit. What can wait stays here meanwhile, and comes first when it has waited longest. It lives as long as the app.
/// </summary>
public sealed class SaveableQueue : CustomQueue
{
    private int visit;
    private bool hasCome, isRest;

    /// <summary>May something come now that can wait so long?</summary>
    public bool HasRoomFor(Patience patience) =>
        patience == Patience.None || !hasCome && !(isRest && patience == Patience.Rest);

    /// <summary>The player leaves the map: whatever is still to come, comes on another visit.</summary>
    public void EndVisit()
    {
        foreach (var one in Interactions.Where(one => one.Lapses).ToArray()) RemoveInteraction(one.Kind);
        visit++;
        (isRest, hasCome) = (hasCome, false);
    }

    /// <summary>
    /// This visit has had its thing. What comes beside the queue says so itself, such as a place that comes alive.
    /// </summary>
    public void TakeVisit() => hasCome = true;

    /// <summary>One that can wait less takes the place of one that can wait longer.</summary>
    public override void AddInteraction(ZimoInteraction? interaction)
    {
        if (interaction != null && interaction.Patience < Find(interaction.Kind)?.Patience) Renew(interaction);
        else Add(interaction, visit);
    }

    /// <summary>It takes the place of its kind, as if it had waited as long, unless that one can wait less.</summary>
    public void Renew(ZimoInteraction interaction)
    {
        var same = Find(interaction.Kind);
        if (same?.Patience < interaction.Patience) return;
        RemoveInteraction(interaction.Kind);
        Add(interaction, same?.Since ?? visit);
    }

    /// <summary>Who has found alone what could wait needn't be shown it.</summary>
    public void Forget(object kind)
    {
        if (Find(kind)?.Patience > Patience.None) RemoveInteraction(kind);
    }

    private void Add(ZimoInteraction? interaction, int since)
    {
        interaction?.Since = since;
        base.AddInteraction(interaction);
    }

    public override ZimoInteraction? PeekNext() => Interactions.Where(one => HasRoomFor(one.Patience))
        .MaxBy(one => (-(int)one.Patience, one.Patience == Patience.None ? 0 : -one.Since, one.GetPriority()));

    public override bool RunNext()
    {
        bool hasRun = base.RunNext();
        if (PopupManager.Instance.IsAnyPopupOpened()) TakeVisit();
        return hasRun;
    }
}
