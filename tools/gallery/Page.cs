global using static Zimoweave.Shortcuts;

namespace Zimoweave.Gallery;

/// <summary>
/// A page of the gallery: the screens of one subject in all states that players may see. To show a new screen, add a
/// class like this to the folder Pages, with one line for each state. The gallery finds it by itself.
/// </summary>
public abstract class Page
{
    internal static IEnumerable<Page> All => typeof(Page).Assembly.GetTypes()
        .Where(type => type.IsSubclassOf(typeof(Page))).OrderBy(type => type.Name)
        .Select(type => (Page)Activator.CreateInstance(type)!);

    internal readonly List<Entry> Entries = [];

    /// <summary>
    /// Starts a game on an ordinary day before all dates that the pages use. Pages set the clock forward, because the
    /// game ignores a clock that goes back.
    /// </summary>
    internal static App NewGame(string assets)
    {
        var app = new App(assets, seed: 1) { Clock = static () => new(2026, 1, 6, 12, 0, 0, DateTimeKind.Utc) };
        NotificationManager.Manager = new FakeNotifications();
        Player.UniqueID = "gallery";  // the ID decides which rivals the player meets
        return app;
    }

    /// <summary>Pretends that reminders are possible, so that the settings have a row for them.</summary>
    private sealed class FakeNotifications : INotificationManager
    {
        public void ScheduleNotification(string title, string message, int delay, int id) { }
        public void CancelNotification(int id) { }
        public void CancelAllNotifications() { }
    }

    /// <summary>Adds a picture of a screen or popup.</summary>
    /// <param name="seconds">The time before the picture is taken: 1.5 shows the screen at rest, 0.1 in the middle of
    /// its entrance.</param>
    protected void Show(string name, Func<Node> make, float seconds = 1.5f) =>
        Play(name, host => { host.App.Root.Add(make()); host.Run(seconds); });

    /// <summary>Adds a picture that needs some steps first, such as starting a game, taps, or waiting.</summary>
    protected void Play(string name, Action<HeadlessHost> steps) => Entries.Add(new(name, steps));

    /// <summary>Adds a picture of a popup at rest, in front of a plain background.</summary>
    protected void ShowPopup(string name, PopupType type, object? param = null) => Play(name, host =>
    {
        host.App.Root.Add(new Backdrop(CosmeticLoader.SelectedTheme));
        PopupManager.Instance.ShowPopupNow(type, param);
        host.Run(2);
    });

    /// <summary>Adds a picture for each step of an event's tutorial in a level.</summary>
    protected void PlayTutorial(string name, TutorialType tutorial, int steps, Action<HeadlessHost> prepare)
    {
        foreach (int step in Enumerable.Range(1, steps))
            Play($"{name} lesson {step}", host =>
            {
                prepare(host);
                Tutorials.PlayTutorialTo(host, tutorial, step, level: 73);
            });
    }

    /// <summary>Opens a level of the campaign, for a player who has come that far.</summary>
    protected static void ShowLevel(int level)
    {
        Player.Levels.currentLevel = level - 1;
        Game.StartLevel(level - 1);
        ZimoSceneManager.Instance.Load(Scenes.GameScene);
    }

    /// <summary>Opens a level and waits until it can be played.</summary>
    protected static TileManager OpenLevel(HeadlessHost host, int level)
    {
        ShowLevel(level);
        host.RunUntil(() => TileManager.boardReadyToPlay);
        return Game.tileManager!;
    }

    /// <summary>
    /// Finds the first level with 10 × 10 cells and this feature, from a number on. None finds a level without
    /// obstacles.
    /// </summary>
    protected static int FindLevel(LevelFeatures feature, int from = 60)
    {
        for (var level = new LevelModel();; from++)
        {
            level.Setup(TextAsset.Load(Game.GetRegularLevelPath(from) + from)!, GameMode.Regular);
            if (level.levelPattern.GetLength(0) == 10 && level.GetLevelFeatures().Contains(feature)) return from;
        }
    }

    /// <summary>A level by its number, or the first 10 × 10 level with a feature, whatever its number is.</summary>
    protected readonly record struct LevelChoice(int Number, LevelFeatures Feature = LevelFeatures.None)
    {
        public static implicit operator LevelChoice(int number) => new(number);
        public static implicit operator LevelChoice(LevelFeatures feature) => new(0, feature);
        public int Find() => Feature == LevelFeatures.None ? Number : FindLevel(Feature);
    }

    /// <summary>Solves the board, and waits for everything that follows.</summary>
    protected static void WinLevel(HeadlessHost host)
    {
        foreach (var cell in Game.tileManager!.Cells.ToArray()) if (cell.ShouldBeFilled) cell.SolveDefaultState();
        Game.CheckForEndgame();
        Game.EndGame(true);  // wins even if obstacles still cover some cells
        host.Run(5);
    }

    /// <summary>Tells the live events that a level is over.</summary>
    protected static void EndLevel(bool passed) => GameManager.OnLevelOver.Raise(
        new LevelStats { passed = passed, gridSize = 10, gameMode = GameMode.Regular });

    /// <summary>Opens a popup and waits for some seconds.</summary>
    protected static void Open(HeadlessHost host, PopupType popup, float seconds)
    {
        PopupManager.Instance.ShowPopupNow(popup);
        host.Run(seconds);
    }

    internal sealed record Entry(string Name, Action<HeadlessHost> Steps);
}
