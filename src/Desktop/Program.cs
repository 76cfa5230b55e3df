using Engine;
using Zimoweave;
using Zimoweave.LocalServices;

const int secondsToWaitForOtherGame = 20;  // it may still be saving on a slow disk

StandardStreams.OpenClosed();
var options = new Options(args);
if (options.Error is { } error)
{
    Console.Error.Write($"{error}\n\n{Options.Help}");
    return 2;
}
if (options.Has("--help"))
{
    Console.Write(Options.Help);
    return 0;
}
string folder = options["--data"] ?? Path.Combine(Environment.GetFolderPath(
    Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "Zimoweave");
if (options.Has("--remind"))
{
    new ReminderTimer(folder).ShowDue().Wait();
    return 0;
}

MemoryTuning.UseSingleHeap();  // may start the process anew, with the same arguments
var serializers = Serializers.WarmUp();
var app = new App(Files.FindAssets(), dataFolder: folder);
bool isDebug = options.Has("--debug");
DebugLogger.GetDebugSettings().Unlocked = isDebug;
DesktopDevice.Connect(Device.Instance);

using var folderLock = new SaveFolderLock(app.DataFolder);
string? firstFrame = options["--first-frame"];
// A measurement or a robot may run beside the player's own game.
bool isMeasurement = options.SecondsToPlay != null || firstFrame != null;
if (!isMeasurement && HandOverToRunningGame() is { } exitCode) return exitCode;
using var shutdownHandler = new ShutdownHandler(app);
if (!ConnectServices()) return 2;
if (folderLock.IsTaken)
{
    Preferences.Current.StopSaving();
    if (ExternalServices.Instance.Line != null) App.Get<LocalServer>().StopSaving();
}

if (isDebug) ExternalServices.Instance.AdNetwork = App.Get<FakeAdNetwork>();
if (isDebug && options.Has("--skill")) DebugStart.ChooseLevelsBySkill();
if (options["--link"] is { } link) AttributionManager.Instance.OpenLink(link);
if (firstFrame != "bare") ZimoweaveGame.Start(app);
if (isDebug && options["--mode"] is { } mode) DebugStart.Open(mode);
var robot = options.SecondsToPlay is { } seconds ? RobotPlayer.PlayFor(seconds) : null;
var frames = options.Has("--frames") ? new FrameReport(app) : null;
// Only the player's own game sends reminders, not a robot, a measurement or a second window.
bool isPlayersGame = !folderLock.IsTaken && !isMeasurement;
using var reminders = isPlayersGame ? DesktopReminders.Open(app) : null;
if (reminders != null) NotificationManager.Manager = reminders;
using var pipe = folderLock.IsTaken || firstFrame != null ? null : InstancePipe.Open(app);
try
{
    var (width, height) = options.WindowSize ?? (450, 975);
    string icon = DesktopNotifications.IconPath("notify_icon_big");
    Window.Run(app, "Zimoweave", width, height, icon, AfterFrame,
        landscapeSize: options.WindowSize == null ? (1440, 900) : null, restoresPlace: isPlayersGame,
        background: SplashPicture.Water);
}
catch (NoWindowException e)
{
    Console.Error.WriteLine($"Can't open a window: {e.Message}");
    return 2;
}
frames?.Print(Console.Out);
return robot is { LevelsWon: 0 } ? 1 : 0;

// If another game uses the save folder, brings its window to the front and hands over the link. Returns the exit code,
// or null if the other game has ended and this one can start.
int? HandOverToRunningGame()
{
    long start = Environment.TickCount64;
    while (folderLock.IsTaken)
    {
        if (InstancePipe.HandOver(app.DataFolder, options["--link"]))
        {
            Log.Print(Console.Error, "The game is already running");
            return 0;
        }
        if (Environment.TickCount64 >= start + 1000 * secondsToWaitForOtherGame)
        {
            Log.Print(Console.Error, "The game is already running, but isn't responding");
            LanguageController.Instance.Init();
            DesktopDevice.ShowMessage(Text.Misc("game_hangs"));
            return 1;
        }
        folderLock.TryLock();  // the other game may just be opening or closing
    }
    return null;
}

// Connects the game with its server, a service for the player's country, and a collector of statistics. Returns false
// if an address isn't safe.
bool ConnectServices()
{
    string? server = options["--server"], country = options["--country"], collector = options["--collector"];
    if (server == null) LocalServer.Open();
    else if (server != "none" && !ExternalServices.Instance.Connect(server)) return Refuse("server", server);
    if (country != null && !ExternalServices.Instance.SetCountryService(country, options["--country-key"] ?? ""))
        return Refuse("service", country);
    if (!folderLock.IsTaken && !AnalyticsFile.Open().SendTo(collector)) return Refuse("collector", collector);
    return true;

    static bool Refuse(string service, string? address)
    {
        Console.Error.WriteLine($"A {service}'s address must begin with https://, unlike {address}");
        return false;
    }
}

void AfterFrame(int frame, double milliseconds)
{
    bool isAwaitedFrame = firstFrame is "game" or "bare"
        || firstFrame == "map" && !ZimoSceneManager.Instance.IsActiveScene(Scenes.SplashScreen);
    if (isAwaitedFrame)
    {
        Log.Print(Console.Error, "shown");
        app.WantsToQuit = true;
    }
    if (frame == 1)
    {
        serializers.Wait();  // prepared on other threads while the first frame was painted
        MemoryTuning.OnFirstFrame();
    }
    frames?.Add(milliseconds + MemoryTuning.CollectGarbage(app, milliseconds));
}
