/// <summary>The base of tests that open simple popups in place of those of the game.</summary>
public abstract class PopupTestBase : GameTestBase
{
    protected static PopupManager Popups => PopupManager.Instance;
    /// <summary>What the popups and their buttons have reported.</summary>
    protected readonly List<string> log = [];

    private sealed class ClosablePopup : PopupBase
    {
        protected override Node Build() =>
            new Box { Size = 400, BlocksTouches = true, Children = [new Button { Name = "close", Size = 100 }] };
    }

    private sealed class BrokenPopup : PopupBase
    {
        protected override Node Build() => throw new InvalidOperationException("no tree");
    }

    protected PopupTestBase()
    {
        foreach (var type in new[] { PopupType.GamePause, PopupType.Settings, PopupType.Info })
            NodeFactory.Instance.Add(type + "Popup", () => new ClosablePopup());
        NodeFactory.Instance.Add("ComicPopup", () => new BrokenPopup());
    }

    /// <summary>Opens a popup, and notes when it begins to close and when it is gone.</summary>
    protected void Open(PopupType type, bool isOverCurrent = false) =>
        Popups.ShowPopupNow(type, null, () => log.Add($"{type} closes"), null, () =>
            log.Add($"{type} gone, top {Popups.GetCurrentPopupType()}"), isOverCurrent);

    protected PopupBase GetPopup(PopupType type) => Popups.RetrievePopupBaseByType(type)!;
}
