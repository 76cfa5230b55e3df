global using Engine;
global using Xunit;
global using Zimoweave;
global using static Zimoweave.Shortcuts;

/// <summary>A new game without a window for each test.</summary>
public abstract class GameTest : IDisposable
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

    protected static CurrenciesSave Wallet => Player.Currencies;
    protected static int Coins => Wallet.Get(Consumable.Coin);

    private static HeadlessHost Start(string? folder = null) =>
        new(new App(Files.FindAssets(), seed: 1, dataFolder: folder));

    /// <summary>It has arrived and hears touches: what costs something doesn't at once.</summary>
    protected static bool IsReady(PopupBase? popup) =>
        popup is { popuper.IsTransitioning: false } && !App.Current.Input.Blocks.Contains("it has just come");

    /// <summary>The mouse comes to rest there: does it show a hand?</summary>
    protected bool IsHandAt(System.Numerics.Vector2 place)
    {
        App.Input.HasMouse = true;
        App.Input.Send(Phase.Drag, place);
        Host.Step();
        return App.Input.Clickable != null;
    }

    protected bool IsHandOn(Node node) => IsHandAt(node.Center);

    /// <summary>Whatever the map has to show is closed at once.</summary>
    protected void CloseWhatWaits() => Assert.True(Host.RunUntil(() =>
    {
        PopupManager.Instance.CloseAllPopups();
        return Game.mapState == SelectLevelState.Player;
    }));

    /// <summary>The player quits, and comes back.</summary>
    protected void StartAgain()
    {
        App.Quit();
        Host.Dispose();
        Host = Start(App.DataFolder);
        if (Now != default) App.Clock = () => Now;
    }

    /// <summary>Another game, with the files of an earlier one.</summary>
    protected void Begin(string folder)
    {
        Host.Dispose();
        Host = Start(folder);
        if (Now != default) App.Clock = () => Now;
    }

    /// <summary>Nothing is told to the running game: a new one starts with a copy of its files.</summary>
    protected void KillAndStart()
    {
        Preferences.Current.Deferred = true;            // what was on its way to the disk arrives, and nothing else
        Preferences.Current.Commit();
        Host.Dispose();
        Host = Start(CopyOf(App.DataFolder));
        if (Now != default) App.Clock = () => Now;
    }

    /// <summary>The files of a game as they are now, in a folder to which it can't add anything.</summary>
    public static string CopyOf(string folder)
    {
        SideFiles.Written.Wait();
        string copy = Directory.CreateDirectory(Files.PassingFolder()).FullName;
        foreach (string part in Directory.GetDirectories(folder, "*", SearchOption.AllDirectories))
            Directory.CreateDirectory(Path.Combine(copy, Path.GetRelativePath(folder, part)));
        foreach (string file in Directory.GetFiles(folder, "*", SearchOption.AllDirectories))
            File.Copy(file, Path.Combine(copy, Path.GetRelativePath(folder, file)));
        return copy;
    }

    public void Dispose() => Host.Dispose();
}
