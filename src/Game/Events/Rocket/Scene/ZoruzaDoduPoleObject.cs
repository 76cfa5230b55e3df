/*
 * Puts together one section of the climb: a dotted route at the back, and at its top a milestone
 * with the ground, the safe button and a sign. RocketScene creates one for each index and places
 * it at SafeXAt, while the dots follow RouteXAt, the same curve that steers the rocket. The popup
 * either marks a safe as opened at once or plays the opening clip, which ends in that same state.
 * Extras for the last safe are added only where the index is the highest.
 */
namespace Zimoweave;

/// <summary>
/// One section of the rocket's way, with a safe at its upper end. The lower safes stand on clouds, the higher ones on
/// planets. The last safe has a gem on top and spotlights behind it.
/// </summary>
public sealed class ZoruzaDoduPoleObject : ClimbPole
{
    /// <summary>
    /// RocketScene divides altitudes by FullHeight to find the place on the route, so it has to
    /// match the distance between two safes, or the rocket would leave its dots.
    /// </summary>
    public const float FullWidth = 380, FullHeight = 720;
    private readonly DottedRoute route;
    private readonly SafeBoxSkin safeBoxSkin;
    /// <summary>
    /// Each section has this object, but only the last one adds it to its safe. Elsewhere the
    /// opening clip moves it unseen.
    /// </summary>
    private readonly Icon gem = new("gem-stone", 120)
    {
        Anchor = Place.Top, Pivot = Place.Bottom, Offset = V(0, 34), Order = 1,
    };

    /// <summary>The safe as a button. Pressing it shows what the safe contains.</summary>
    public ZimoButton safeBoxButton { get; }

    public ZoruzaDoduPoleObject(ZoruzaDodu config, int index) : base(FullWidth, FullHeight)
    {
        var column = config.Column;
        bool isLast = index == column.Poles - 1;
        safeBoxSkin = new SafeBoxSkin(config.TierOf(index));
        // The route comes before the milestone, so that the safe covers the dots and not the
        // reverse.
        Children = [route = new DottedRoute(index, column.LevelsOf(index)), Milestone];
        // The order runs from back to front: beams, ground, flagpole and flag, safe, sign.
        Milestone.ReplaceChildren(
        [
            .. When(isLast, () => new Spotlight()),
            new Ledge(GroundKindOf(index, column.Poles)),
            .. When(isLast, () => new Box  // the flagpole
            {
                Anchor = Place.Top, Pivot = Place.Bottom, Offset = V(-155, 10), Width = 20, Height = 320, Radius = 8,
                Fill = new Color(0xFFF3AD61),
            }),
            .. When(isLast, () => MakeFlag(V(-95, -270))),
            safeBoxButton = new ZimoButton
            {
                Name = $"safe{index}", Size = SafeBoxSkin.Side, Anchor = Place.Top,
                Pivot = Place.Bottom, Offset = V(0, 8), Scale = isLast ? 1.1f : 1, Origin = Place.Bottom,
                Children = [safeBoxSkin, .. When(isLast, () => gem)],
            },
            MakeSign(config.rewardsMilestones[index], 64),
        ]);
    }

    public override (float From, float To) MilestoneSpan => (-SafeBoxSkin.Side, 150);
    public override float Progress { set => route.LitShare = value; }

    /// <summary>
    /// The bubble points at the gem where it can be seen, and otherwise at the safe itself.
    /// </summary>
    public ToolTipBubble PeekMilestoneRewards(List<Reward> rewards) =>
        RewardPreview.Show(gem.IsVisible ? gem : safeBoxButton, rewards);

    /// <summary>Shows the safe open and empty.</summary>
    public void ShowRewardAlreadyOpened()
    {
        safeBoxSkin.Opening = 1;
        gem.Active = false;
        // An opened safe has nothing left to show, so it no longer takes presses.
        safeBoxButton.Touchable = false;
    }

    /// <summary>
    /// The parts overlap: the safe shakes until .4 s, the gem rises from .3 to .9 s, and the door
    /// opens from .4 to 1 s. The factor (1 - t) brings the shaking back to an angle of exactly 0.
    /// </summary>
    public Clip PlayRewardOpenAnimation() => new Clip("a safe opens")
        .Track(0, .4f, t => safeBoxButton.Rotation = .05f * MathF.Sin(t * 25) * (1 - t), Ease.Linear)
        .Track(.3f, .9f, t =>
        {
            gem.Translation = V(0, -170 * t);
            // The gem stays solid for two thirds of its way and then fades: t = .5 gives 1, t =
            // 5/6 gives .5, t = 1 gives 0.
            gem.Opacity = MathF.Min(1, 3 - 3 * t);
        }, Ease.Out)
        .Track(.4f, 1, t => safeBoxSkin.Opening = t, Ease.Out)
        .Call(1, ShowRewardAlreadyOpened);

    /// <summary>What a safe stands on: a cloud in the lower half, and different planets in the upper half.</summary>
    private enum GroundKind { Cloud, PlanetWithCraters, PlanetWithRing, PlanetWithStripes }

    private static GroundKind GroundKindOf(int index, int poleCount)
    {
        // With 5 safes, indexes 0 and 1 stand on clouds (2 and 4 are at most 5), and index 2 is
        // the first on a planet (6 is more). A lone safe gets a planet.
        bool isInLowerHalf = 2 * (index + 1) <= poleCount;
        // The index is added to the enum value, so the three planets must stay next to each other
        // and in this order. Index 3 gives craters, 4 the ring, 5 stripes.
        return isInLowerHalf ? GroundKind.Cloud : GroundKind.PlanetWithCraters + index % 3;
    }

    /// <summary>
    /// The dotted line along the rocket's way, with a large dot for each level. It shines up to the height of the
    /// rocket.
    /// </summary>
    private sealed class DottedRoute(int index, int levels) : LevelLights(levels)
    {
        private const int DotsPerLevel = 4;
        private static readonly Color pale = new(0x90FFFFFF), warm = new(0xFFFFE27A);

        protected override float Overhang => 900;

        protected override void Draw(Pen pen, int level, float litFraction)
        {
            // RouteXAt and SafeXAt return parts of the whole scene's width, not of this section's
            // 380. The width is read two nodes up, from what holds the section, so another node in
            // between would change the measure.
            float screenWidth = Parent!.Parent!.ActualSize.X;
            for (int dot = 1; dot <= DotsPerLevel; dot++)
            {
                bool isLevel = dot == DotsPerLevel;
                // The last dot of a level is the large one. With 3 levels, dot 2 of level 1 lies
                // at (1 + .5) / 3 = .5 of the section, and dot 4 of level 2 at 1, the height of
                // the safe.
                float fraction = (level + (float)dot / DotsPerLevel) / Levels, size = isLevel ? 17 : 7;
                // The .01 absorbs rounding: at a litFraction of .5 the value is 2, and dots 1 and
                // 2 shine.
                bool shines = litFraction * DotsPerLevel >= dot - .01f;
                // The section is centred on its safe, so the safe's place is subtracted. At the
                // top of section 0 that is .71 - .24 = .47 of the width to the right: the rocket
                // passes on the far side.
                float sideways = RocketScene.RouteXAt(index + fraction) - RocketScene.SafeXAt(index);
                var position = V(FullWidth / 2 + screenWidth * sideways, FullHeight * (1 - fraction));
                if (shines && isLevel) pen.Circle(position, size * 1.7f, warm.Fade(.4f));
                pen.Circle(position, size, shines ? warm : pale);
            }
        }
    }

    /// <summary>The cloud or planet on which a safe stands.</summary>
    private sealed class Ledge : ClayPicture
    {
        private readonly GroundKind groundKind;

        public Ledge(GroundKind groundKind)
        {
            this.groundKind = groundKind;
            Height = 330;
            Anchor = Place.Top;
            Touchable = false;
        }

        protected override bool CanAppearLate => true;
        protected override object? PaintKey => groundKind;
        protected override void Paint(ClayPen c)
        {
            var middle = V(ActualSize.X / 2, 158);
            switch (groundKind)
            {
                case GroundKind.Cloud:
                    c.Cloud(400, Palette.Paper, V(middle.X, 112));
                    break;
                case GroundKind.PlanetWithCraters:
                    DrawPlanet(c, middle, new(0xFFF7DE9A), DrawCraters);
                    break;
                case GroundKind.PlanetWithRing:
                    // The back half of the ring is drawn before the planet and the front half
                    // after it, so that the ring seems to go around.
                    DrawRing(c, middle, isFront: false);
                    DrawPlanet(c, middle, new(0xFFFF9FB0), DrawCraters);
                    DrawRing(c, middle, isFront: true);
                    break;
                case GroundKind.PlanetWithStripes:
                    DrawPlanet(c, middle, new(0xFF8FE0D0), DrawStripes);
                    break;
            }
        }

        private static void DrawPlanet(ClayPen c, Vector2 middle, Color colour,
            Action<ClayPen, Vector2, Color> drawSurface)
        {
            // One disc serves as the body and as the mask for the surface, and it is disposed of
            // only after both.
            using var planet = Disc(middle, 160);
            c.Shape(planet, colour, 24);
            c.DrawInside(planet, () => drawSurface(c, middle, colour));
        }

        private static void DrawStripes(ClayPen c, Vector2 middle, Color colour)
        {
            // The stripes end 170 from the middle, beyond the planet's radius of 160, so the mask
            // in DrawPlanet trims them along its edge.
            foreach (float y in (float[])[-70, 10, 84])
                c.Line(Arc(middle + V(-170, y - 30), middle + V(0, y + 26), middle + V(170, y - 30)), 22,
                    colour.Darker().Fade(.35f));
        }

        private static void DrawCraters(ClayPen c, Vector2 middle, Color colour)
        {
            foreach (var (x, y, r) in new[] { (-92f, 30f, 30f), (84, 70, 38), (-30, 112, 22), (104, -30, 20) })
                c.Shape(Oval(middle.X + x, middle.Y + y, r, r * .8f), colour.Mix(colour.Darker(), .45f), 6, .2f);
        }

        private static void DrawRing(ClayPen c, Vector2 middle, bool isFront) =>
            c.DrawTilted(middle.X, middle.Y, -14, () =>
            {
                using var ring = Oval(0, 0, 226, 58).Without(Oval(0, 0, 184, 38));
                // The cut is made in the tilted coordinates, along the ring's long axis: the front
                // keeps y from 0 to 200, the back from -200 to 0.
                using var half = ring.Within(RoundRect(-300, isFront ? 0 : -200, 600, 200));
                c.Shape(half, new(0xFFFFD98A), 9);
            });
    }

    /// <summary>Two beams that cross behind the safe.</summary>
    private sealed class Spotlight : Node
    {
        private const float BeamHeight = 780;

        public Spotlight()
        {
            Width = FullWidth;
            Height = BeamHeight;
            Anchor = Place.Top;
            Pivot = Place.Bottom;
            Offset = V(0, 4);
        }

        protected override bool CanAppearLate => true;
        protected override object? PaintKey => typeof(Spotlight);
        protected override void Paint(Pen pen)
        {
            foreach (int side in new[] { -1, 1 })
            {
                // Each beam leans to the other side, which makes them cross: the left lamp at 90
                // shines towards 380, the right one at 290 towards 0.
                float lampX = FullWidth / 2 + side * 100, beamEndX = FullWidth / 2 - side * 190;
                using var beam = Polygon(4, V(lampX - 16, BeamHeight), V(beamEndX - 130, 0), V(beamEndX + 130, 0),
                    V(lampX + 16, BeamHeight));
                // The colours run from top to bottom, so a beam is strongest at its lamp and fades
                // out above.
                pen.Path(beam, new Fill(new(0x00FFE88A), new(0x50FFE88A), new(0x90FFE88A)));
            }
        }
    }
}
