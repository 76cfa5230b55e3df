using Engine;
using Zimoweave;

var app = new App(Files.FindAssets(), dataFolder: Option("--data") ?? Path.Combine(
    Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create), "Zimoweave"));
DebugLogger.GetDebugSettings().Unlocked = args.Contains("--debug");
DesktopDevice.Connect(Device.Instance);
ZimoweaveGame.Start(app);
Window.Run(app, "Zimoweave");

string? Option(string name) => Array.IndexOf(args, name) is >= 0 and var at && at + 1 < args.Length ? args[at + 1] : null;
