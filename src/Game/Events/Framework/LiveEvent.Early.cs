namespace Zimoweave;

/// <summary>Of each kind, the player's part in the run before the one that is on, as it was when that began.</summary>
public sealed class EarlierRuns : SaveData<EarlierRuns>
{
    public Dictionary<string, string> Texts = [];
}

// The clock was wrong for a while, and a run began that is still to come: the one that is really on goes on where it
// was left, and so does the other when its time has come.
public abstract partial class LiveEvent<TConfig, TData>
{
    private static EarlierRuns Earlier => SaveSystem.GetData<EarlierRuns>();

    /// <summary>The player's record is of a run that hasn't begun yet, as far as device and server know.</summary>
    private bool IsEarly => Announced.Exists(run => run.Config.Version == PlayerData.version
        && run.Config.CustomConditions?.DateStart is { } begin && begin > Util.DateUtcNow
        && (Player.LastServerTimeUpdate == default || begin > Player.GetServerTime()));

    /// <summary>
    /// Puts the old run aside. None: the player wasn't in the new one before, or was done with it too early.
    /// </summary>
    private TData? Exchange()
    {
        bool isBack = IsEarly;
        var left = Earlier.Texts.TryGetValue(Kind, out string? text)
            ? (TData?)RecordText.Read(text, typeof(TData)) : null;
        Earlier.Texts[Kind] = RecordText.Write(PlayerData);
        Earlier.Save();
        return left?.version == EventData!.Version && (isBack || !left.ended) ? left : null;
    }
}
