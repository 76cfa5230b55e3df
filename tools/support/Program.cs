using Zimoweave.Support;

// dotnet run --project tools/support -- [ADDRESS [KEY-FILE]]
// Looks a player up, and gives them something. The address is the game's server, or http://localhost:5001/ for
// tools/world. Only who has the desk's access key, in a file of their own, can give.
string address = args.ElementAtOrDefault(0) ?? "http://localhost:5001/";
string keyFile = args.ElementAtOrDefault(1) ?? Path.Combine(
    Environment.GetFolderPath(Environment.SpecialFolder.ApplicationData), "zimoweave", "support-key");
var app = new App(Files.FindAssets(), dataFolder: Files.PassingFolder());
if (!Outside.Instance.Connect(address))
{
    Console.Error.WriteLine($"The address of a server begins with https://, unlike {address}");
    return 2;
}
app.Root.Add(new PlayerSupportManager(File.Exists(keyFile) ? File.ReadAllText(keyFile).Trim() : ""));
Window.Run(app, "Zimoweave support", 620, 900);
return 0;
