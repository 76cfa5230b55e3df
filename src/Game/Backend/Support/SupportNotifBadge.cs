namespace Zimoweave;

/// <summary>Marks the buttons that lead to the support service while there are unread messages.</summary>
public sealed class SupportNotifBadge : Badge
{
    public SupportNotifBadge() : base("!") { }

    protected override void OnEnter()
    {
        Listen(SupportDeskManager.Instance.onMessagesLoaded, show => Active = show);
        Active = SupportDeskManager.Instance.haveNewMessages;
    }
}
