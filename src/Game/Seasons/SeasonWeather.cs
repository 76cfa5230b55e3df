/*
 * Lets flakes fall over the whole area of the node. LoadSkin runs on entering and again at each
 * ForceLoadActiveSkin signal, and scatters new flakes or, if the season has no weather, turns the
 * node off. Update only advances the time, from which Draw works out every position afresh.
 */
namespace Zimoweave;

/// <summary>What falls over the map in a season: snow, leaves, petals.</summary>
public sealed class SeasonWeather : Node
{
    private sealed record Weather(string colour, int count, float size, float speed, float sway);

    private readonly List<(float X, float Y, float Near)> flakes = [];
    private Weather? weather;
    private Color colour;
    private float time;

    public SeasonWeather() => (Width, Height, Touchable) = (Length.Fill, Length.Fill, false);

    protected override void OnEnter()
    {
        Listen(SkinableResourceProvider.ForceLoadActiveSkin, LoadSkin);
        LoadSkin();
    }

    private void LoadSkin()
    {
        weather = SkinableResourceProvider.AssetFetch<Weather>("weather");
        Active = weather != null;
        flakes.Clear();
        if (weather == null) return;
        colour = Color.Parse(weather.colour);
        var random = App.Current.Random;
        for (int i = 0; i < weather.count; i++)
            flakes.Add((random.NextSingle(), random.NextSingle(), .45f + .55f * random.NextSingle()));
    }

    protected override void Update(float delta)
    {
        time += delta;
        Redraw();
    }

    protected override void Draw(Pen pen)
    {
        // The list is empty whenever weather is null, so the body can rely on weather.
        foreach (var (x, y, near) in flakes)
        {
            float fall = (y + time * weather!.speed * near / Extent.Y) % 1;
            float aside = MathF.Sin(time * near + x * 40) * weather.sway;
            // At an Extent.Y of 1000, y runs from -40 to 1040, so that flakes wrap round beyond
            // the edges.
            pen.Circle(new(x * Extent.X + aside, fall * (Extent.Y + 80) - 40), weather.size * near,
                colour.WithAlpha((byte)(220 * near)));
        }
    }
}
