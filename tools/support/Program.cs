using Zimoweave.Support;

// dotnet run --project tools/support -- [ADDRESS [KEY-FILE]]
// Opens the support desk, which looks players up and gives them things. ADDRESS is the game's server, or
// http://localhost:5001/ for tools/world. Gifts need the desk's access key, which KEY-FILE contains.
string address = args.ElementAtOrDefault(0) ?? "http://localhost:5001/";
string keyFile = args.ElementAtOrDefault(1) ?? Path.Combine(
    Environment.GetFolderPath(Environment.SpecialFolder.ApplicationData), "zimoweave", "support-key");
var app = new App(Files.FindAssets(), dataFolder: Files.NewTempFolder());
if (!ExternalServices.Instance.Connect(address))
{
    Console.Error.WriteLine($"The address of a server begins with https://, unlike {address}");
    return 2;
}
app.Root.Add(new PlayerSupportManager(File.Exists(keyFile) ? File.ReadAllText(keyFile).Trim() : ""));
Window.Run(app, "Zimoweave support", 620, 900);
return 0;
