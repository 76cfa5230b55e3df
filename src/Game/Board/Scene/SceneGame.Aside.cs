namespace Zimoweave;

// Half a screen has room beside the board for what the hand needs, though not for Zimo: so the board is larger.
public sealed partial class SceneGame
{
    /// <summary>Above the board: the bar, then Zimo or a boss. Below it: a strip of meadow.</summary>
    private const float Head = 190, Perch = 230, Foot = 50;
    /// <summary>Above its tools a board grows no further.</summary>
    private const float MostAbove = 1200;
    /// <summary>For the tools beside a board, and for what is seen of the meadow between them.</summary>
    private const float ToolsAside = CrossButtonHelper.Thick + BesideTools, BesideTools = 44;

    /// <summary>So large a board is that has its tools at its right.</summary>
    private float SideBesideTools =>
        MathF.Min(Extent.Y - Head - Perch - Gap - Foot, Extent.X - ToolsAside - 2 * BesideTools);

    /// <summary>Board and tools lie in the window's middle together.</summary>
    private void StandAside(float side)
    {
        tools.StandUpright(isNarrow: true);
        (desk.Offset, tools.Offset) = (new(ToolsAside / -2, 0), new((side + BesideTools) / 2, (Perch + Gap) / 2));
    }

    private void StandBelow(bool inOneRow)
    {
        tools.Align(inOneRow);
        (desk.Offset, tools.Offset) = (default, default);
    }
}
