/*
 * Shows two reward lists on a pair of scales that starts tilted towards the paid side and comes to
 * rest level. The constructor builds a fixed stand, a beam that can turn, and two pans. On
 * showing, LandFreeGifts drops the free gifts into their pan and meanwhile brings imbalance from 1
 * to 0. Animate reads imbalance, turns it into one angle, and moves beam and pans by it, so they
 * stay joined.
 */
namespace Zimoweave;

/// <summary>
/// A pair of brass scales. The side with the bought things hangs lower at first, until the free things on the other
/// side balance it.
/// </summary>
public sealed class GiftScales : AmbientNode
{
    private const float ArmLength = 228, BeamY = 138, RopeLength = 352, PanRadius = 146;
    private static readonly Color brass = new(0xFFFFB93C), darkBrass = new(0xFFC97A22);

    private readonly PicturePart beam;
    private readonly Node[] pans;
    private readonly SmallGift[] freeGifts;
    /// <summary>
    /// 1 means that the paid side hangs fully down, 0 that the pans are level. The easing takes it
    /// below 0 for a moment, so the free side dips before it settles.
    /// </summary>
    private float imbalance = 1;

    public GiftScales(IReadOnlyList<Reward> paid, IReadOnlyList<Reward> free, string paidText, string freeText)
    {
        Size = Length.Fill;
        Touchable = false;
        Add(new PicturePart(420, 0, Light.Noon, DrawStand));
        beam = Add(new PicturePart(420, BeamY, Light.Noon, DrawBeam));
        // The order counts: Animate pairs the first pan with side -1, the left, and the free gifts
        // are taken from the second.
        pans = [AddPan(-1, paid, paidText, Tone.Blue), AddPan(1, free, freeText, Tone.Red)];
        freeGifts = [.. pans[1].All<SmallGift>()];
    }

    /// <summary>
    /// The pan hangs by its top middle from the end of the beam's arm. Its children are listed from
    /// back to front, with the bowl after the gifts and the text last.
    /// </summary>
    private Node AddPan(int side, IReadOnlyList<Reward> rewards, string text, Tone tone) => Add(new Node
    {
        Width = 2 * PanRadius + 52, Height = RopeLength + 120, Anchor = Place.TopLeft, Pivot = Place.Top,
        Offset = V(420 + side * ArmLength, BeamY),
        Children =
        [
            new Ropes(),
            new SmallGifts(rewards, V(2 * PanRadius + 20, 330), PanRadius, 44, maxInRow: rewards.Count > 4 ? 3 : 2)
            {
                Anchor = Place.Top, Pivot = Place.Bottom, Offset = V(0, RopeLength - 12),
            },
            new Bowl(),
            new Box
            {
                Anchor = Place.Top, Offset = V(0, RopeLength + 26), Height = 68, Radius = 34, Fill = tone.Face,
                Padding = new(28, 4, 28, 0),
                Children =
                [
                    new Label(text)
                    {
                        FontSize = 46, Weight = 800, Colour = Palette.Paper, OutlineColour = tone.Rim, OutlineWidth = 5,
                    },
                ],
            },
        ],
    });

    protected override void OnShow() => Start(LandFreeGifts());

    private Steps LandFreeGifts()
    {
        // Hidden before the wait, or the gifts would already lie in the pan while the popup
        // arrives.
        foreach (var gift in freeGifts) gift.Opacity = 0;
        yield return PopupBase.ArrivalAround(this);
        // Not awaited, so it overlaps with the falling gifts: the first one starts after .3, the
        // beam after .5.
        Tween(1.1f, t => imbalance = 1 - t, Ease.Back(2.4f), .5f);
        foreach (var (i, gift) in freeGifts.Index())
        {
            gift.Tween(.4f, t =>
            {
                gift.Translation = V(0, -190 * (1 - t));
                gift.Opacity = MathF.Min(1, t * 2);
            }, Ease.Back(1), .3f + .12f * i);
        }
    }

    protected override void Animate()
    {
        // At the start the angle is about -.17, which puts the left pan 228 * sin(.17), about 39,
        // lower and the right one as much higher. The small sine keeps the scales swaying by about
        // 4 once they are level.
        float angle = -.17f * imbalance + .018f * MathF.Sin(Time * 1.2f);
        beam.Rotation = angle;
        foreach (var (pan, side) in pans.Zip((int[])[-1, 1]))
            pan.Translation = V(0, side * ArmLength * MathF.Sin(angle));
    }

    private static void DrawStand(ClayPen c)
    {
        c.Blur(Oval(0, 690, 170, 20), 10, Light.Noon.Shade.Fade(.4f));
        // The post starts at BeamY, the height at which the beam is placed, so both move together
        // if it changes.
        c.Shape(Polygon(8, V(-13, BeamY), V(13, BeamY), V(20, 640), V(-20, 640)), brass, 9);
        c.Shape(Dome(684, 132, 62), brass, 14);
        c.Shape(RoundRect(-146, 668, 292, 34, 17), darkBrass.Mix(brass, .5f), 9);
        c.Shape(RoundRect(-30, 470, 60, 26, 13), brass.Lighter(), 7);
    }

    private static void DrawBeam(ClayPen c)
    {
        c.Shape(Blob(V(-ArmLength - 16, -12), V(-90, -26), V(0, -44), V(90, -26), V(ArmLength + 16, -12),
            V(ArmLength + 16, 12), V(90, 4), V(0, 16), V(-90, 4), V(-ArmLength - 16, 12)), brass, 12);
        foreach (int side in (int[])[-1, 1]) c.Shape(Disc(V(side * ArmLength, 0), 19), darkBrass.Mix(brass, .4f), 6);
        c.Shape(Disc(V(0, -14), 44), brass.Lighter(), 11);
        c.Shape(Disc(V(0, -14), 22), Palette.Coral, 8);
    }

    private sealed class Ropes : ClayPicture
    {
        protected override void Paint(ClayPen c)
        {
            float middle = ActualSize.X / 2;
            foreach (float x in (float[])[14, ActualSize.X - 14]) c.Line(V(middle, 4), V(x, RopeLength), 6, darkBrass);
        }
    }

    private sealed class Bowl : ClayPicture
    {
        protected override void Paint(ClayPen c)
        {
            float w = ActualSize.X;
            c.Shape(Blob(V(6, RopeLength), V(w / 2, RopeLength + 6), V(w - 6, RopeLength), V(w * .8f, RopeLength + 48),
                V(w / 2, RopeLength + 62), V(w * .2f, RopeLength + 48)), brass, 14);
            // Drawn after the bowl, so that it covers the bowl's upper edge and the ends of the
            // ropes.
            c.Shape(RoundRect(0, RopeLength - 12, w, 24, 12), brass.Lighter(), 7);
        }
    }
}
