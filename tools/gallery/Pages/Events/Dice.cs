/*
 * Places a table, a board and tokens directly on the root, without the event's controller or
 * player data. OpenBoard builds this set and returns the board, on which a scene starts a throw, a
 * move or a flip and then runs for part of it.
 */
namespace Zimoweave.Gallery;

/// <summary>The board and the die of the dice game, shown without playing it.</summary>
public sealed class Dice : Page
{
    /// <summary>
    /// One number per tile in board order, multiplied by the lap; the zeros at 5 and 15 become
    /// banks.
    /// </summary>
    private static readonly int[] numbers = [1, 1, 1, 1, 2, 0, 1, 2, 1, 2, 1, 2, 2, 1, 3, 0, 2, 3, 1, 3];

    public Dice()
    {
        Play("dice board", host => { OpenBoard(host, 1, 0, 4, 8, 12, 17); host.Run(1); });
        Play("dice board, all on one tile", host => { OpenBoard(host, 4, 9, 9, 9, 9, 9); host.Run(1); });
        foreach (float seconds in new[] { .12f, .3f, .42f, .55f, .9f, 1.05f, 1.2f, 2f })
            Play($"dice throw {seconds:0.00}", host =>
            {
                var board = OpenBoard(host, 2, 0, 4, 8, 12, 17);
                board.Start(board.Die.Throw(4, new(760, 1500), new(-500, -2600), DiceBoard.DieRestPoint));
                host.Run(seconds);
            });
        Play("dice token hops", host =>
        {
            var board = OpenBoard(host, 2, 3, 4, 8, 12, 17);
            board.Start(board.Move(board.All<DiceToken>().First(), 4));
            host.Run(.75f);
        });
        Play("dice tiles flip", host =>
        {
            var board = OpenBoard(host, 2, 3, 4, 8, 12, 17);
            // The board was built for lap 2, so tile 14 turns from 6 to 9.
            board.Flip([.. numbers.Select(n => n * 3)]);
            host.Run(.7f);
        });
    }

    private static DiceBoard OpenBoard(HeadlessHost host, int lap, params int[] players)
    {
        host.App.Root.Add(new DiceTable());
        // The first matching arm wins, so tile 0 is the start whatever its number. On lap 4, tile
        // 14 is plain and worth 12.
        var board = host.App.Root.Add(new DiceBoard([.. numbers.Select((n, i) => (n, i) switch
        {
            (_, 0) => (DiceTileKind.Start, n * lap),
            (0, _) => (DiceTileKind.Bank, 0),
            (_, 3 or 8 or 13 or 18) => (DiceTileKind.Gift, n * lap),
            _ => (DiceTileKind.Plain, n * lap),
        })]));
        for (int i = 0; i < players.Length; i++) board.AddToken(new DiceToken(i + 1, i == 0), players[i]);
        host.Run(.5f);
        return board;
    }
}
