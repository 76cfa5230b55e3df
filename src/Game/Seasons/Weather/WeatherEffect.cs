namespace Zimoweave;

/// <summary>How things move through the air. Burst is for <see cref="Fireworks"/>.</summary>
public enum WeatherMotion { Fall, Tumble, Rise, Hover, Fly, Burst }

/// <summary>Many things of one kind that move through the air.</summary>
/// <param name="look">A name in <see cref="WeatherThings"/>, or the name of an icon.</param>
/// <param name="count">The number of things, or of rockets that fly at the same time.</param>
/// <param name="size">The width of the nearest things; for fireworks, the radius of an open rocket.</param>
/// <param name="speed">In units per second, for the nearest things. Those further away are smaller and slower. For
/// fireworks: how often each rocket flies in 100 seconds.</param>
/// <param name="sway">How far the things swing to each side; for fireworks, how far the sparks sink.</param>
/// <param name="colours">The colours that the things have in turn; white by default.</param>
public sealed record WeatherEffect(
    string look, WeatherMotion way, int count, float size, float speed, float sway, string? colours = null)
{
    public readonly Color[] Colours = [.. (colours ?? "#FFFFFF").Split(' ').Select(Color.Parse)];
}
