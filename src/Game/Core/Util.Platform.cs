namespace Zimoweave;

/// <summary>What the game knows of the machine it runs on, and of its own version.</summary>
public static partial class Util
{
    public static string GetAppVersion => "10.10.00";

    /// <summary>The version with its dots removed: 1.10.2 is 1102. What can't be read is -1.</summary>
    public static int ParseVersionString(string? version) => ParseVersion(version, cut: 0) ?? -1;

    /// <summary>The same without the last two characters, the patch: 1.2.34 is 12.</summary>
    public static int ConvertAppVersionWithoutPatch(string? version) =>
        ParseVersion(version, cut: 2) ?? ParseVersionString(version);

    private static int? ParseVersion(string? version, int cut)
    {
        try
        {
            return int.Parse(version!.Replace(".", "")[..^cut]);
        }
        catch (Exception e)
        {
            Log.Error(e, $"version '{version}'");
            return null;
        }
    }
}
