using System.Globalization;
using Engine;
using Zimoweave;

// zimoweave [--data FOLDER] [--debug] [--play-for SECONDS]
// --play-for: a robot hand plays through touches. The exit code is 0 if it has won a level by then.
var app = new App(Files.FindAssets(), dataFolder: Option("--data") ?? Path.Combine(
    Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create), "Zimoweave"));
DebugLogger.GetDebugSettings().Unlocked = args.Contains("--debug");
DesktopDevice.Connect(Device.Instance);
ZimoweaveGame.Start(app);
var robot = Option("--play-for") is { } seconds ? RobotPlayer.PlayFor(float.Parse(seconds, CultureInfo.InvariantCulture)) : null;
Window.Run(app, "Zimoweave");
return robot is { LevelsWon: 0 } ? 1 : 0;

string? Option(string name) => Array.IndexOf(args, name) is >= 0 and var at && at + 1 < args.Length ? args[at + 1] : null;
