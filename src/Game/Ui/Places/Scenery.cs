namespace Zimoweave;

/// <summary>
/// A place to play in, as its line of data tells it: the ground by name, its colours, and what stands and floats there.
/// </summary>
/// <param name="ground">One of <see cref="Landscape"/>'s.</param>
/// <param name="far">Colours of the far ground, from its crest to its foot.</param>
/// <param name="near">The same in front.</param>
/// <param name="horizon">Two landmarks: a large one on the left, a far one on the right.</param>
/// <param name="left">What stands in the lower left corner: a large thing, then smaller ones.</param>
/// <param name="right">The same on the right.</param>
/// <param name="floats">What is in the sky or in the water.</param>
public sealed class Scenery(string id, string ground, string sky, string far, string near, string cloud,
    string horizon, string left, string right, string floats)
{
    public string id { get; } = id;
    internal readonly string Ground = ground;
    internal readonly Color[] Sky = Hours.Colours(sky), Far = Hours.Colours(far), Near = Hours.Colours(near);
    internal readonly Color Cloud = Hours.Colours(cloud)[0];
    internal readonly string[] Horizon = horizon.Split(' '), Left = left.Split(' '), Right = right.Split(' '),
        Floats = floats.Split(' ', StringSplitOptions.RemoveEmptyEntries);
}
