/*
 * Checks where things are drawn and how they move in the dice board, the duel table and the block
 * table, by running frames and measuring positions. Callbacks passed to the block table stand for
 * the rules: they say where a shape may go and record what was placed or eaten. Views are added to
 * the root and animations are started first, and then the host has to run, since nothing moves
 * between frames. The amounts of time given to Host.Run are thus part of each check: an animation
 * that takes longer is measured half way.
 */
using static Zimoweave.Outlines;

/// <summary>The look of the block puzzle and of the dice board, without their rules.</summary>
public sealed class MiniGameLookTests : GameTestBase
{
    [Fact]
    public void A_thrown_die_always_lands_in_the_middle_with_the_given_number()
    {
        var board = AddDiceBoard();
        int bounces = 0;
        board.Listen(board.Die.Knocked, _ => bounces++);
        // Six numbers from four hands make 24 throws, the last hand being the resting place
        // itself. Each throw has to knock three times, which gives the 3 * 24 below.
        foreach (int number in Enumerable.Range(1, 6))
            foreach (var hand in new[] { V(900, 1500), V(100, 1400), V(500, 200), DiceBoard.DieRestPoint })
            {
                board.Start(board.Die.Throw(number, hand, V(-400, -2000), DiceBoard.DieRestPoint));
                Host.Run(2);
                Assert.Equal(number, board.Die.Number);
                Assert.True(Vector2.Distance(DiceBoard.DieRestPoint, board.Die.Translation) < 1);
            }
        Assert.Equal(3 * 24, bounces);
    }

    /// <summary>The first window is the narrowest that counts as half a screen.</summary>
    [Theory, InlineData(802, 960), InlineData(958, 1040), InlineData(1340, 960)]
    public void The_duel_tools_and_the_block_tray_fit_beside_the_board_in_half_a_screen(int width, int height)
    {
        // The window gets its size before the views are added, so they are laid out for the narrow
        // screen.
        App.Resize(width, height);
        var duel = App.Root.Add(new DuelTable(new Node(), ("You", 1), ("Taavi", 2)));
        var tools = duel.ToolArea.Add(new CrossButtonHelper { IsUpright = true });
        var blocks = App.Root.Add(new BlockTable());
        // Each pair is a board and the tool that belongs to its right. Both must lie wholly inside
        // the window, with a gap between them.
        foreach (var (board, tool) in ((Node, Node)[])[(duel.Find<DuelWood>()!, tools), (blocks.Box, blocks.Tray)])
        {
            Assert.True(App.Root.Bounds.Contains(board.Bounds) && App.Root.Bounds.Contains(tool.Bounds));
            Assert.True(board.Bounds.Right < tool.Bounds.Left, $"{board.Bounds} {tool.Bounds}");
        }
    }

    /// <summary>Two tokens walk to the same tile, past a third token.</summary>
    [Fact]
    public void Tokens_walk_at_the_same_time_and_stand_side_by_side_when_they_have_arrived()
    {
        var board = AddDiceBoard();
        DiceToken[] tokens = [.. new[] { 2, 3, 1 }.Select(avatar => new DiceToken(avatar, isMe: avatar == 1))];
        // The tokens start on tiles 3, 6 and 4. Moves of 5 and 4 steps take the first and the last
        // to tile 8, past the one on tile 6.
        foreach (var (token, tile) in tokens.Zip([3, 6, 4])) board.AddToken(token, tile);
        board.Start(board.Move(tokens[0], 5));
        board.Start(board.Move(tokens[2], 4));
        for (int frame = 0; frame < 120; frame++)
        {
            Vector2[] positionsBefore = [.. tokens.Select(token => token.Translation)];
            Host.Step();
            // No token may jump: 30 is the farthest that one may travel in a single frame.
            Assert.All(tokens.Zip(positionsBefore),
                one => Assert.InRange(Vector2.Distance(one.First.Translation, one.Second), 0, 30));
        }
        // Sharing a tile puts the two 88 apart instead of on top of each other.
        Assert.Equal(88, Vector2.Distance(tokens[0].Translation, tokens[2].Translation), .1);
    }

    [Fact]
    public void A_dragged_shape_stays_under_the_mouse_at_the_block_where_it_was_grabbed()
    {
        var table = Host.App.Root.Add(new BlockTable());
        Host.Step(2);
        var shape = new BlockShape(BlockKind.Heart, (0, 0), (0, 1), (0, 2), (1, 0));
        // No cell accepts the shape, so this is about dragging alone.
        table.Offer(1, shape, (_, _) => false, (_, _) => { });
        Host.Run(1);
        // The last block is away from the shape's corner, so a shape that jumped to hang by its
        // corner would miss the target.
        var (input, block, to) = (Host.App.Input, shape.All<Block>().Last(), table.Box.CenterOf(4, 4));
        input.HasMouse = true;
        input.Send(TouchPhase.Press, block.Center);
        // There is no release, so the shape is still held when it is measured.
        input.Send(TouchPhase.Drag, to);
        Host.Run(1);
        Assert.InRange(Vector2.Distance(to, block.Center), 0, 3);
    }

    [Fact]
    public void Every_block_of_a_line_is_eaten_and_its_cell_is_free_at_once()
    {
        var table = Host.App.Root.Add(new BlockTable());
        Host.Step(2);
        var shape = new BlockShape(BlockKind.Heart, (0, 0), (0, 1), (1, 0));
        List<(int, int)> placedCells = [];
        // Only row 4 accepts the shape's corner, and the second callback notes where it was put.
        table.Offer(1, shape, (row, column) => row == 4, (row, column) => placedCells.Add((row, column)));
        Host.Run(1);
        // The shape floats above the finger, so the finger must end lower by that height. The
        // extra 30 and -20 miss the cell on purpose: the shape still has to snap to (4, 4).
        Host.Drag(shape.Center, table.Box.CenterOf(4, 4) - shape.CornerOffset + V(30, shape.HeightAboveFinger - 20));
        Host.Run(1);
        Assert.Equal([(4, 4)], placedCells);
        List<int> eatenCells = [];
        table.Feed([(4, 4), (4, 5), (5, 4)], eatenCells.Add);
        // The star goes into a cell whose block has only just begun to be eaten. It must survive
        // that animation and be the one block left.
        table.Box.Put(4, 4, BlockKind.Star);
        Host.Run(2);
        Assert.Equal([0, 1, 2], eatenCells);
        Assert.Equal(BlockKind.Star, Assert.Single(table.Box.All<Block>()).Kind);
        Assert.Empty(table.Box.All<Candy>());
    }

    private DiceBoard AddDiceBoard() =>
        Host.App.Root.Add(new DiceBoard([.. Enumerable.Repeat((DiceTileKind.Plain, 1), DiceBoard.TileCount)]));
}
