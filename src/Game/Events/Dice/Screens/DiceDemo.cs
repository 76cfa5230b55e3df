/*
 * Builds a board of its own with two tokens, then plays the steps in order, each waiting for the
 * one before, so the token moves only after the die has come to rest.
 */
namespace Zimoweave;

/// <summary>Explains the game in a short loop: a throw, some hops and a gift.</summary>
public sealed class DiceDemo : Replay
{
    private static readonly int[] numbers = [1, 1, 1, 1, 2, 0, 1, 2, 1, 2, 1, 2, 2, 1, 3, 0, 2, 3, 1, 3];

    protected override Steps Show()
    {
        var board = new DiceBoard([.. numbers.Select((number, i) => (VedarudoTileManager.KindOf(i), number))]);
        var token = new DiceToken(Player.PlayerAvatar, isMe: true);
        board.Anchor = Place.TopLeft;
        board.AddToken(token, 0);
        // The rival gets avatar 2, or 3 if the player already has 2, so the two tokens differ.
        board.AddToken(new DiceToken(Player.PlayerAvatar == 2 ? 3 : 2, isMe: false), 18);
        Add(new Camera
        {
            Size = Length.Fill, Children = [board],
            FitArea = Rect.Create(14, DiceBoard.FullHeight - 780, DiceBoard.FullWidth - 28, 764),
        });
        yield return Wait.Seconds(.9f);
        yield return board.Start(board.Die.Throw(3, V(900, 1500), V(-600, -2400), DiceBoard.DieRestPoint + V(0, 110)));
        yield return Wait.Seconds(.3f);
        // Must match the number thrown above.
        yield return board.Start(board.Move(token, 3));
        yield return Wait.Seconds(2.2f);
    }
}
