/*
 * Builds the daily offer's scene from a table with rewards, a painted kitchen, a calendar leaf and
 * a cover, and animates the cover. When the cover is shown, its Lift steps wait for the popup to
 * arrive, pause, play a sound and then drive the field lift from 0 to 1. Animate turns that one
 * number into position, tilt and size. The table's Delay is derived from the cover's
 * SecondsBeforeLift, so a change to the pause moves both.
 */
namespace Zimoweave;

/// <summary>The card of the daily offer: in a kitchen at sunrise, a cover is lifted from today's rewards.</summary>
public sealed class DailyCard(string title, IReadOnlyList<Reward> rewards, int day, Node payButton, Label time,
    string saves = "")
    : OfferCard(CardColours.Ice, title,
        [
            new GiftTable(new(0xFF4FA6F2), rewards, new Kitchen(), new CalendarLeaf(day),
                new Halo(620) { Anchor = Place.TopLeft, Pivot = Place.Center, Offset = V(420, 520) })
                { Delay = DishCover.SecondsBeforeLift + .1f },
            new DishCover(),
        ], payButton, saves: saves, time: time)
{
    private sealed class Kitchen : Panorama
    {
        protected override void PaintPart(ClayPen c)
        {
            const float w = PartWidth;
            c.Gradient(RoundRect(0, 0, w, 600), new(0xFFFFE9C4), new(0xFFFFDDB4));
            // Odd rows start at -44, half a tile step to the left, which gives a brick pattern.
            // The window frame is drawn later and covers the tiles behind it.
            for (int row = 0; row < 4; row++)  // tiles above the table
                for (float x = row % 2 * -44; x < w; x += 88)
                    c.Block(x + 3, 396 + row * 44, 82, 38, 8, new(0xFFBFE3F7), 4);
            using var glass = RoundRect(210, 60, 420, 330, 30);  // a window with the rising sun
            c.Shape(RoundRect(184, 34, 472, 382, 44), Palette.Paper, 12);
            c.Gradient(glass, new(0xFF7FC4F7), new(0xFFFFD9C0), new(0xFFFFC27A));
            // The hill is wider and deeper than the pane, from 150 to 700 across, so it has to be
            // cut off at the glass.
            c.DrawInside(glass, () =>
            {
                c.Blur(Disc(V(420, 330), 130), 40, new(0xD0FFF3B0));
                c.Dot(V(420, 330), 66, new(0xFFFFD34F));
                c.Shape(Blob(V(150, 360), V(300, 318), V(470, 372), V(700, 340), V(700, 460), V(150, 460)),
                    new(0xFF8FD39A), 8);
            });
            foreach (float x in (float[])[342, 482]) c.Shape(RoundRect(x, 60, 16, 330, 4), Palette.Paper, 4);
            c.Shape(RoundRect(210, 196, 420, 16, 4), Palette.Paper, 4);
            foreach (int side in (int[])[-1, 1])  // curtains
            {
                // Mirrors a point about the window's middle at 420: an x of 252 becomes 168 on the
                // left and 672 on the right.
                Vector2 P(float x, float y) => V(420 + side * x, y);
                c.Shape(Polygon(20, P(252, 22), P(90, 22), P(120, 120), P(206, 250), P(232, 330), P(262, 330)),
                    new(0xFF79BDF6), 14);
            }
            c.Shape(RoundRect(140, 14, 560, 20, 10), new(0xFFC98548), 5);  // the curtain rod
            c.Icon("potted-plant", 110, 552, 150);
            c.Icon("teapot", 742, 556, 150);
        }
    }

    /// <summary>The calendar on the wall, with today's date.</summary>
    private sealed class CalendarLeaf : Node
    {
        public CalendarLeaf(int day)
        {
            Width = 124;
            Height = 138;
            Anchor = Place.TopLeft;
            Offset = V(30, 150);
            Rotation = -.05f;
            // The red strip fills the top 40 of the leaf, so moving the number down by 20 centres
            // it in the white rest.
            Add(new Label($"{day}") { FontSize = 74, Weight = 800, Colour = Palette.Ink, Offset = V(0, 20) });
        }

        protected override void Paint(Pen pen)
        {
            var c = new ClayPen(pen, Light.Noon);
            c.Blur(RoundRect(2, 10, 124, 134, 18), 8, Palette.Shade);
            c.Shape(RoundRect(0, 0, 124, 138, 18), Palette.Paper, 6, fall: .2f);
            // The strip starts above the leaf and is clipped to it, so its top corners follow the
            // leaf's round ones.
            c.DrawInside(RoundRect(0, 0, 124, 138, 18), () => c.Shape(RoundRect(0, -10, 124, 50), Palette.Coral, 6));
        }
    }

    /// <summary>The cover that lies over the rewards and is lifted.</summary>
    private sealed class DishCover : AmbientNode
    {
        public const float SecondsBeforeLift = .5f;

        /// <summary>
        /// How far the cover is up: 0 on the table, 1 at its hovering place. The easing carries it
        /// a little past 1 before it settles.
        /// </summary>
        private float lift;

        public DishCover()
        {
            Scale = 1.4f;
            Origin = Place.Bottom;
            Width = 430;
            Height = 300;
            Anchor = Place.TopLeft;
            Pivot = Place.Bottom;
            Offset = V(420, 690);
            Touchable = false;
        }

        protected override void OnShow() => Start(Lift());

        private Steps Lift()
        {
            yield return PopupBase.ArrivalAround(this);
            yield return Wait.Seconds(SecondsBeforeLift);
            AudioManager.Instance.PlaySound(AudioType.Offer_LidLifts);
            yield return Tween(.7f, t => lift = t, Ease.Back(1.2f));
        }

        protected override void Animate()
        {
            // The sway is multiplied by lift, so the cover lies still at first and starts to hover
            // without a jump. At a lift of .5 it is 148 up, give or take 3.5, and its scale is
            // 1.2.
            Translation = V(0, -296 * lift + 7 * lift * MathF.Sin(Time * 1.7f));
            Rotation = lift * (.16f + .02f * MathF.Sin(Time * 1.3f));
            Scale = 1.4f - .4f * lift;
        }

        protected override void Paint(Pen pen)
        {
            var c = new ClayPen(pen, Light.Noon);
            Color silver = new(0xFFC9D8F2);
            c.Shape(Disc(V(215, 38), 26), new(0xFFFFC94A), 8);
            // The radius of 195 is half the width, which makes a round dome. It is cut off at 262,
            // and the rim drawn last, from 252 to 286, hides the cut.
            using var bell = RoundRect(20, 56, 390, 420, 195).Within(RoundRect(0, 0, 430, 262));
            c.Shape(bell, silver, 30, shine: .9f);
            c.Line(Curve(V(66, 210), V(84, 140), V(140, 92)), 16, Palette.Paper.Fade(.85f));
            c.Shape(RoundRect(0, 252, 430, 34, 17), silver.Lighter(), 9);
        }
    }
}
