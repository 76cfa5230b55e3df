/*
 * Turns events of the support service into the mark for unread messages and into analytics.
 * HandleSupportEvent only queues an event, and HandleOnGameThread later logs it, tells
 * SupportDeskManager of unread messages and sends a FeedbackSentEvent for the listed conversation
 * events.
 */
using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>Handles events of the support service, which may arrive on any thread.</summary>
public sealed class ZimoSupportEventsListener
{
    private static readonly HashSet<string> conversationEvents =
    [
        "conversationStart", "conversationEnd", "conversationResolved", "conversationRejected", "conversationReopened",
        "messageAdd",
    ];

    /// <summary>
    /// Fetched on construction, so that a thread of the service needn't look up the singleton.
    /// </summary>
    private readonly MainThreadDispatcher dispatcher = MainThreadDispatcher.Instance;

    public void HandleSupportEvent(string eventName, IReadOnlyDictionary<string, object> eventData) =>
        dispatcher.Enqueue(() => HandleOnGameThread(eventName, eventData));

    private static void HandleOnGameThread(string eventName, IReadOnlyDictionary<string, object> eventData)
    {
        var lines = eventData.Select(entry =>
            $"\nKey = {entry.Key}, Value = {JsonConvert.SerializeObject(entry.Value)}");
        DebugLogger.Log(LoggingTopic.Backend, eventName + string.Concat(lines));
        // Parsed from its text, whatever its type: 3 sets the mark, while 0 or a missing count
        // leaves it as it was.
        string count = $"{eventData.GetValueOrDefault("count")}";
        if (eventName == "receivedUnreadMessageCount" && int.TryParse(count, out int unread) && unread != 0)
            SupportDeskManager.Instance.MessagesLoaded(true);
        if (conversationEvents.Contains(eventName)) new FeedbackSentEvent(eventName).Send();
    }
}

public sealed class FeedbackSentEvent(string eventName)
    : BaseAnalitycsEvent("feedback_sent", "1-0-0", 100, ("kindra_event", eventName));
