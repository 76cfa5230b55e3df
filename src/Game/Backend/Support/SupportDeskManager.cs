namespace Zimoweave;

/// <summary>
/// The people who help players: pages with answers, and a conversation. Without such a service its buttons stay hidden.
/// </summary>
public interface ISupportDesk
{
    /// <summary>From now on it hears of answers and conversations.</summary>
    void Tell(ZimoSupportEventsListener listener);
    void Login(IReadOnlyDictionary<string, string> user);
    /// <summary>The answer comes as an event.</summary>
    void RequestUnreadCount();
    void ShowConversation(IReadOnlyDictionary<string, object> config);
    void ShowFAQs(IReadOnlyDictionary<string, object> config);
}

/// <summary>The door to them. It tells who asks and where they are in the game.</summary>
public sealed class SupportDeskManager : PersistentSingleton<SupportDeskManager>
{
    private static ISupportDesk? Desk => Outside.Instance.SupportDesk;

    /// <summary>Whether there are messages that the player has not seen; told whenever it changes.</summary>
    public readonly Signal<bool> onMessagesLoaded = new();
    public bool haveNewMessages { get; private set; }

    public static bool HasDesk => Desk != null;
    public bool IsSupportDeskAvailable => Desk != null && Util.IsInternetEnabled;

    /// <summary>Once in each run of the game.</summary>
    public void Init()
    {
        Desk?.Tell(new ZimoSupportEventsListener());
        Desk?.Login(GetUserDetails());
        RequestUnreadCount();
    }

    /// <summary>Also at every visit of the map.</summary>
    public void RequestUnreadCount()
    {
        if (IsSupportDeskAvailable) Desk!.RequestUnreadCount();
    }

    /// <summary>Who has an answer waiting sees it at once.</summary>
    public void OpenSupportDesk()
    {
        if (haveNewMessages) ShowConversation();
        else Desk?.ShowFAQs(GetConversationConfig());
    }

    public void ShowConversation()
    {
        MessagesLoaded(false);
        Desk?.ShowConversation(GetConversationConfig());
    }

    public void MessagesLoaded(bool areNew)
    {
        haveNewMessages = areNew;
        onMessagesLoaded.Raise(areNew);
    }

    public static Dictionary<string, string> GetUserDetails() => new() { ["userId"] = Player.playerID };

    public static Dictionary<string, object> GetConversationConfig() => new()
    {
        ["tags"] = new List<string> { "foo", "bar" }, ["customIssueFields"] = SupportIssueFields.GetCifs(),
    };
}
