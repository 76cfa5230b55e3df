namespace Zimoweave;

// Decides which record stays when the server has a copy from another device: this device's record, or that copy. It
// stays as a whole, because what it has paid belongs to its progress.
//
// - If only one device has changed the record, its version stays, even with less progress.
// - If both have changed it in the same run, the one with more progress stays. If both are equally far, it is the copy.
// - If both have changed it in different runs, the copy stays.
// - With ReplacesOlderRuns, the later of two different runs stays in any case.
public abstract partial class SaveData
{
    /// <summary>
    /// The number of the run, day or week to which the record belongs. Later ones have higher numbers.
    /// </summary>
    internal virtual long RunNumber => 0;
    /// <summary>The player's progress in that run. Higher is further.</summary>
    internal virtual long RunProgress => 0;
    /// <summary>
    /// True if a copy from an earlier run never replaces one from a later run, because the earlier run has nothing left
    /// to pay.
    /// </summary>
    internal virtual bool ReplacesOlderRuns => false;
    /// <summary>Adds what the player got on the other device in the same run and can't get again.</summary>
    internal virtual void AddGainsFrom(SaveData other) { }

    /// <summary>
    /// A text that is different after every change, even if the change brings no progress, such as a lost streak or a
    /// payment.
    /// </summary>
    internal virtual string Revision => $"{RunNumber} {RunProgress}";

    /// <summary>True if this record stays and the other device's record is dropped.</summary>
    /// <param name="lastServerRevision">The <see cref="Revision"/> of the record in the server's previous copy.</param>
    internal virtual bool Replaces(SaveData other, string? lastServerRevision)
    {
        bool isSameRun = RunNumber == other.RunNumber;
        if (ReplacesOlderRuns && !isSameRun) return RunNumber > other.RunNumber;
        if (Revision == lastServerRevision) return false;  // this record hasn't changed
        return other.Revision == lastServerRevision || isSameRun && RunProgress > other.RunProgress;
    }

    /// <summary>Merges the two records, saves the result and returns it.</summary>
    internal SaveData MergeWith(SaveData other, string? lastServerRevision)
    {
        bool staysHere = Replaces(other, lastServerRevision);
        var kept = staysHere ? this : other;
        var dropped = staysHere ? other : this;
        if (kept.RunNumber == dropped.RunNumber) kept.AddGainsFrom(dropped);
        kept.Save(saveOnline: false);
        return kept;
    }
}
