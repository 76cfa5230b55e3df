using Sounds;

// Run this from its own folder: dotnet run -c Release [part of a name …]
const string font = "/usr/share/sounds/sf2/FluidR3_GM.sf2", final = "../../assets/sounds";
var factory = new Factory(font, final, name => args.Length == 0 || args.Any(name.Contains));
factory.Run();
string[] worries = [.. factory.Problems, .. new Report(final, factory.Descriptions).Write("texts/types.txt").Order()];
Console.WriteLine(worries.Length == 0 ? "All sounds are well." : string.Join('\n', worries));
