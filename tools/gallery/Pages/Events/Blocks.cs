/*
 * Shows the toy box of the block puzzle, its tray and its hamster in states that are set directly.
 * OpenTable fills a table from a fixed random seed and deals three shapes, and HoldShape drags the
 * middle one over the box. The scenes add blocks that make full lines, and then let them glow or
 * feed them to the hamster. Cells are pairs of row and column in a box of nine by nine, counted
 * from 0.
 */
namespace Zimoweave.Gallery;

/// <summary>The board of the block puzzle (a toy box) and its hamster, shown without playing a game.</summary>
public sealed class Blocks : Page
{
    private static readonly (int, int)[] cornerShape = [(0, 0), (0, 1), (0, 2), (1, 0), (2, 0)];
    /// <summary>
    /// The middle of the plus is (1, 1), so its top left corner at (3, 3) puts it into the middle
    /// of the box.
    /// </summary>
    private static readonly (int, int)[] plusShape = [(0, 1), (1, 0), (1, 1), (1, 2), (2, 1)];
    private static readonly (int, int)[] rowShape = [(0, 0), (0, 1), (0, 2), (0, 3), (0, 4)];

    public Blocks()
    {
        Play("blocks table", host => { OpenTable(host, 30); host.Run(1); });
        Play("blocks a shape in the hand", host =>
        {
            var table = OpenTable(host, 30);
            HoldShape(host, table, 3, 3);
            host.Run(.3f);
        });
        Play("blocks lines glow", host =>
        {
            var table = OpenTable(host, 30);
            // Row 4 is filled except for columns 3 to 5, and the next loop fills the corners of
            // the middle square. The plus at (3, 3) covers just the five cells that are still
            // missing, so it would complete the row and the square at once.
            for (int i = 0; i < 9; i++) if (i is < 3 or > 5) table.Box.Put(4, i, (BlockKind)(i % 7));
            foreach (var (row, column) in new[] { (3, 3), (3, 5), (5, 3), (5, 5) })
                table.Box.Put(row, column, BlockKind.Clover);
            HoldShape(host, table, 3, 3);
            // Row and square have nine cells each and share three, so those three come twice in
            // what Glow receives.
            table.Box.Glow(Enumerable.Range(0, 9).Select(i => (4, i)).Concat(ListSquare(3, 3)));
            host.Run(.3f);
        });
        foreach (float seconds in new[] { .3f, .8f, 1.6f })
            Play($"blocks turn into candy {seconds:0.0}", host =>
            {
                var table = OpenTable(host, 30);
                // These cells are filled whether or not the random blocks already lie there, so
                // the three areas are full before Feed gets the same list.
                foreach (var (row, column) in ListFullCells())
                    table.Box.Put(row, column, (BlockKind)((row + column) % 7));
                host.Run(.5f);
                table.Feed(ListFullCells());
                host.Run(seconds);
            });
        Play("blocks hamster moods", host =>
        {
            host.App.Root.Add(new Backdrop());
            foreach (var mood in Enum.GetValues<HamsterMood>())
                foreach (int full in new[] { 0, 1 })
                {
                    // Each mood takes one of three columns and two rows, with empty cheeks above
                    // full ones. For mood 4 with full cheeks, the offset is (0, 1350) and the
                    // cheeks are .5 + .4 = .9.
                    int i = (int)mood;
                    var hamster = host.App.Root.Add(new Hamster(350)
                    {
                        Anchor = Place.Top, Cheeks = full * .5f + i * .1f * full,
                        Offset = new(-350 + i % 3 * 350, 90 + (i / 3 * 2 + full) * 420),
                    });
                    hamster.Feel(mood);
                    hamster.LooksAt = mood == HamsterMood.Watching ? new(1000, 1500) : null;
                }
            host.Run(1.7f);
        });
    }

    /// <summary>
    /// Walks a square of three by three from its top left cell, row by row: i = 5 gives one row
    /// down and two columns to the right.
    /// </summary>
    private static IEnumerable<(int, int)> ListSquare(int row, int column) =>
        Enumerable.Range(0, 9).Select(i => (row + i / 3, column + i % 3));
    /// <summary>
    /// Row 6 and the squares at (3, 0) and (3, 6) don't overlap, so these are 27 different cells.
    /// </summary>
    private static (int Row, int Column)[] ListFullCells() =>
        [.. Enumerable.Range(0, 9).Select(i => (6, i)).Concat(ListSquare(3, 0)).Concat(ListSquare(3, 6))];

    private static BlockTable OpenTable(HeadlessHost host, int blocks)
    {
        var table = host.App.Root.Add(new BlockTable());
        host.Step(2);
        // The fixed seed gives the same box on each run. Another order or number of draws would
        // change the blocks.
        var random = new Random(4);
        for (int i = 0; i < blocks; i++)
        {
            int row = random.Next(9), column = random.Next(9);
            // The middle square stays empty, so that the plus fits there. A draw that lands in it
            // is dropped, and a cell can be drawn twice, so the box may hold fewer blocks than
            // asked for.
            if (row is < 3 or > 5 || column is < 3 or > 5) table.Box.Put(row, column, (BlockKind)random.Next(7));
        }
        table.Tray.Deal(0, new BlockShape(BlockKind.Heart, cornerShape));
        // Only the middle shape is offered with a rule for where it fits, and that rule accepts
        // just (3, 3). The empty action means that dropping it has no further effect here.
        table.Offer(1, new BlockShape(BlockKind.Ring, plusShape), (row, column) => (row, column) == (3, 3),
            (_, _) => { }, .08f);
        table.Tray.Deal(2, new BlockShape(BlockKind.Moon, rowShape), .16f);
        host.Run(1);
        return table;
    }

    /// <summary>Drags the middle shape towards a cell and holds it there.</summary>
    private static void HoldShape(HeadlessHost host, BlockTable table, int row, int column)
    {
        // Takes the second shape found in the table, which is the middle one as long as OpenTable
        // deals them from left to right.
        var shape = table.All<BlockShape>().ElementAt(1);
        var finger = shape.Center;
        // One row and column further is the middle of a shape three cells wide and high. The
        // finger aims lower by HeightAboveFinger, as the shape floats above it, and the 30 and 34
        // leave the shape slightly off the cell's centre.
        var target = table.Box.CenterOf(row + 1, column + 1) + new Vector2(30, shape.HeightAboveFinger - 34);
        host.App.Input.Send(TouchPhase.Press, finger);
        table.Hamster.Feel(HamsterMood.Watching);
        // Twenty-four small drags, each with a step of the host, move the shape as a real finger
        // would, and the last one ends exactly at the target. No release is sent, so the shape
        // stays in the hand.
        for (int i = 1; i <= 24; i++)
        {
            host.App.Input.Send(TouchPhase.Drag, Vector2.Lerp(finger + new Vector2(-260, 0), target, i / 24f));
            table.Hamster.LooksAt = shape.Center;
            host.Step();
        }
    }
}
