/*
 * Builds the offer card of a holiday by handing OfferCard a GiftTable whose scene is the backdrop
 * and, in front of it, the hanging avatars. The holiday decides the card colours, the scenery and
 * one colour shared by the tablecloth and the avatar frames. After construction only the avatars
 * move here, as Animate turns them a little.
 */
namespace Zimoweave;

public enum Holiday { Hearts, Lanterns, Snow }

/// <summary>The card of the holiday offer. The free avatars hang on a string over the table.</summary>
public sealed class HolidayCard(string title, IReadOnlyList<Reward> rewards, IReadOnlyList<int> avatars,
    Node payButton, Label time, Holiday holiday)
    : OfferCard(HolidayBackdrop.ColoursOf(holiday), title,
        [
            new GiftTable(HolidayBackdrop.ClothColour(holiday), rewards, new HolidayBackdrop(holiday),
                new HangingAvatars(avatars, HolidayBackdrop.ClothColour(holiday))),
        ], payButton, time: time)
{
    /// <summary>The avatars, each of which sways at its own pace.</summary>
    private sealed class HangingAvatars : AmbientNode
    {
        /// <summary>
        /// Up to three avatars keep this distance; four get 760 / 4 = 190 and are scaled to 190 /
        /// 212, about .9, so that they don't overlap.
        /// </summary>
        private const float MaxDistance = 252;

        public HangingAvatars(IReadOnlyList<int> avatars, Color colour)
        {
            Size = Length.Fill;
            Touchable = false;
            float distance = MathF.Min(MaxDistance, 760f / Math.Max(1, avatars.Count));
            foreach (var (i, avatar) in avatars.Index())
            {
                // Three avatars get x = -252, 0 and 252. Their tops then lie at 66, 92 and 66,
                // because the squared term lifts the outer ones along the sagging string.
                float x = (i - (avatars.Count - 1) / 2f) * distance;  // from the middle
                Add(new Node
                {
                    Width = 212, Height = 330, Origin = Place.Top, Anchor = Place.TopLeft, Pivot = Place.Top,
                    Offset = V(420 + x, 92 - 26 * MathF.Pow(x / MaxDistance, 2)),
                    Scale = MathF.Min(1, distance / 212),
                    Children =
                    [
                        new Frame(colour),
                        new Icon(GameConstants.GetAvatarIcon(avatar), 142) { Anchor = Place.Top, Offset = V(0, 89) },
                        new GiftLabel("+1", 44) { Offset = V(0, -40) },
                    ],
                });
            }
        }

        protected override void Animate()
        {
            // All swing at the same rate, about 4.2 seconds for a full swing; the 1.3 per index
            // only shifts the phase, so that neighbours are out of step.
            for (int i = 0; i < Children.Count; i++) Children[i].Rotation = .045f * MathF.Sin(Time * 1.5f + i * 1.3f);
        }
    }

    /// <summary>
    /// Drawn for a node 212 wide, with its middle at 106. The discs are centred at 160, where the
    /// avatar icon has its centre too (89 + 142 / 2), so move both together.
    /// </summary>
    private sealed class Frame(Color colour) : ClayPicture
    {
        protected override object? PaintKey => colour;
        protected override void Paint(ClayPen c)
        {
            Color gold = new(0xFFFFC24A);
            c.Line(V(106, 0), V(106, 60), 6, gold.Darker());
            c.Blur(Disc(V(106, 172), 100), 10, Palette.Shade);
            c.Shape(Disc(V(106, 160), 104), gold, 14);
            c.Shape(Disc(V(106, 160), 86), Palette.Paper.Mix(colour, .16f), 8, fall: .2f);
            foreach (int side in (int[])[-1, 1])  // a bow
                c.Shape(Blob(V(106, 58), V(106 + side * 44, 32), V(106 + side * 52, 62), V(106 + side * 40, 84)),
                    colour, 8);
            // The knot comes last and hides the inner ends of both loops.
            c.Shape(Disc(V(106, 60), 15), colour.Lighter(), 5);
        }
    }
}
