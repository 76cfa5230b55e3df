using System.Globalization;

namespace Zimoweave;

// The player may have everything deleted that the server keeps of them.
public sealed partial class WebServiceController
{
    /// <summary>Asks for it (1), or takes it back (0). Only what the server has confirmed holds here, too.</summary>
    public Steps RequestDataDeletion(int flag)
    {
        if (lockWebRequest) yield return Start(CheckDatabaseAvailability());
        var call = new WebCall("requestDataDeletion", ("id", Player.UniqueID), ("deleteFlag", $"{flag}"));
        yield return Start(Send(call, Success(call, reply =>
        {
            if (flag > 0 || Player.DeleteFlag != Deleted) Player.DeleteFlag = flag;      // done is done
            if (flag < 1) Player.TimeUntilDeleted = DateTime.MaxValue;
            else ReadDeletionTime(reply);
            new DataDeletionRequestEvent().Send();
        })));
    }

    /// <summary>The deletion flag when it is done.</summary>
    private const int Deleted = 2;

    /// <summary>
    /// What was deleted stays deleted until the player plays on. Then the server gets all of it again: a part would be
    /// taken for the whole by another device.
    /// </summary>
    private void PlayOnAfterDeletion()
    {
        if (Player.DeleteFlag != Deleted) return;
        Player.DeleteFlag = 0;
        OweEverything();
        Request(ForceSaveFullPlayer(), SendLeftovers);
    }

    public Steps CheckDataDeletion()
    {
        var call = new WebCall("checkDataDeletion", ("id", Player.UniqueID));
        return Send(call, Success(call, reply =>
        {
            if (reply.TryGetValue("deleteFlag", out string? flag))
                Player.DeleteFlag = int.Parse(flag, CultureInfo.InvariantCulture);
            if (reply.ContainsKey("deleteTimestamp")) ReadDeletionTime(reply);
        }));
    }

    /// <summary>Drops the server's copy at once: for testers.</summary>
    public Steps DeleteAllProgress()
    {
        var call = new WebCall("deleteAllProgress", ("id", Player.UniqueID)) { WhileLocked = true };
        return Send(call, Success(call, () => { },
            $"deleteAllProgress successful for id {MyPlayer.Shortened(Player.UniqueID)}", "deleteAllProgress error: "));
    }

    /// <summary>It is done at eight in the morning, UTC, of the day after the request.</summary>
    private static void ReadDeletionTime(Dictionary<string, string> reply) => Log.Guard(() =>
    {
        long seconds = long.Parse(reply["deleteTimestamp"], CultureInfo.InvariantCulture);
        Player.TimeUntilDeleted = DateTimeOffset.FromUnixTimeSeconds(seconds).UtcDateTime.Date.AddDays(1).AddHours(8);
    }, "deleteTimestamp");
}

public sealed class DataDeletionRequestEvent() : BaseAnalitycsEvent(AnalyticsRoad.Farewell, "1-0-0", 100);
