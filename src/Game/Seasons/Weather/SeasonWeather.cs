namespace Zimoweave;

/// <summary>What falls, rises or flies over the picture in a season: leaves, lanterns, bats.</summary>
public sealed class SeasonWeather : Node
{
    public SeasonWeather() => (Width, Height, Touchable) = (Length.Fill, Length.Fill, false);

    protected override void OnEnter()
    {
        Listen(SkinableResourceProvider.ForceLoadActiveSkin, LoadSkin);
        LoadSkin();
    }

    private void LoadSkin()
    {
        var flocks = SkinableResourceProvider.AssetFetch<List<Flock>>("weather");
        Refill((flocks ?? []).Select(Node (flock) =>
            flock.way == Way.Burst ? new Fireworks(flock) : new Drift(flock)));
    }
}
