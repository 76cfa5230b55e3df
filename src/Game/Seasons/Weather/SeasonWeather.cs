namespace Zimoweave;

/// <summary>
/// The weather of a season: things that fall, rise or fly across the screen, such as leaves, lanterns or bats.
/// </summary>
public sealed class SeasonWeather : Node
{
    public SeasonWeather()
    {
        Size = Length.Fill;
        Touchable = false;
    }

    protected override void OnEnter()
    {
        Listen(SkinableResourceProvider.ForceLoadActiveSkin, LoadSkin);
        LoadSkin();
    }

    private void LoadSkin()
    {
        var effects = SkinableResourceProvider.AssetFetch<List<WeatherEffect>>("weather");
        ReplaceChildren((effects ?? []).Select(Node (effect) =>
            effect.way == WeatherMotion.Burst ? new Fireworks(effect) : new WeatherEffectView(effect)));
    }
}
