namespace Zimoweave;

/// <summary>The medals for the first three ranks.</summary>
public static class RankMedals
{
    /// <summary>The names of the icons, the best rank first.</summary>
    public static readonly string[] Icons = ["1st-place-medal", "2nd-place-medal", "3rd-place-medal"];
}
