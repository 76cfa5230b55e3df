using System.Globalization;

namespace Zimoweave;

// Requests for deleting everything that the server keeps about the player.
public sealed partial class WebServiceController
{
    /// <summary>The value of the deletion flag after the data has been deleted.</summary>
    private const int DeletedFlag = 2;

    /// <summary>
    /// Requests the deletion (1) or cancels it (0). The flag only changes here after the server has confirmed it.
    /// </summary>
    public Steps RequestDataDeletion(int flag)
    {
        if (lockWebRequest) yield return Start(CheckDatabaseAvailability());
        var call = new WebCall("requestDataDeletion", ("id", Player.UniqueID), ("deleteFlag", $"{flag}"));
        yield return Start(SendAndApply(call, reply =>
        {
            if (flag > 0 || Player.DeleteFlag != DeletedFlag) Player.DeleteFlag = flag;  // can't be cancelled once done
            if (flag < 1) Player.TimeUntilDeleted = DateTime.MaxValue;
            else ReadDeletionTime(reply);
            new DataDeletionRequestEvent().Send();
        }));
    }

    /// <summary>
    /// Sends everything to the server again when the player goes on after a deletion. Another device would take a part
    /// of the data for all of it.
    /// </summary>
    private void ResendAfterDeletion()
    {
        if (Player.DeleteFlag != DeletedFlag) return;
        Player.DeleteFlag = 0;
        MarkEverythingUnsent();
        Request(ForceSaveFullPlayer(), SendUnsent);
    }

    public Steps CheckDataDeletion()
    {
        var call = new WebCall("checkDataDeletion", ("id", Player.UniqueID));
        return SendAndApply(call, reply =>
        {
            if (reply.TryGetValue("deleteFlag", out string? flag))
                Player.DeleteFlag = int.Parse(flag, CultureInfo.InvariantCulture);
            if (reply.ContainsKey("deleteTimestamp")) ReadDeletionTime(reply);
        });
    }

    /// <summary>Deletes the server's copy at once. For testers.</summary>
    public Steps DeleteAllProgress()
    {
        var call = new WebCall("deleteAllProgress", ("id", Player.UniqueID)) { IgnoresLock = true };
        return SendAndApply(call, () => { },
            $"deleteAllProgress successful for id {MyPlayer.ShortenId(Player.UniqueID)}", "deleteAllProgress error: ");
    }

    /// <summary>Reads when the data will be deleted: at 8:00 UTC on the day after the request.</summary>
    private static void ReadDeletionTime(Dictionary<string, string> reply) => Log.Guard(() =>
    {
        long seconds = long.Parse(reply["deleteTimestamp"], CultureInfo.InvariantCulture);
        Player.TimeUntilDeleted = DateTimeOffset.FromUnixTimeSeconds(seconds).UtcDateTime.Date.AddDays(1).AddHours(8);
    }, "deleteTimestamp");
}

public sealed class DataDeletionRequestEvent() : BaseAnalitycsEvent(AnalyticsGateway.DeletionEvent, "1-0-0", 100);
