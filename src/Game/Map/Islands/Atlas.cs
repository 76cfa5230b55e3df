/*
 * Makes a chapter's island from a table of factories, starting again when the numbers run past its
 * end.
 */
namespace Zimoweave;

/// <summary>Which island belongs to which chapter.</summary>
public static class Atlas
{
    private static readonly Func<int, Island>[] islands =
    [
        levels => new GardenGate { Levels = levels },
        levels => new BySea { Levels = levels },
    ];

    public static int Count => islands.Length;

    /// <summary>
    /// Adding Count keeps a negative chapter in range: with two islands, -1 gives 1, so BySea.
    /// </summary>
    public static Island Make(int chapter, int levels) => islands[(chapter % Count + Count) % Count](levels);
}
