namespace Zimoweave;

/// <summary>
/// One step of a chain offer: its rewards, the text on its button ("Free" or a price), and what a tap does.
/// </summary>
public sealed record ChainStep(IReadOnlyList<Reward> Rewards, string ButtonText, bool IsFree, Action? OnTap = null);

/// <summary>The card of the chain offer. The steps are wagons of a train in the hills, or boats on a river.</summary>
public sealed class ChainCard : OfferCard
{
    private const int BoatsLook = 1;
    private static CardColours TrainColours => CardColours.From(new(0xFF5C74F2));

    public readonly GiftConvoy Convoy;

    /// <param name="steps">All steps that are still to come.</param>
    /// <param name="finalText">The text when no step is left.</param>
    /// <param name="look">The number of the look. An unknown number gives the first look.</param>
    public ChainCard(string title, IReadOnlyList<ChainStep> steps, string finalText, Label time, int look = 0)
        : this(look == BoatsLook ? CardColours.Bay : TrainColours, title,
            look == BoatsLook ? new River() : new Hills(),
            look == BoatsLook ? new GiftBoats(steps, finalText) : new GiftTrain(steps, finalText),
            look == BoatsLook ? MakeSailingBoat() : MakeLocomotive(), time) { }

    private ChainCard(CardColours colours, string title, ClayPicture scene, GiftConvoy convoy, Node leader, Label time)
        : base(colours, title, [scene, convoy], null, time: time, leaningOut: leader) => Convoy = convoy;

    private static Icon MakeLocomotive() =>
        new("locomotive", 176) { Anchor = Place.TopLeft, Pivot = Place.Center, Offset = V(-44, 262) };

    /// <summary>Draws the boat, because the icon has a strip of water below it, which looks strange on a river.</summary>
    private static PicturePart MakeSailingBoat() =>
        new(-30, 322, Light.Noon, c => c.Boat(150, Palette.Coral, Palette.Sun), Moves.Bob(5, 3.2f));

    protected override bool HasZimo => !Convoy.IsOver;

    /// <summary>Returns the icon at the head of the convoy.</summary>
    public static string IconOf(int look) => look == BoatsLook ? "sailboat" : "locomotive";

    private sealed class Hills : Panorama
    {
        protected override void PaintPart(ClayPen c)
        {
            float w = PartWidth, h = ActualSize.Y;
            c.Gradient(RoundRect(0, 0, w, h), new(0xFF8CB6FF), new(0xFFCFE4FF), new(0xFFFFEBD6));
            (Color, string)[] rows = [(new(0xFFA5DDB4), "evergreen-tree"), (new(0xFF93D49A), "deciduous-tree"),
                (new(0xFF7FCB8B), "cherry-blossom")];
            foreach (var (i, (hillColour, tree)) in rows.Index())
            {
                float railY = GiftTrain.RailY(i), side = i % 2 == 0 ? 1 : -1;
                Vector2 P(float x, float y) => V(w / 2 + side * x, railY + y);
                c.Shape(Blob(P(-520, -60), P(-240, -96), P(0, -44), P(240, -118), P(520, -70), P(520, 400),
                    P(-520, 400)), hillColour, 16, fall: .25f);
                foreach (var (x, y, size) in ((float, float, float)[])[(-20, -44, 86), (42, -46, 66), (-404, -70, 70)])
                    c.Icon(tree, P(x, y).X, P(x, y).Y, size, shadow: 26);
            }
            using var rails = Build(b =>  // three rows, joined by two bends
            {
                b.MoveTo(-40, GiftTrain.RailY(0));
                b.LineTo(w - 100, GiftTrain.RailY(0));
                b.CubicTo(w + 36, GiftTrain.RailY(0), w + 36, GiftTrain.RailY(1), w - 100, GiftTrain.RailY(1));
                b.LineTo(100, GiftTrain.RailY(1));
                b.CubicTo(-36, GiftTrain.RailY(1), -36, GiftTrain.RailY(2), 100, GiftTrain.RailY(2));
                b.LineTo(w + 40, GiftTrain.RailY(2));
            });
            c.Line(rails, 40, new(0xFFF1DDB8));
            c.Dashes(rails, 34, new(0xFFB98252), 12, 18);
            c.Line(rails, 14, new(0xFF7C86B8));
            c.Line(rails, 5, new(0xFFDDE4FA));
        }
    }

    /// <summary>A river between meadows. In a wide window, the meadow goes on behind the card.</summary>
    private sealed class River : ClayPicture
    {
        private const float GroveDistance = 620;

        protected override void Paint(ClayPen c)
        {
            float w = ActualSize.X, h = ActualSize.Y, left = (w - PictureWindow.StandardWidth) / 2;
            c.Gradient(RoundRect(0, 0, w, h), new(0xFFB9EBA0), new(0xFF86D48C), new(0xFF6CC58C));
            c.Canvas.Save();
            c.Canvas.Translate(left, 0);
            using var river = Blob(V(150, -60), V(700, -60), V(792, 180), V(806, 420), V(770, 640), V(800, 860),
                V(740, h + 60), V(90, h + 60), V(36, 840), V(66, 620), V(40, 470),
                V(-110, 400), V(-170, 330), V(-110, 262), V(54, 170));  // with a bay for the sailing boat
            c.Shape(river.Thickened(22), new(0xFFFFE9BE), 12, fall: .25f);
            c.Waves(river, new(0xFF8FE4F4), new(0xFF3FA9DE), 92);
            foreach (var (x, y, size, icon) in ((float, float, float, string)[])[(660, 170, 104, "duck"),
                (150, 470, 84, "lotus"), (706, 612, 68, "lotus"), (170, 880, 90, "lotus")])
                c.Icon(icon, x, y, size, shadow: 12);
            foreach (var (x, y, size, icon) in ((float, float, float, string)[])[(60, 96, 116, "deciduous-tree"),
                (790, 96, 104, "tulip"), (806, 700, 92, "hyacinth"), (30, 640, 96, "tulip"),
                (30, 990, 120, "deciduous-tree"), (812, 990, 110, "deciduous-tree")])
                c.Icon(icon, x, y, size, shadow: 22);
            for (float x = PictureWindow.StandardWidth + 40; x < w - left; x += GroveDistance) DrawGrove(c, x);
            for (float x = -40 - GroveDistance; x > -left - GroveDistance; x -= GroveDistance) DrawGrove(c, x);
            c.Canvas.Restore();
        }

        private static void DrawGrove(ClayPen c, float left)
        {
            foreach (var (x, y, size, icon) in ((float, float, float, string)[])[(190, 104, 118, "deciduous-tree"),
                (90, 150, 156, "deciduous-tree"), (470, 120, 130, "evergreen-tree"), (90, 836, 96, "tulip"),
                (164, 872, 104, "sunflower"), (236, 842, 96, "tulip"), (520, 800, 118, "evergreen-tree"),
                (440, 850, 156, "deciduous-tree")])
                c.Icon(icon, left + x, y, size, shadow: 22);
        }
    }
}
