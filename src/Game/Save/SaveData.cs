using Newtonsoft.Json.Linq;

namespace Zimoweave;

/// <summary>
/// Something of the player's that is kept: the save system holds one of each class and writes its fields.
/// </summary>
public abstract partial class SaveData
{
    /// <summary>What its text held beyond this version's understanding: it is written again as it was.</summary>
    internal JObject? Unread;

    /// <summary>Has the record written at the end of this frame.</summary>
    public virtual void Save(bool saveOnline = true) => SaveSystem.Save(this, false);

    /// <summary>What is written: a record may leave out what it gets anew at every start.</summary>
    internal virtual SaveData ForStore() => this;

    /// <summary>
    /// The clock had been ahead, and time took something from this record: it takes that back. What was won since stays.
    /// </summary>
    /// <param name="before">As it was until then. Usually that goes on, and this one when its time has come.</param>
    internal virtual void TakeBack(SaveData before)
    {
        Lapsed.PutOff(this);
        before.Save();
    }

    /// <summary>Takes the record out of the store.</summary>
    public virtual void Clear() => SaveSystem.Clear(this);
}

/// <summary>The base of a record class.</summary>
public abstract class SaveData<T> : SaveData where T : SaveData<T>;
