namespace Zimoweave;

/// <summary>
/// The support service, with help pages and a conversation with the support team. Without such a service its buttons
/// stay hidden.
/// </summary>
public interface ISupportDesk
{
    /// <summary>Sets the listener that is told about new messages and conversations.</summary>
    void SetListener(ZimoSupportEventsListener listener);
    void Login(IReadOnlyDictionary<string, string> user);
    /// <summary>Asks for the number of unread messages. The answer comes as an event.</summary>
    void RequestUnreadCount();
    void ShowConversation(IReadOnlyDictionary<string, object> config);
    void ShowFAQs(IReadOnlyDictionary<string, object> config);
}

/// <summary>Opens the support service, and tells it who the player is and where they are in the game.</summary>
public sealed class SupportDeskManager : PersistentSingleton<SupportDeskManager>
{
    private static ISupportDesk? Desk => ExternalServices.Instance.SupportDesk;

    /// <summary>Tells whether there are unread messages. Raised whenever that may have changed.</summary>
    public readonly Signal<bool> onMessagesLoaded = new();
    public bool haveNewMessages { get; private set; }

    public static bool HasDesk => Desk != null;
    public bool IsSupportDeskAvailable => Desk != null && Util.IsInternetEnabled;

    /// <summary>Called once in each run of the game.</summary>
    public void Init()
    {
        Desk?.SetListener(new ZimoSupportEventsListener());
        Desk?.Login(GetUserDetails());
        RequestUnreadCount();
    }

    /// <summary>Asks whether there are unread messages. Called at the start and at every visit of the map.</summary>
    public void RequestUnreadCount()
    {
        if (IsSupportDeskAvailable) Desk!.RequestUnreadCount();
    }

    /// <summary>Opens the conversation if there are unread messages, otherwise the help pages.</summary>
    public void OpenSupportDesk()
    {
        if (haveNewMessages) ShowConversation();
        else Desk?.ShowFAQs(GetConversationConfig());
    }

    public void ShowConversation()
    {
        MessagesLoaded(false);  // the player reads them now
        Desk?.ShowConversation(GetConversationConfig());
    }

    /// <summary>Notes whether there are unread messages.</summary>
    public void MessagesLoaded(bool hasNewMessages)
    {
        haveNewMessages = hasNewMessages;
        onMessagesLoaded.Raise(hasNewMessages);
    }

    public static Dictionary<string, string> GetUserDetails() => new() { ["userId"] = Player.playerID };

    /// <summary>Returns what the support service gets with each conversation. The tags are always the same.</summary>
    public static Dictionary<string, object> GetConversationConfig() => new()
    {
        ["tags"] = new List<string> { "foo", "bar" }, ["customIssueFields"] = SupportIssueFields.GetCifs(),
    };
}
