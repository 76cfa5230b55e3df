namespace Zimoweave;

// Two devices may have gone on with the same record, and neither has heard of the other. One record stays, as a whole:
// what it has paid belongs to how far it is. If only one device has gone on, forward or back, it is that one's; else it
// is the further one.
public abstract partial class SaveData
{
    /// <summary>The run, day or week of which it tells. A later one has a higher number.</summary>
    internal virtual long RunNumber => 0;
    /// <summary>How far the player has come in it.</summary>
    internal virtual long Reached => 0;
    /// <summary>An earlier run has nothing left to pay: no copy of it takes the place of a later one.</summary>
    internal virtual bool OutlastsOlder => false;
    /// <summary>Takes in what the other device has had in the same run, and can't be had again.</summary>
    internal virtual void Unite(SaveData other) { }

    /// <summary>Another text after every step, also one that leads no further: a lost row, a payment.</summary>
    internal virtual string Stand => $"{RunNumber} {Reached}";

    /// <param name="told">Where it stood in what the server had until now.</param>
    internal virtual bool Outlasts(SaveData theirs, string? told)
    {
        bool isSame = RunNumber == theirs.RunNumber;
        return OutlastsOlder && !isSame ? RunNumber > theirs.RunNumber
            : Stand != told && (theirs.Stand == told || isSame && Reached > theirs.Reached);
    }

    /// <summary>Puts what becomes of both in their place.</summary>
    internal SaveData Join(SaveData theirs, string? told)
    {
        var (stays, goes) = Outlasts(theirs, told) ? (this, theirs) : (theirs, this);
        if (stays.RunNumber == goes.RunNumber) stays.Unite(goes);
        stays.Save(saveOnline: false);
        return stays;
    }
}
