using Engine;
using Zimoweave;
using Zimoweave.LocalServices;

var options = new Options(args);
if (options.Error is { } fault)
{
    Console.Error.Write($"{fault}\n\n{Options.Help}");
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
MemoryTuning.UseSingleHeap();
var readers = Serializers.WarmUp();
var app = new App(Files.FindAssets(), dataFolder: folder);
using var farewell = new ShutdownHandler(app);
DebugLogger.GetDebugSettings().Unlocked = options.Has("--debug");
DesktopDevice.Connect(Device.Instance);
using var claim = new Claim(app.DataFolder);
string? firstFrame = options["--first-frame"];
// measurements and robots may run beside the player's own game
bool isPlayed = options.Seconds == null && firstFrame == null;
for (long begun = Environment.TickCount64; claim.IsTaken && isPlayed; claim.Try())
{
    bool isHeard = InstancePipe.HandOver(app.DataFolder, options["--link"]);
    if (!isHeard && Environment.TickCount64 < begun + 5000) continue;  // the other game may just be opening or closing
    Console.Error.WriteLine($"The game is already running{(isHeard ? "" : ", but isn't responding")}");
    if (isHeard) return 0;
    LanguageController.Instance.Init();
    DesktopDevice.Say(Text.Misc("game_hangs"));
    return 1;
}
string? server = options["--server"];
if (server == null) LocalServer.Open();
else if (server != "none" && !ExternalServices.Instance.Connect(server))
{
    Console.Error.WriteLine($"A server's address must begin with https://, unlike {server}");
    return 2;
}
if (options["--country"] is { } country
    && !ExternalServices.Instance.SetCountryService(country, options["--country-key"] ?? ""))
{
    Console.Error.WriteLine($"A service's address must begin with https://, unlike {country}");
    return 2;
}
if (!claim.IsTaken && !AnalyticsFile.Open().SendTo(options["--collector"]))
{
    Console.Error.WriteLine($"A collector's address must begin with https://, unlike {options["--collector"]}");
    return 2;
}
if (claim.IsTaken)
{
    Preferences.Current.StopSaving();
    if (ExternalServices.Instance.Line != null) App.Get<LocalServer>().StopSaving();
}
if (options.Has("--debug")) ExternalServices.Instance.AdNetwork = App.Get<FakeAdNetwork>();
if (options.Has("--debug") && options.Has("--skill")) DebugStart.ChooseLevelsBySkill();
if (options["--link"] is { } link) AttributionManager.Instance.OpenLink(link);
if (firstFrame != "bare") ZimoweaveGame.Start(app);
if (options.Has("--debug") && options["--mode"] is { } mode) DebugStart.Open(mode);
var robot = options.Seconds is { } seconds ? RobotPlayer.PlayFor(seconds) : null;
var frames = options.Has("--frames") ? new FrameReport(app) : null;
// Only the player's own game sends reminders, not a robot, a measurement or a second window.
using var reminders = claim.IsTaken || robot != null || firstFrame != null ? null : DesktopReminders.Open(app);
if (reminders != null) NotificationManager.Manager = reminders;
using var door = claim.IsTaken || firstFrame != null ? null : InstancePipe.Open(app);
try
{
    var (width, height) = options.Size ?? (450, 975);
    string icon = DesktopNotifications.IconPath("notify_icon_big");
    Window.Run(app, "Zimoweave", width, height, icon, afterFrame: (frame, ms) =>
    {
        bool isAwaited = firstFrame is "game" or "bare"
            || firstFrame == "map" && !ZimoSceneManager.Instance.IsActiveScene(Scenes.SplashScreen);
        if (isAwaited)
        {
            Console.Error.WriteLine("shown");
            app.WantsToQuit = true;
        }
        if (frame == 1)
        {
            readers.Wait();                     // prepared on other threads while the first frame was painted
            MemoryTuning.OnFirstFrame();
        }
        frames?.Add(ms + MemoryTuning.CollectGarbage(app, ms));
    }, landscapeSize: options.Size == null ? (1440, 900) : null,
        restoresPlace: !claim.IsTaken && robot == null && firstFrame == null, background: SplashPicture.Water);
}
catch (NoWindowException e)
{
    Console.Error.WriteLine($"Can't open a window: {e.Message}");
    return 2;
}
frames?.Print(Console.Out);
return robot is { LevelsWon: 0 } ? 1 : 0;
