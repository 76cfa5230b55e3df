using System.Globalization;
using Engine;
using Zimoweave;
using Zimoweave.LocalServices;

// zimoweave [--data FOLDER] [--server ADDRESS] [--debug [--skill] [--mode nonstop|timed]] [--play-for SECONDS]
//   [--first-frame game|map|bare]
// --server: the address of the game's server; without it the game brings a world of its own. "none": there is none.
// --skill: levels are chosen by how well one plays.
// --mode: goes straight into a kind of level that comes late, or only with an event.
// --play-for: a robot hand plays through touches. The exit code is 0 if it has won a level by then.
// --first-frame: leaves after the first picture, to measure the start, or with "map" after the first of the map;
//   "bare" is a window without the game.
Memory.Share();
var app = new App(Files.FindAssets(), dataFolder: Option("--data") ?? Path.Combine(
    Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData,
        Environment.SpecialFolderOption.DoNotVerify), "Zimoweave"));
DebugLogger.GetDebugSettings().Unlocked = args.Contains("--debug");
DesktopDevice.Connect(Device.Instance);
using var claim = new Claim(app.DataFolder);
string? server = Option("--server");
if (server == null) World.Open();
else if (server != "none" && !Outside.Instance.Connect(server))
{
    Console.Error.WriteLine($"The address of a server begins with https://, unlike {server}");
    return 2;
}
if (claim.IsTaken)
{
    Preferences.Current.KeepNothing();
    if (Outside.Instance.Line != null) App.One<World>().KeepNothing();
}
if (args.Contains("--debug") && args.Contains("--skill")) DebugStart.ChooseLevelsBySkill();
string? firstFrame = Option("--first-frame");
if (firstFrame != "bare") ZimoweaveGame.Start(app);
if (args.Contains("--debug") && Option("--mode") is { } mode) DebugStart.Open(mode);
var robot = Option("--play-for") is { } seconds
    ? RobotPlayer.PlayFor(float.Parse(seconds, CultureInfo.InvariantCulture)) : null;
Window.Run(app, "Zimoweave", afterFrame: _ =>
{
    bool isShown = firstFrame is "game" or "bare"
        || firstFrame == "map" && !ZimoSceneManager.Instance.IsActiveScene(Scenes.SplashScreen);
    if (!isShown || app.WantsToQuit) return;
    Console.Error.WriteLine("shown");
    app.WantsToQuit = true;
});
return robot is { LevelsWon: 0 } ? 1 : 0;

string? Option(string name) =>
    Array.IndexOf(args, name) is >= 0 and var at && at + 1 < args.Length ? args[at + 1] : null;
