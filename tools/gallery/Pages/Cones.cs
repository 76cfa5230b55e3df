/*
 * Plays a few moves on a level with the melting cones and stops at chosen moments. Open sets the
 * date and the player and starts the level, and Take then solves one cell on or off a cone. Both
 * work on the board in Game.tileManager, so Open has to come first.
 */
using Zimoweave.LocalServices;

namespace Zimoweave.Gallery;

/// <summary>The melting cones: in a level, and in their popups.</summary>
public sealed class Cones : Page
{
    private static readonly DateTime thursday = new(2026, 3, 12, 12, 0, 0, DateTimeKind.Utc);

    /// <summary>
    /// Looked up anew on each use, so it belongs to the current board. Single throws if the board
    /// has no such controller, or more than one.
    /// </summary>
    private static ZodedeDariduriReworkTileController OnBoard =>
        Game.tileManager!.EventThings.OfType<ZodedeDariduriReworkTileController>().Single();

    public Cones()
    {
        Play("cones begin", host =>
        {
            Open(host, 73);
            host.Run(.4f);
        });
        Play("cones in a level", host =>
        {
            Open(host, 73);
            host.Run(2);
            Take(host, onCone: false);
            host.Run(1);
        });
        Play("cones one is taken", host =>
        {
            Open(host, 73);
            host.Run(2);
            Take(host, onCone: false);
            Take(host, onCone: true);
            host.Run(.2f);
        });
        Play("cones taken, the others melt", host =>
        {
            Open(host, 73);
            host.Run(2);
            // The cells alternate: i = 0 and 2 lie off the cones, 1 and 3 on them. With the two
            // moves below that makes six cells, three of them on cones.
            for (int i = 0; i < 4; i++) Take(host, onCone: i % 2 == 1);
            Take(host, onCone: false);
            host.Run(1);
            Take(host, onCone: true);
            host.Run(1);
        });
    }

    private static void Open(HeadlessHost host, int level)
    {
        Events.At(host, thursday, level: 72);
        OpenLevel(host, level);
    }

    /// <summary>
    /// Picks the first unsolved cell of the wanted kind. True sorts above false, so cells to be
    /// filled come before those that stay empty. PressOn gets true just for a cell that stays
    /// empty, and First throws when no cell fits.
    /// </summary>
    private static void Take(HeadlessHost host, bool onCone)
    {
        var board = Game.tileManager!;
        var cell = board.Cells.OrderByDescending(cell => cell.ShouldBeFilled)
            .First(cell => !cell.IsSolved() && OnBoard.HasConeAt(cell.TileIndex) == onCone);
        board.playerInput.PressOn(cell.TileIndex, !cell.ShouldBeFilled);
        board.playerInput.Release();
        host.Run(.3f);
    }
}
