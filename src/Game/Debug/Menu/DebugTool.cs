namespace Zimoweave;

/// <summary>The debug menu for testers. It exists only while debugging is active; players never see it.</summary>
public sealed partial class DebugTool : PersistentSingleton<DebugTool>
{
    private const string Blocker = "testers";

    private DebugPages? pages;
    private DebugMenu? menu;
    private HiddenDebugTool? hiddenToolButton;
    private bool isFirstPage;
    private bool timeScaleChanged;
    /// <summary>The speed of the game before a tester changed it; -1 if nobody has.</summary>
    private float timeScaleBeforeChanges = -1;

    /// <summary>The text that the tester has typed to search for a row.</summary>
    internal string SearchText { get; private set; } = "";

    /// <summary>
    /// The stored choices of testers. They are read again each time, because a damaged or deleted record is replaced by
    /// a new object.
    /// </summary>
    public DebugSave PersistentData => SaveSystem.GetData<DebugSave>();
    public bool IsOpen => menu != null;

    private DebugPages Pages => pages ??= new();
    private static Scenes Scene => ZimoSceneManager.Instance.GetActiveScene();
    private static bool IsInLevel => Scene is Scenes.GameScene or Scenes.GameSceneZimodoku;

    protected override void OnInstanceSet()
    {
        if (!DebugLogger.IsDebugActive) return;
        DebugLogger.Log(LoggingTopic.Misc, "DebugTool initializing...");
        Log.Listener = OnDebugLog;
        hiddenToolButton = App.Current.Root.Add(new HiddenDebugTool());
        App.Current.Root.Add(new DebugOverlay(this));
        Listen(SceneBase.onSceneChange, _ => hiddenToolButton.ChangeOpacity());
    }

    // ---- opening and closing
    public void ToggleTestingTools()
    {
        Log.Error("ToggleTestingTools");
        if (menu is { } open)
        {
            menu = null;
            open.Remove();
        }
        else
        {
            menu = App.Current.Root.Add(new DebugMenu(this));
            LoadTestMethods(0);
            menu.ShowConsoleTab(0);
        }
        if (IsOpen || IsInLevel || Scene == Scenes.GameSceneZimoClash)
            InputBlockerController.BlockInput(IsOpen, Blocker, BlockerType.Board);
        if (hiddenToolButton != null) hiddenToolButton.Active = !IsOpen;
    }

    public void CloseTestingTools() => ToggleTestingTools();

    /// <summary>Closes the menu after a row has done its work, unless the row wants it to stay.</summary>
    internal void OnRowDone(NamedAction row)
    {
        if (IsOpen && !row.Stays) ToggleTestingTools();
    }

    // ---- pages
    /// <summary>Shows a page by its number. In a level, the rows about levels come first.</summary>
    public void LoadTestMethods(int section)
    {
        var page = Pages.GetSection(section);
        SearchText = "";
        isFirstPage = section == 0;
        menu?.Show(page.Title, IsInLevel ? Pages.Level.Rows.Concat(page.Rows) : page.Rows);
    }

    public void LoadTestMethods(DebugPage page) => LoadTestMethods(Pages.GetSectionNumber(page));

    /// <summary>Shows rows that are not part of the normal pages.</summary>
    public void ShowMenu(DebugPage page) => ShowMenu(page.Title, page.Rows);

    private void ShowMenu(string title, IEnumerable<NamedAction> rows)
    {
        isFirstPage = false;
        menu?.Show(title, rows);
    }

    /// <summary>Shows the rows of all pages whose names contain the text.</summary>
    internal void Search(string word)
    {
        if (word.Trim() == "")
        {
            LoadTestMethods(0);
            return;
        }
        SearchText = word;
        ShowMenu(word, Pages.FindRows(word));
    }

    /// <summary>Goes back to the first page, and from there to the game.</summary>
    internal void GoBack()
    {
        if (isFirstPage) ToggleTestingTools();
        else LoadTestMethods(0);
    }

    public void ShowDebugPopup(string title, string description) =>
        App.Current.Root.Add(new DebugPopup(title, description));

    // ---- the game's speed
    public void EditTimeScale(float value)
    {
        if (!timeScaleChanged) timeScaleBeforeChanges = App.Current.TimeScale;
        SetTimeScale(value, isChanged: true);
    }

    public void ResetTimeScale()
    {
        if (timeScaleBeforeChanges >= 0) SetTimeScale(timeScaleBeforeChanges, isChanged: false);
    }

    private void SetTimeScale(float value, bool isChanged)
    {
        App.Current.TimeScale = value;
        timeScaleChanged = isChanged;
        Log.Info($"{value}");
    }

    /// <summary>Quits the game two frames later, when everything that has changed now is saved.</summary>
    public static Steps QuitAfterSavesFlushed()
    {
        yield return null;
        yield return null;
        Preferences.Current.Commit();
        Util.QuitGame();
    }
}
