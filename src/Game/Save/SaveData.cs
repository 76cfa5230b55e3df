using Newtonsoft.Json.Linq;

namespace Zimoweave;

/// <summary>
/// The base of everything that is saved for the player. The save system holds one record of each class and writes its
/// fields.
/// </summary>
public abstract partial class SaveData
{
    /// <summary>The parts of the saved text that this version can't read. They are written again unchanged.</summary>
    internal JObject? UnreadableParts;

    /// <summary>
    /// Saves the record on this device at the end of this frame. A few classes, above all the records of live events,
    /// override this to send the record to the server, too. For others, call <see
    /// cref="WebServiceController.Upload"/>.
    /// </summary>
    /// <param name="saveOnline">False if the record isn't sent. Only the classes that send themselves use this.</param>
    public virtual void Save(bool saveOnline = true) => SaveSystem.Save(this, false);

    /// <summary>Returns the record to write. A record may leave out what it gets anew at every start.</summary>
    internal virtual SaveData PrepareForSaving() => this;

    /// <summary>
    /// Called when it turns out that the device's clock was ahead. Gives back what the record has lost only because
    /// time seemed to have passed. What was won since stays.
    /// </summary>
    /// <param name="before">The record as it was before the clock went ahead. Usually it continues, and the current one
    /// comes back when its time has come.</param>
    internal virtual void UndoClockError(SaveData before)
    {
        Lapsed.Postpone(this);
        before.Save();
    }

    /// <summary>Deletes the record from the save.</summary>
    public virtual void Clear() => SaveSystem.Clear(this);
}

/// <summary>
/// The class from which record classes derive, as in <c>LevelsSave : SaveData&lt;LevelsSave&gt;</c>. It adds nothing to
/// <see cref="SaveData"/>.
/// </summary>
public abstract class SaveData<T> : SaveData where T : SaveData<T>;
