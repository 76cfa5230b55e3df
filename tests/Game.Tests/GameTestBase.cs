global using System.Numerics;
global using Engine;
global using Xunit;
global using Zimoweave;
global using Zimoweave.LocalServices;
global using static Zimoweave.Shortcuts;

/// <summary>The base of the game's tests: gives each test a new game, without a window.</summary>
public abstract class GameTestBase : IDisposable
{
    protected HeadlessHost Host { get; private set; } = Start();
    protected App App => Host.App;

    /// <summary>The time in the game. It stands still once a test has set it.</summary>
    protected DateTime Now
    {
        get;
        set
        {
            field = value;
            App.Clock = () => Now;
        }
    }

    /// <summary>
    /// The time until the player's next midnight, by the clock of their computer. In most time zones it isn't the
    /// midnight of <see cref="Now"/>.
    /// </summary>
    protected static TimeSpan UntilTomorrow => Util.Today.AddDays(1) - Util.DateNow;

    protected static CurrenciesSave Wallet => Player.Currencies;
    protected static int Coins => Wallet.Get(Consumable.Coin);

    private static HeadlessHost Start(string? folder = null) =>
        new(new App(Files.FindAssets(), seed: 1, dataFolder: folder));

    /// <summary>
    /// True if the popup has arrived and hears touches. Popups that cost something ignore them for a moment.
    /// </summary>
    protected static bool IsReady(PopupBase? popup) =>
        popup is { popuper.IsTransitioning: false } && !App.Current.Input.BlockReasons.Contains("it has just come");

    /// <summary>Waits until the popup has arrived and hears touches.</summary>
    protected T WaitForPopup<T>() where T : PopupBase
    {
        Assert.True(Host.RunUntil(() => IsReady(App.Root.Find<T>()), 20), typeof(T).Name);
        return App.Root.Find<T>()!;
    }

    /// <summary>Taps on a button of the popup, as soon as a player could do so.</summary>
    protected void TapIn<T>(string button) where T : PopupBase
    {
        Assert.True(Host.RunUntil(() => FindClickable() != null, 20), $"{typeof(T).Name}, {button}");
        Host.Tap(FindClickable()!);

        Button? FindClickable()
        {
            if (App.Root.Find<T>() is not { } popup || !IsReady(popup)) return null;
            var found = popup.Find<Button>(button);
            return found is { IsVisible: true } && App.Input.Reaches(found, found.Center) ? found : null;
        }
    }

    /// <summary>Moves the mouse, without pressing a button.</summary>
    protected void MoveMouse(Vector2 place)
    {
        App.Input.HasMouse = true;
        App.Input.Send(TouchPhase.Drag, place);
        Host.Step();
    }

    /// <summary>Moves the mouse to this place. True if the mouse shows a hand there.</summary>
    protected bool IsHandAt(Vector2 place)
    {
        MoveMouse(place);
        return App.Input.ClickableNode != null;
    }

    protected bool IsHandOn(Node node) => IsHandAt(node.Center);

    /// <summary>Closes everything that the map shows by itself, until it is the player's turn.</summary>
    protected void CloseMapPopups() => Assert.True(Host.RunUntil(() =>
    {
        PopupManager.Instance.CloseAllPopups();
        return Game.mapState == SelectLevelState.Player;
    }));

    /// <summary>Quits the game and starts it again with the same files.</summary>
    protected void QuitAndRestart()
    {
        App.Quit();
        Host.Dispose();
        Host = Start(App.DataFolder);
        if (Now != default) App.Clock = () => Now;
    }

    /// <summary>Starts another game with the files in this folder.</summary>
    protected void StartFromFolder(string folder)
    {
        Host.Dispose();
        Host = Start(folder);
        if (Now != default) App.Clock = () => Now;
    }

    /// <summary>Kills the game: it saves nothing more, and a new game starts with a copy of its files.</summary>
    protected void KillAndRestart()
    {
        // what was already being written reaches the disk, and nothing else does
        Preferences.Current.DefersCommits = true;
        Preferences.Current.Commit();
        Host.Dispose();
        Host = Start(CopyFolder(App.DataFolder));
        if (Now != default) App.Clock = () => Now;
    }

    /// <summary>Copies the files of a game as they are now. The running game can't change the copy.</summary>
    public static string CopyFolder(string folder)
    {
        Preferences.Current.WhenWritten.Wait();
        BackgroundFiles.WhenWritten.Wait();
        string copy = Directory.CreateDirectory(Files.NewTempFolder()).FullName;
        foreach (string subfolder in Directory.GetDirectories(folder, "*", SearchOption.AllDirectories))
            Directory.CreateDirectory(Path.Combine(copy, Path.GetRelativePath(folder, subfolder)));
        foreach (string file in Directory.GetFiles(folder, "*", SearchOption.AllDirectories))
            File.Copy(file, Path.Combine(copy, Path.GetRelativePath(folder, file)));
        return copy;
    }

    public void Dispose() => Host.Dispose();
}
