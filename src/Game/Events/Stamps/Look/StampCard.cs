/*
 * Draws the stamp card and plays how new stamps land on it. The constructor lays out the paper,
 * six pale icons, the prize and the dust, then adds the stamps already seen without animation.
 * PlayStamping adds the rest one at a time and marks the prize as ready at the sixth. Both use
 * AddStamp, which keeps the count in step with the picture, while PositionOf gives paper, icons,
 * stamps and dust the same places. Paying and saving are left to the controller.
 */
namespace Zimoweave;

/// <summary>A card with room for six stamps. The prize for a full card is shown beside them.</summary>
public sealed class StampCard : Node
{
    public const int MaxStamps = 6;
    public const float FullWidth = 748;
    private const float FullHeight = 452, StampSize = 152;

    private readonly string icon;
    private readonly Particles dust = new() { Size = Length.Fill, Gravity = 700 };

    /// <summary>The prize for a full card.</summary>
    public readonly PrizeTile Prize;
    /// <summary>
    /// The stamps drawn so far, at most six, while the player's data may hold more.
    /// </summary>
    public int Stamps { get; private set; }

    /// <param name="stamps">The number of stamps that the player has already seen. They are there from the
    /// start.</param>
    public StampCard(Consumable booster, IReadOnlyList<Reward> prize, int stamps)
    {
        icon = GameConstants.GetIconFor(booster);
        Width = FullWidth;
        Height = FullHeight;
        Rotation = -.025f;
        Children =
        [
            new Paper(),
            .. Enumerable.Range(0, MaxStamps).Select(i => new Icon(icon, 88)
            {
                Anchor = Place.TopLeft, Pivot = Place.Center, Offset = PositionOf(i), Opacity = .2f, Touchable = false,
            }),
            Prize = new PrizeTile(prize, 186, isPremium: true)
            {
                Anchor = Place.TopLeft, Pivot = Place.Center, Offset = V(630, FullHeight / 2),
            },
            dust,
        ];
        for (int i = 0; i < Math.Min(stamps, MaxStamps); i++) AddStamp(i);
    }

    /// <summary>
    /// Fills rows of three from the left: stamp 4 is in column 1 of row 1, at 98 + 160 = 258 and
    /// 140 + 172 = 312.
    /// </summary>
    private static Vector2 PositionOf(int i) => V(98 + i % 3 * 160, 140 + i / 3 * 172);

    private Node AddStamp(int i)
    {
        Stamps = i + 1;
        // The tilt comes from the index, not from chance, so a stamp keeps its angle when the card
        // is built again: for 1, .5 * (.7 - .5) = .1.
        return Add(new Node
        {
            Size = StampSize, Anchor = Place.TopLeft, Pivot = Place.Center, Offset = PositionOf(i),
            Touchable = false, Rotation = .5f * ((i * 37 % 10) / 10f - .5f), Children = [new Ink(), new Icon(icon, 92)],
        }, at: Children.Count - 1);  // below the dust
    }

    /// <summary>Puts stamps on the card, one after the other, until it has the given number.</summary>
    public Steps PlayStamping(int count)
    {
        using var fast = new FastForward(this);
        // With 4 stamps drawn and a count of 8, stamps 4 and 5 land and the surplus stays in the
        // player's data.
        while (Stamps < Math.Min(count, MaxStamps))
        {
            // Kept because AddStamp raises Stamps, while the sound and the dust still need this
            // index.
            int i = Stamps;
            var stamper =
                Add(new Stamper { Anchor = Place.TopLeft, Pivot = Place.Bottom, Offset = PositionOf(i) + V(0, 62) });
            yield return stamper.Tween(.2f, t =>
            {
                stamper.Translation = V(60, -330) * (1 - t);
                stamper.Opacity = MathF.Min(1, 3 * t);
            }, Ease.In);
            var stamp = AddStamp(i);
            AudioManager.Instance.PlaySoundWithIndex(AudioType.Stamp_Thump, i);
            stamp.Pulse(.3f, growth: .16f, swings: 2);
            dust.Burst(PositionOf(i), 14, 460, 20, .6f, Palette.Grape, Palette.Sun, Palette.Paper);
            // Not awaited: the card shakes for .34 s while the stamper pauses and lifts off, .2 s
            // in all, and on into the next stamp.
            Tween(.34f, t =>
            {
                Translation = V(0, 16 * t);
                Scale = 1 - .03f * t;
            }, Ease.Punch(3));
            yield return Wait.Seconds(.07f);
            yield return stamper.Tween(.13f, t =>
            {
                stamper.Translation = V(50, -260) * t;
                stamper.Opacity = 1 - t;
            });
            stamper.Remove();
        }
        // Also reached if no stamp was added, so a card that was full from the start gets its
        // prize ready too.
        if (Stamps == MaxStamps) Prize.State = PrizeState.Ready;
    }

    private sealed class Paper : ClayPicture
    {
        protected override void Paint(ClayPen clay)
        {
            float w = ActualSize.X, h = ActualSize.Y;
            Color cream = new(0xFFFFF4DE), line = new(0xFFE0A765);
            using var card = RoundRect(0, 0, w, h, 44).Without(Disc(V(516, 0), 20)).Without(Disc(V(516, h), 20));
            clay.Blur(card.Moved(6, 18), 14, Light.Noon.Shade.Fade(.45f));
            clay.Shape(card, cream, 10, fall: .25f);
            // The tinted prize side is as wide as the whole card and is cut off at the card's
            // outline.
            clay.DrawInside(card, () => clay.Flat(RoundRect(516, 0, w, h), new(0xFFFFDF9E)));
            clay.Dashes(Polyline(V(516, 34), V(516, h - 30)), 6, line, 14, 12);
            for (int i = 0; i < MaxStamps; i++)
            {
                clay.Dot(PositionOf(i), StampSize / 2, new(0xFFFBE3BF));
                clay.Dashes(Disc(PositionOf(i), StampSize / 2 - 5), 5, line.Fade(.8f), 13, 11);
            }
        }
    }

    /// <summary>The ink of a stamp, with a slightly uneven edge.</summary>
    private sealed class Ink : ClayPicture
    {
        protected override void Paint(ClayPen clay)
        {
            float radius = ActualSize.X / 2;
            // The 36 points alternate between the full radius and .92 of it; an even number lets
            // the pattern close without a seam.
            using var ring = Polygon(6, [.. Enumerable.Range(0, 36).Select(GetEdgePoint)]);
            clay.Shape(ring, Palette.Grape, 5, fall: .2f);
            clay.Line(Disc(V(radius, radius), radius * .76f), 5, new(0xCCFFFFFF));
            clay.Dot(V(radius, radius), radius * .66f, new(0xFFEDE4FF));

            Vector2 GetEdgePoint(int i)
            {
                float distance = radius * (i % 2 == 0 ? 1 : .92f);
                return V(radius, radius) + OvalPoint(i / 36f, distance, distance);
            }
        }
    }

    private sealed class Stamper : ClayPicture
    {
        public Stamper()
        {
            Width = 170;
            Height = 250;
            Touchable = false;
        }

        protected override void Paint(ClayPen clay)
        {
            Color wood = new(0xFFE09A52);
            clay.Shape(Blob(V(85, 0), V(128, 30), V(116, 84), V(102, 150), V(112, 190), V(58, 190), V(68, 150),
                V(54, 84), V(42, 30)), wood, 14);
            // Painted after the handle to cover its lower end.
            clay.Shape(RoundRect(8, 178, 154, 48, 18), wood.Darker(), 10);
            clay.Shape(RoundRect(14, 222, 142, 24, 8), Palette.Grape, 6);
        }
    }
}
