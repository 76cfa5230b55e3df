namespace Zimoweave;

// Sends everything at once: after an outage, and when the player has chosen this device's progress.
public sealed partial class WebServiceController
{
    private static readonly Bucket[] fullSaveBuckets =
        [Buckets.Progress, Buckets.Stash, Buckets.Stats, Buckets.Settings];

    /// <summary>
    /// Sends, in a single call, all of these buckets that the server doesn't have in their present state. First waits
    /// until everything is on the disk and none of the buckets is being sent, because no bucket may be sent twice at a
    /// time.
    /// </summary>
    public Steps ForceSaveFullPlayer()
    {
        while (SaveSystem.HasUnsaved || bucketsInFlight.Overlaps(fullSaveBuckets)) yield return null;
        var pushes = fullSaveBuckets.Where(HasUnsentData).Select(bucket => (
            Bucket: bucket,
            Items: bucket.Marks.Unsent.ToDictionary(),
            Texts: bucket.GetTextsToSend(bucket.Items()))).ToArray();
        if (pushes.Length == 0) yield break;
        var call = new WebCall("forceSaveFullPlayer",
            [("id", Player.UniqueID), .. pushes.SelectMany(push => push.Bucket.Pack(push.Texts))])
        {
            IsPush = true, OnLost = () => Array.ForEach(pushes, push => push.Bucket.Marks.OnPushLost()),
        };
        if (!CanSend(call)) yield break;
        bucketsInFlight.UnionWith(fullSaveBuckets);
        foreach (var (bucket, _, texts) in pushes) bucket.Marks.OnPushSent(texts, bucket.FindRecord);
        SaveSystem.WriteFlagged();
        yield return Start(Send(call, Success(call, reply =>
        {
            foreach (var (bucket, items, texts) in pushes) bucket.OnPushAccepted(texts, items, ReadTimestamp(reply));
        })));
        bucketsInFlight.ExceptWith(fullSaveBuckets);
    }

    /// <summary>
    /// False if the server already has the bucket. Sending it again could do harm, because the player may be on another
    /// device by now.
    /// </summary>
    private bool HasUnsentData(Bucket bucket) =>
        CanPush(bucket) && !bucket.Marks.IsAccepted(bucket.GetTexts(bucket.Items()));
}
