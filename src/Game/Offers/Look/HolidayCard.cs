using static Zimoweave.Outlines;

namespace Zimoweave;

public enum Holiday { Hearts, Lanterns, Snow }

/// <summary>The card of the holiday offer. The free avatars hang on a string over the table.</summary>
public sealed class HolidayCard(string title, IReadOnlyList<Reward> gifts, IReadOnlyList<int> faces, Node pay,
    Label time, Holiday feast) : OfferCard(HolidayBackdrop.ColoursOf(feast), title,
        [new GiftTable(HolidayBackdrop.ClothColour(feast), gifts, new HolidayBackdrop(feast),
            new Faces(faces, HolidayBackdrop.ClothColour(feast)))], pay, time: time)
{
    /// <summary>The avatars, each of which sways at its own pace.</summary>
    private sealed class Faces : AmbientNode
    {
        public Faces(IReadOnlyList<int> faces, Color colour)
        {
            Width = Length.Fill;
            Height = Length.Fill;
            Touchable = false;
            float step = MathF.Min(252, 760f / Math.Max(1, faces.Count));
            foreach (var (i, face) in faces.Index())
            {
                float aside = i - (faces.Count - 1) / 2f;
                Add(new Node
                {
                    Width = 212, Height = 330, Origin = Place.Top, Anchor = Place.TopLeft, Pivot = Place.Top,
                    Offset = V(420 + aside * step, 92 - 26 * aside * aside),
                    Children =
                    [
                        new Frame(colour),
                        new Icon(GameConstants.GetAvatarIcon(face), 142) { Anchor = Place.Top, Offset = V(0, 89) },
                        new GiftLabel("+1", 100) { Offset = V(0, -40) },
                    ],
                });
            }
        }

        protected override void Animate()
        {
            for (int i = 0; i < Children.Count; i++) Children[i].Rotation = .045f * MathF.Sin(Time * 1.5f + i * 1.3f);
        }
    }

    private sealed class Frame(Color colour) : ClayPicture
    {
        protected override object? PaintKey => colour;
        protected override void Paint(ClayPen clay)
        {
            Color gold = new(0xFFFFC24A);
            clay.Line(V(106, 0), V(106, 60), 6, gold.Darker());
            clay.Blur(Disc(V(106, 172), 100), 10, Palette.Shade);
            clay.Shape(Disc(V(106, 160), 104), gold, 14);
            clay.Shape(Disc(V(106, 160), 86), Palette.Paper.Mix(colour, .16f), 8, fall: .2f);
            foreach (int side in (int[])[-1, 1])                                         // a bow
                clay.Shape(Blob(V(106, 58), V(106 + side * 44, 32), V(106 + side * 52, 62), V(106 + side * 40, 84)),
                    colour, 8);
            clay.Shape(Disc(V(106, 60), 15), colour.Lighter(), 5);
        }
    }
}
