namespace Zimoweave;

// Sends progress, wallet, statistics and settings in a single call: after an outage, and when the player has chosen
// this device's progress. The records of live events are sent separately.
public sealed partial class WebServiceController
{
    private static readonly Bucket[] fullSaveBuckets =
        [Buckets.Progress, Buckets.Stash, Buckets.Stats, Buckets.Settings];

    /// <summary>
    /// Sends, in a single call, each of the <see cref="fullSaveBuckets"/> that the server doesn't have in its present
    /// state. First waits until everything is on the disk and none of them is being sent, because a bucket has only one
    /// call at a time.
    /// </summary>
    public Steps ForceSaveFullPlayer()
    {
        while (SaveSystem.HasUnsaved || bucketsInFlight.Overlaps(fullSaveBuckets)) yield return null;
        var pushes = fullSaveBuckets.Where(HasUnsentData).Select(bucket => (
            Bucket: bucket,
            UnsentItems: bucket.Marks.Unsent.ToDictionary(),
            Texts: bucket.GetTextsToSend(bucket.Items()))).ToArray();
        if (pushes.Length == 0) yield break;
        var call = new WebCall("forceSaveFullPlayer",
            [("id", Player.UniqueID), .. pushes.SelectMany(push => push.Bucket.Pack(push.Texts))])
        {
            IsPush = true, OnLost = () => Array.ForEach(pushes, push => push.Bucket.Marks.OnPushLost()),
        };
        if (!CheckCanSend(call)) yield break;
        bucketsInFlight.UnionWith(fullSaveBuckets);
        foreach (var (bucket, _, texts) in pushes) bucket.Marks.OnPushSent(texts, bucket.FindRecord);
        SaveSystem.WriteFlagged();  // after a kill, the next start must recognise these pushes as its own
        yield return Start(SendAndApply(call, reply =>
        {
            foreach (var (bucket, unsentItems, texts) in pushes)
                bucket.OnPushAccepted(texts, unsentItems, ReadTimestamp(reply));
        }));
        bucketsInFlight.ExceptWith(fullSaveBuckets);
    }

    /// <summary>
    /// False if the server already has the bucket. Sending it again could do harm, because the player may be on another
    /// device by now.
    /// </summary>
    private bool HasUnsentData(Bucket bucket) =>
        CanPush(bucket) && !bucket.Marks.IsAccepted(bucket.GetTexts(bucket.Items()));
}
