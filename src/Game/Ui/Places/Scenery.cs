namespace Zimoweave;

/// <summary>
/// A place to play in, as the game's data describes it: the kind of ground, its colours, and the things that stand and
/// float there. The parameters have the names that the fields have in the data.
/// </summary>
/// <param name="ground">The kind of <see cref="Landscape" />, such as "meadow".</param>
/// <param name="sky">The colours of the sky, from top to bottom.</param>
/// <param name="far">The colours of the far ground, from top to bottom.</param>
/// <param name="near">The colours of the near ground, from top to bottom.</param>
/// <param name="horizon">Two landmarks: a large one on the left, a far one on the right.</param>
/// <param name="left">The things in the lower left corner: a large one, then smaller ones.</param>
/// <param name="right">The things in the lower right corner.</param>
/// <param name="floats">The things in the sky or in the water.</param>
public sealed class Scenery(string id, string ground, string sky, string far, string near, string cloud,
    string horizon, string left, string right, string floats)
{
    public string id { get; } = id;
    internal readonly string Ground = ground;
    internal readonly Color[] Sky = TimesOfDay.ParseColours(sky), Far = TimesOfDay.ParseColours(far),
        Near = TimesOfDay.ParseColours(near);
    internal readonly Color Cloud = TimesOfDay.ParseColours(cloud)[0];
    internal readonly string[] Landmarks = horizon.Split(' '), Left = left.Split(' '), Right = right.Split(' '),
        FloatingThings = floats.Split(' ', StringSplitOptions.RemoveEmptyEntries);
}
