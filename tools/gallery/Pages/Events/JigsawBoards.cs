/*
 * Shows jigsaw boards with chosen pieces in place, and single pieces at a larger size. PlayBoard
 * builds the cardboard, places the pieces picked by a predicate, waits, and then hands the board
 * to the scene's own next steps. The fixed seed and golden pieces keep the cardboard the same
 * between runs.
 */
namespace Zimoweave.Gallery;

/// <summary>The pictures of the jigsaw, finished and in pieces, and its cardboard close up.</summary>
public sealed class JigsawBoards : Page
{
    private static readonly HashSet<int> golden = [9, 20, 27, 44, 50];

    public JigsawBoards()
    {
        for (int picture = 1; picture <= JigsawPicture.Count; picture++)
        {
            int number = picture;
            PlayBoard($"jigsaw {number} finished", number, 8, _ => true,
                (_, board) => board.ShowFinishedPicture(), 1.5f);
            // Widths vary with the number: pictures 1, 2 and 3 get 8, 10 and 6 columns. The
            // predicate places pieces whose index modulo 5 is 0, 1 or 3, so three in five.
            PlayBoard($"jigsaw {number} begun", number, number % 3 * 2 + 6, piece => piece * 7 % 5 < 3,
                (_, _) => { }, 1.5f);
        }
        PlayBoard("jigsaw light", 1, 8, _ => true, (host, board) =>
        {
            board.Finish();
            // Waits for the first piece to fade below half, so the .7 s count from that moment and
            // not from Finish.
            host.RunUntil(() =>
            {
                Thread.Sleep(4);  // another thread paints the picture, in real time
                return board.All<JigsawPiece>().Any(piece => piece.Opacity < .5f);
            });
        }, .7f);
        // Leaves out the multiples of 3; the hinted piece 15 is one of them and therefore still
        // missing.
        PlayBoard("jigsaw hint", 2, 6, piece => piece % 3 > 0, (_, board) => board.ShowHint(15), 1);
        Play("jigsaw pieces", host =>
        {
            var cardboard = new JigsawCardboard(JigsawPicture.Of(1), 8, 7) { GoldenPieces = golden };
            host.App.Root.Add(new Backdrop(CosmeticLoader.SelectedTheme));
            // Lays pieces 12, 15 up to 54 in three columns and five rows. The columns are lifted
            // by 0, .5 and 1; piece 27 is the golden one among them.
            for (int i = 0; i < 15; i++)
                host.App.Root.Add(new JigsawPiece(cardboard, 12 + i * 3, 200)
                {
                    Anchor = Place.TopLeft, Offset = new(90 + i % 3 * 330, 160 + i / 3 * 330), LiftFraction =
                        i % 3 * .5f,
                });
            host.Run(2);
        });
    }

    private void PlayBoard(string name, int picture, int columns, Func<int, bool> isPlaced, Action<HeadlessHost,
        JigsawBoard> nextSteps, float seconds) =>
        Play(name, host =>
    {
        var cardboard = new JigsawCardboard(JigsawPicture.Of(picture), columns, seed: 7) { GoldenPieces = golden };
        host.App.Root.Add(new Backdrop(CosmeticLoader.SelectedTheme));
        // Shades blocks two columns wide and half the column count high, like a chessboard. With 8
        // columns, piece 10 is in block column 1 and block row 0; the sum is odd, so it is not
        // darker.
        var board = host.App.Root.Add(new JigsawBoard(cardboard, 1000)
            { IsDarker = piece => (piece % columns / 2 + piece / columns / (columns / 2)) % 2 == 0 });
        foreach (int piece in Enumerable.Range(0, cardboard.Count).Where(isPlaced)) board.PlacePiece(piece);
        // The condition never holds, so only the time limit ends this wait.
        host.RunUntil(() => false, 1.5f);
        nextSteps(host, board);
        host.Run(seconds);
    });
}
