/*
 * Gathers the NuGet packages of LocalServices from its restore output, which lists indirect ones
 * too, and those that Desktop.csproj asks for directly. The test fails when a name is missing
 * among the words of libraries.txt.
 */
using System.Text.RegularExpressions;
using Newtonsoft.Json.Linq;

public sealed class LicencesTests
{
    /// <summary>Includes libraries that are there only because another library needs them.</summary>
    [Fact]
    public void Each_library_of_the_game_is_named_with_its_licence()
    {
        string assets = Files.FindAssets(), source = Path.Combine(assets, "..", "src");
        var packageFile =
            JObject.Parse(File.ReadAllText(Path.Combine(source, "LocalServices/obj/project.assets.json")));
        string projectFile = File.ReadAllText(Path.Combine(source, "Desktop/Desktop.csproj"));
        string[] libraries =
        [
            .. packageFile["libraries"]!.Cast<JProperty>().Where(one => (string?)one.Value["type"] == "package")
                .Select(one => one.Name.Split('/')[0]),
            .. Regex.Matches(projectFile, "PackageReference Include=\"(.+?)\"").Select(one => one.Groups[1].Value),
        ];
        string[] namedLibraries = Regex.Split(File.ReadAllText(Path.Combine(assets, "libraries.txt")), @"[\s,]+");
        Assert.Empty(libraries.Except(namedLibraries));
        // An empty list would pass the check above, so this known package proves that the restore
        // output was really read.
        Assert.Contains("Tmds.DBus.Protocol", libraries);
    }
}
