/*
 * Shows up to four cones in a row, from fresh to fully melted, each in a cell with a badge for the
 * points it brings in that state. The constructor builds everything from the event's config, and
 * OnShow starts an endless loop that lets the cones bounce in turn.
 */
namespace Zimoweave;

/// <summary>What a cone is worth while it melts: three cells at the beach, and the sun above them.</summary>
public sealed class ConesExplained : Node
{
    public const float Tall = 470;

    private readonly IceCream[] cones;

    public ConesExplained(ZodedeDariduriRework config)
    {
        (Width, Height, Touchable) = (Length.Fill, Length.Fill, false);
        int states = Math.Min(4, config.MeltStates);
        // The melting runs evenly from 0 to 1: four states give 0, 1/3, 2/3 and 1. The lower limit
        // of 1 avoids dividing 0 by 0 when there is a single state.
        cones = [.. Enumerable.Range(0, states).Select(i => new IceCream(196, 0, i / MathF.Max(1, states - 1)))];
        Children =
        [
            new ParlourBeach(),
            new Node
            {
                Offset = new(0, 24), Layout = Layout.Row(28), Children = [.. cones.Select((cone, i) => new Node
                {
                    Layout = Layout.Column(-26), Children =
                    [
                        new Box
                        {
                            Width = 212, Height = 212, Radius = 34, Fill = Palette.OpenCell, Shadow = 16,
                            Children = [cone],
                        },
                        new Badge($"+{config.GetPointsForMeltState(i)}", i == 0 ? Palette.Leaf : Palette.Sun)
                        {
                            Loose = false, Anchor = Place.Center, Offset = default, Height = 76, Radius = 38,
                        },
                    ],
                })],
            },
        ];
    }

    protected override void OnShow() => Start(Bounce());

    /// <summary>One after the other asks to be taken.</summary>
    private Steps Bounce()
    {
        for (int i = 0;; i++)
        {
            yield return Wait.Seconds(.8f);
            var cone = cones[i % cones.Length];
            // The bounce takes .5 and isn't waited for; the pause of .8 is longer, so it is over
            // before the next cone's turn.
            cone.Tween(.5f, t => cone.Scale = 1 + .12f * t, Ease.Punch(2));
        }
    }
}
