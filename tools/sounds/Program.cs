using Sounds;

// Run this from its own folder: dotnet run -c Release [part of a name …]
const string fontPath = "/usr/share/sounds/sf2/FluidR3_GM.sf2", outputFolder = "../../assets/sounds";
var factory = new SoundFactory(fontPath, outputFolder, name => args.Length == 0 || args.Any(name.Contains));
factory.Run();
string[] problems =
    [.. factory.Problems, .. new Report(outputFolder, factory.Descriptions).Write("texts/types.txt").Order()];
Console.WriteLine(problems.Length == 0 ? "All sounds are well." : string.Join('\n', problems));
