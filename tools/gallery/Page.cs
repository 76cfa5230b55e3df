global using static Zimoweave.Shortcuts;

namespace Zimoweave.Gallery;

/// <summary>
/// The screens of one subject in the states that a player meets. To show yours, put a class like this into the folder
/// Pages, with one line a state; it is found by itself.
/// </summary>
public abstract class Page
{
    internal static IEnumerable<Page> All => typeof(Page).Assembly.GetTypes()
        .Where(type => type.IsSubclassOf(typeof(Page))).OrderBy(type => type.Name)
        .Select(type => (Page)Activator.CreateInstance(type)!);

    internal readonly List<Entry> Entries = [];

    /// <summary>
    /// A game on a quiet day before all that the pages show: they put its clock on, and it never goes back.
    /// </summary>
    internal static App NewGame(string assets)
    {
        var app = new App(assets, seed: 1) { Clock = static () => new(2026, 1, 6, 12, 0, 0, DateTimeKind.Utc) };
        NotificationManager.Manager = new Desk();
        Player.UniqueID = "gallery";                                    // who has the same one meets the same rivals
        return app;
    }

    /// <summary>It can show reminders, as most do: so the settings have a row for them.</summary>
    private sealed class Desk : INotificationManager
    {
        public void ScheduleNotification(string title, string message, int delay, int id) { }
        public void CancelNotification(int id) { }
        public void CancelAllNotifications() { }
    }

    /// <summary>A screen or popup, after so many seconds: 1.5 at rest, 0.1 in mid-motion.</summary>
    protected void Show(string name, Func<Node> make, float after = 1.5f) =>
        Play(name, host => { host.App.Root.Add(make()); host.Run(after); });

    /// <summary>Whatever leads to the picture: a game that is started, taps, seconds that pass.</summary>
    protected void Play(string name, Action<HeadlessHost> steps) => Entries.Add(new(name, steps));

    /// <summary>A popup at rest, before a plain background.</summary>
    protected void Popup(string name, PopupType type, object? param = null) => Play(name, host =>
    {
        host.App.Root.Add(new Backdrop(CosmeticLoader.SelectedTheme));
        PopupManager.Instance.ShowPopupNow(type, param);
        host.Run(2);
    });

    /// <summary>The lesson of an event in a level, step by step.</summary>
    protected void Lesson(string name, TutorialType lesson, int steps, Action<HeadlessHost> begin)
    {
        foreach (int step in Enumerable.Range(1, steps))
            Play($"{name} lesson {step}", host =>
            {
                begin(host);
                Lessons.Follow(host, lesson, step, level: 73);
            });
    }

    /// <summary>Shows a level of the campaign to a player who has come that far.</summary>
    protected static void ShowLevel(int level)
    {
        Player.Levels.currentLevel = level - 1;
        Game.StartLevel(level - 1);
        ZimoSceneManager.Instance.Load(Scenes.GameScene);
    }

    /// <summary>Shows a level and waits until it can be played.</summary>
    protected static TileManager OpenLevel(HeadlessHost host, int level)
    {
        ShowLevel(level);
        host.RunUntil(() => TileManager.boardReadyToPlay);
        return Game.tileManager!;
    }

    /// <summary>The first level of ten rows from there on that carries it; None: no obstacle.</summary>
    protected static int LevelWith(LevelFeatures what, int from = 60)
    {
        for (var level = new LevelModel();; from++)
        {
            level.Setup(TextAsset.Load(Game.GetRegularLevelPath(from) + from)!, GameMode.Regular);
            if (level.levelPattern.GetLength(0) == 10 && level.GetLevelFeatures().Contains(what)) return from;
        }
    }

    /// <summary>A level by its number, or the first of ten rows that has something: those move with the campaign.</summary>
    protected readonly record struct Which(int Number, LevelFeatures What = LevelFeatures.None)
    {
        public static implicit operator Which(int number) => new(number);
        public static implicit operator Which(LevelFeatures what) => new(0, what);
        public int Find() => What == LevelFeatures.None ? Number : LevelWith(What);
    }

    /// <summary>Solves the board, and waits for what it brought.</summary>
    protected static void WinLevel(HeadlessHost host)
    {
        foreach (var cell in Game.tileManager!.Cells.ToArray()) if (cell.ShouldBeFilled) cell.SolveDefaultState();
        Game.CheckForEndgame();
        Game.EndGame(true);                         // also where something still lies over cells
        host.Run(5);
    }

    /// <summary>What live events hear of a level.</summary>
    protected static void Over(bool passed) => GameManager.OnLevelOver.Raise(
        new LevelStats { passed = passed, gridSize = 10, gameMode = GameMode.Regular });

    /// <summary>A popup, so many seconds after it was opened.</summary>
    protected static void Open(HeadlessHost host, PopupType popup, float seconds)
    {
        PopupManager.Instance.ShowPopupNow(popup);
        host.Run(seconds);
    }

    internal sealed record Entry(string Name, Action<HeadlessHost> Steps);
}
