using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>
/// The board: a frame, the places of the pieces pressed into it, and those that lie there already. At the end a light
/// runs over the seams, they close, and the picture lives.
/// </summary>
public sealed class JigsawBoard : Node
{
    private const float Rim = 18;
    /// <summary>So many seconds a busy machine may take for the picture, and then it comes as it can.</summary>
    private const double Patience = 3;
    private readonly Cardboard cardboard;
    private readonly float cell;
    private readonly Node ghost, pieces;
    private LivingPicture? living;
    private (LivingPicture Picture, Task Painting)? next;

    /// <summary>Places of a second colour, so that one sees which belong together.</summary>
    public Func<int, bool> IsDarker { get; init; } = _ => false;
    public IEnumerable<int> Placed => pieces.All<JigsawPiece>().Select(piece => piece.Index);
    public bool Lives { get; private set; }

    public JigsawBoard(Cardboard cardboard, float width)
    {
        (this.cardboard, cell, Width, Height) = (cardboard, width / cardboard.Across, width, width);
        ghost = Add(new Ghost(cardboard, cell));
        pieces = Add(new Node { Width = Length.Fill, Height = Length.Fill });
    }

    /// <summary>The upper left corner of a piece's place.</summary>
    public Vector2 PlaceOf(int piece)
    {
        var (column, row) = cardboard.CellOf(piece);
        return V(column, row) * cell;
    }

    /// <summary>Lays a piece into its place.</summary>
    public JigsawPiece Put(int piece) => pieces.Add(new JigsawPiece(cardboard, piece, cell)
        { Anchor = Place.TopLeft, Offset = PlaceOf(piece), IsPlaced = true });

    /// <summary>A place that glows until it is removed: for who has looked for a while.</summary>
    public Node Hint(int piece) => Add(new JigsawHint(cardboard.Outline(piece, cell), cell)
        { Anchor = Place.TopLeft, Offset = PlaceOf(piece) });

    /// <summary>These places are out of the question.</summary>
    public Node Shade(IEnumerable<int> places) => Add(new JigsawShade([.. places.Select(Outline)]));

    private SKPath Outline(int piece)
    {
        var place = PlaceOf(piece);
        return cardboard.Outline(piece, cell).Moved(place.X, place.Y);
    }

    /// <summary>Pieces that belong together are complete: they shine for a moment, as one.</summary>
    public Steps Glow(IEnumerable<int> part)
    {
        var glow = Add(new JigsawGlow(Union(part.Select(Outline)), cell));
        yield return Tween(1, glow.Show, Ease.Linear);
        glow.Remove();
    }

    /// <summary>The last pieces are being laid: meanwhile the picture is painted, so that nobody waits for it.</summary>
    public void ExpectEnd()
    {
        if (living != null || next != null) return;
        var picture = new LivingPicture(cardboard.Picture);
        next = (picture, picture.PaintAhead(Extent.X));
    }

    /// <summary>The light runs, and the picture lives.</summary>
    public Routine Finish() => Start(Finishing());

    private Steps Finishing()
    {
        if (Lives) yield break;
        var light = Add(new Node { Width = Length.Fill, Height = Length.Fill, Clips = true });
        ExpectEnd();
        double latest = App.Current.RealTime + Patience;
        yield return Wait.Until(() => next!.Value.Painting.IsCompleted || App.Current.RealTime > latest);
        living = Add(next!.Value.Picture, 0);
        ghost.Active = false;
        yield return null;
        yield return Wait.Until(() => !living.IsComing);
        var beam = light.Add(new JigsawBeam(Extent.X));
        yield return Tween(1.9f, t =>
        {
            beam.Show(t);
            foreach (var piece in pieces.All<JigsawPiece>()) piece.Opacity = Left(piece, t);
        }, Ease.Linear);
        light.Remove();
        Live();
    }

    /// <summary>How much is left of a piece that the light has reached.</summary>
    private float Left(JigsawPiece piece, float t)
    {
        var (column, row) = cardboard.CellOf(piece.Index);
        float reached = (cardboard.Across - column + row) / (2f * cardboard.Across);
        return Math.Clamp(1 - (t * 1.4f - .2f - reached) * 7, 0, 1);
    }

    /// <summary>As it is from then on, and whenever one comes back.</summary>
    public void Live()
    {
        living ??= Add(new LivingPicture(cardboard.Picture), 0);
        ghost.Active = false;
        pieces.Refill();
        living.Wake();
        Lives = true;
    }

    /// <summary>
    /// What is missing is one pale field, the picture only drawn on it in its own colour: enough to look for a piece's
    /// place, and what lies there already shines.
    /// </summary>
    private sealed class Ghost : Node
    {
        private static readonly SKColor Pencil = new(0xFF6A5AA8);
        private const float Dark = .22f;
        private readonly Cardboard cardboard;
        private readonly float cell;

        public Ghost(Cardboard cardboard, float cell) =>
            (this.cardboard, this.cell, Width, Height, Touchable) = (cardboard, cell, Length.Fill, Length.Fill, false);

        protected override bool CanComeLate => true;

        protected override void Paint(Pen pen)
        {
            if (cardboard.Printed(pen, cell) is not { } print) return;
            using var pencil = SKColorFilter.CreateColorMatrix(
            [
                0, 0, 0, 0, Pencil.Red / 255f, 0, 0, 0, 0, Pencil.Green / 255f, 0, 0, 0, 0, Pencil.Blue / 255f,
                -.21f * Dark, -.72f * Dark, -.07f * Dark, 0, Dark,
            ]);
            using var faint = new SKPaint { ColorFilter = pencil };
            var all = new Rect(0, 0, Extent.X, Extent.Y);
            pen.Use(all);
            pen.Canvas.DrawImage(print, all, Print.Smooth, faint);
        }
    }

    protected override bool CanComeLate => true;
    protected override bool PaintsAnywhere => true;

    protected override void Paint(Pen pen)
    {
        var c = new Clay(pen, Light.Noon);
        float width = cell * cardboard.Across;
        c.Blur(Slab(-Rim, -Rim + 16, width + 2 * Rim, width + 2 * Rim, 34), 12, new(0x55281E58));
        c.Form(Slab(-Rim, -Rim, width + 2 * Rim, width + 2 * Rim, 34), new(0xFFD9A06C), 14);
        c.Flat(Slab(-5, -5, width + 10, width + 10, 12), new(0xFF8A5540));
        for (int i = 0; i < cardboard.Count; i++)
        {
            var place = PlaceOf(i);
            JigsawPaint.Empty(c, cardboard.Outline(i, cell).Moved(place.X, place.Y),
                IsDarker(i) ? new(0xFFE4DFF6) : new(0xFFF0ECFC), cell, cardboard.Golden.Contains(i));
        }
    }
}
