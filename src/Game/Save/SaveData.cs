namespace Zimoweave;

/// <summary>
/// Something of the player's that is kept: the save system holds one of each class and writes its fields.
/// </summary>
public abstract class SaveData
{
    /// <summary>Has the record written at the end of this frame.</summary>
    public virtual void Save(bool saveOnline = true) => SaveSystem.Save(this, false);

    /// <summary>Takes the record out of the store.</summary>
    public virtual void Clear() => SaveSystem.Clear(this);
}

/// <summary>The base of a record class.</summary>
public abstract class SaveData<T> : SaveData where T : SaveData<T>;
