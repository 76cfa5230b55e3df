namespace Zimoweave;

// Two devices may have gone on with the same record, and neither has heard of the other. Of one run, the record that is
// further stays, as a whole: what it has paid belongs to how far it is.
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

    /// <param name="isTold">
    /// The server has heard of all that was done here. Then the other device has gone on from there, and if it is less
    /// far now, it has lost something.
    /// </param>
    internal virtual bool Outlasts(SaveData theirs, bool isTold) => RunNumber == theirs.RunNumber
        ? !isTold && Reached > theirs.Reached : OutlastsOlder && RunNumber > theirs.RunNumber;

    /// <summary>Puts what becomes of both in their place.</summary>
    internal SaveData Join(SaveData theirs, bool isTold)
    {
        var (stays, goes) = Outlasts(theirs, isTold) ? (this, theirs) : (theirs, this);
        if (stays.RunNumber == goes.RunNumber) stays.Unite(goes);
        stays.Save(saveOnline: false);
        return stays;
    }
}
