/*
 * Shows a ticket with a row of tearable stubs. The constructor adds the stubs that are left, the
 * paper above them, the crumbs and a text area for the caller to fill. TearStub takes the
 * rightmost stub from the list and animates it until it removes itself. Paper and Stub cut
 * matching holes and notches out of their shared edge, and both leave the paper's look to
 * TicketPaper.
 */
namespace Zimoweave;

/// <summary>
/// A ticket of thick paper. A row of stubs hangs below it, one for each refill. With every refill a stub is torn off.
/// </summary>
public sealed class PaperTicket : Node
{
    public const float FullWidth = 960, NormalHeight = 268, StubHeight = 84;
    /// <summary>The height of a large ticket. The first of several tickets is large.</summary>
    public const float LargeHeight = 430;
    private const float PictureWidth = 232, LargePictureWidth = 300;

    private readonly float ticketHeight;
    private readonly List<Stub> stubs = [];
    private readonly Particles crumbs = new() { Size = Length.Fill, Gravity = 900, Order = 2 };

    public PaperTicket(TicketDesign design, int stubs, int torn = 0, bool isLarge = false)
    {
        ticketHeight = isLarge ? LargeHeight : NormalHeight;
        Width = FullWidth;
        // The row of stubs counts towards the height even when all are torn, so the layout doesn't
        // jump.
        Height = ticketHeight + StubHeight;
        // Torn stubs are missing on the right, while the others keep their place and width: with 7
        // stubs and 2 torn, five of about 137 each are added. If torn reaches the number of stubs,
        // none is.
        for (int i = 0; i < stubs - torn; i++)
            this.stubs.Add(Add(new Stub(design, i, stubs) { Offset = V(i * FullWidth / stubs, ticketHeight) }));
        float pictureWidth = isLarge ? LargePictureWidth : PictureWidth;
        Add(new Paper(design, ticketHeight, pictureWidth));
        Add(crumbs);
        TextArea = Add(new Node
        {
            Anchor = Place.TopLeft, Offset = V(pictureWidth + 46, 20), Width = FullWidth - pictureWidth - 72,
            Height = ticketHeight - 40,
        });
    }

    /// <summary>The free space beside the picture, for a title, the ticket's contents and a button.</summary>
    public Node TextArea { get; }

    /// <summary>Tears off the last stub, hole by hole from its free corner. Then it floats away.</summary>
    /// <param name="overlayOrder">The layer on which the stub flies, so that it passes over what lies below the
    /// ticket.</param>
    public Steps TearStub(int overlayOrder = 0)
    {
        if (stubs.Count == 0) yield break;
        var stub = stubs[^1];
        // The stub leaves the list before it moves, so another call tears the next one.
        stubs.RemoveAt(stubs.Count - 1);
        stub.OverlayOrder = overlayOrder;
        float width = stub.ActualSize.X;
        for (int i = 1; i <= 4; i++)
        {
            // Each of the four jerks adds .075 to the angle reached so far. Together they make .3,
            // the angle at which the fall below begins, so the two must change together.
            float progress = i / 4f, startAngle = stub.Rotation;
            yield return stub.Tween(.075f, t => stub.Rotation = startAngle + .075f * t, Ease.Out);
            // The crumbs follow the tear from right to left, at 3/4, 1/2, 1/4 and 0 of the stub's
            // width.
            crumbs.Burst(V(stub.Offset.X + width * (1 - progress), ticketHeight), 4, 160, 9, .6f, new(0xFFFFF7E6),
                new(0xFFEBD3A8));
        }
        // This tween isn't waited for: the steps end after the tearing, while the stub is still
        // falling.
        stub.Tween(1.1f, t =>
        {
            stub.Translation = V(46 * MathF.Sin(t * 9) + 70 * t, 70 * t + 640 * t * t);
            stub.Rotation = .3f + .5f * MathF.Sin(t * 9 + 1) * t;
            // The stub stays opaque until t is about .7, then fades to 0.
            stub.Opacity = MathF.Min(1, 3.4f * (1 - t));
            if (t >= 1) stub.Remove();
        }, Ease.Linear);
    }

    private sealed class Paper(TicketDesign design, float height, float pictureWidth) : ClayPicture
    {
        /// <summary>
        /// Holds all that Paint reads from this object. A new input to Paint must be added here
        /// too, or different pictures would have equal keys.
        /// </summary>
        protected override object? PaintKey => (design, height, pictureWidth);
        protected override bool IsPaintThreadSafe => true;
        protected override bool KeepsImage => true;
        protected override void Paint(ClayPen c)
        {
            var notches = Union([Disc(V(0, height), 17), Disc(V(FullWidth, height), 17)]);
            // The lower rectangle has no corner radius and covers the round lower corners of the
            // upper one, so only the ticket's top is rounded.
            var shape = Union([RoundRect(0, 0, FullWidth, 120, 30), RoundRect(0, 60, FullWidth, height - 60)])
                .Without(Union([notches, TicketPaper.MakeHoles(V(0, height), V(FullWidth, height))]));
            TicketPaper.Draw(c, shape, (int)design);
            c.Line(RoundRect(14, 14, FullWidth - 28, height - 36, 20), 4, design.Colour().Fade(.55f));
            design.DrawPicture(c, Rect.Create(26, 26, pictureWidth, height - 60));
        }
    }

    private sealed class Stub : ClayPicture
    {
        private readonly TicketDesign design;
        private readonly int number, stubCount;

        public Stub(TicketDesign design, int number, int stubCount)
        {
            this.design = design;
            this.number = number;
            this.stubCount = stubCount;
            Width = FullWidth / stubCount;
            Height = StubHeight;
            Anchor = Place.TopLeft;
            // The stub turns about its left corner, so its right end drops first.
            Origin = Place.TopLeft;
        }

        protected override object? PaintKey => (design, number, stubCount);
        protected override bool IsPaintThreadSafe => true;
        protected override bool KeepsImage => true;
        protected override void Paint(ClayPen c)
        {
            float w = FullWidth / stubCount, h = StubHeight;
            // Both depend on the original number of stubs, so a stub whose right neighbour was
            // torn off keeps the half holes on that side. A single stub is first and last, and has
            // no side holes.
            bool isFirst = number == 0, isLast = number == stubCount - 1;
            List<SKPath> holes = [TicketPaper.MakeHoles(V(0, 0), V(w, 0))];
            if (!isFirst) holes.Add(TicketPaper.MakeHoles(V(0, 0), V(0, h)));
            if (!isLast) holes.Add(TicketPaper.MakeHoles(V(w, 0), V(w, h)));
            // Continues the notch in the lower corner of the paper above.
            if (isFirst) holes.Add(Disc(default, 17));
            if (isLast) holes.Add(Disc(V(w, 0), 17));
            var shape = RoundRect(0, 0, w, h).Without(Union(holes));
            // Seeds from 9 upwards differ from those of the paper, which are 0 to 3.
            TicketPaper.Draw(c, shape, number + 9);
            c.Shape(RoundRect(w / 2 - MathF.Min(w * .36f, 60), 18, MathF.Min(w * .72f, 120), h - 36, 14),
                design.Colour().Lighter().Mix(SKColors.White, .25f), 4);
            var ink = design.Colour().Darker().Mix(design.Colour(), .4f);
            c.DrawAt(w / 2, h / 2 + 1, 34, () => c.Flat(Star(56), ink));
        }
    }
}
