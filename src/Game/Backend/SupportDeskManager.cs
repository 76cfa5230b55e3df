namespace Zimoweave;

/// <summary>The door to the people who help players.</summary>
public sealed class SupportDeskManager : PersistentSingleton<SupportDeskManager>
{
    [NotBuiltYet("the support desk")] public bool IsSupportDeskAvailable => false;
    [NotBuiltYet("the support desk")] public void OpenSupportDesk() { }
    [NotBuiltYet("the support desk")] public void ShowConversation() { }
}
