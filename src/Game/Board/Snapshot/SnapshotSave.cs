namespace Zimoweave;

/// <summary>The saved boards of levels that were left in the middle.</summary>
public sealed class SnapshotSave : SaveData<SnapshotSave>
{
    public RegularSnapshot? RegularSnapshot;
    public NonStopSnapshot? NonStopSnapshot;
    public ZimodokuSnapshot? ZimodokuSnapshot;

    public void Init()
    {
        RegularSnapshot ??= new();
        ZimodokuSnapshot ??= new();
        NonStopSnapshot ??= new();
    }

    public void OverrideRegularSnapshot(RegularSnapshot snapshot) => RegularSnapshot = snapshot;
}
