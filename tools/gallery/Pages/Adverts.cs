namespace Zimoweave.Gallery;

/// <summary>What one can have for a film, and how it comes.</summary>
public sealed class Adverts : Page
{
    public Adverts()
    {
        foreach (var (name, after) in new[] { ("offers", -1f), ("pays", 0), ("pays soon", .2f), ("flies", .5f) })
            Play($"advert life {name}", host =>
            {
                Begin();
                OpenLevel(host, 60);
                while (Game.livesCount > 0) Game.LoseLife(new(0, 0));
                host.RunUntil(() => host.App.Root.Find<AdButton>() != null);
                host.Run(2);
                if (after >= 0) Watch(host, after);
            });
        foreach (var (name, after) in new[] { ("offers", -1f), ("flies", .2f) })
            Play($"advert energy {name}", host =>
            {
                Begin();
                ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
                host.Run(3);
                Open(host, PopupType.NoEnergy, 2);
                if (after >= 0) Watch(host, after);
            });
    }

    private static void Begin()
    {
        Player.EventConfigData.Init();
        AdsController.Instance.Init();
    }

    /// <summary>So many seconds after the curtain has risen.</summary>
    private static void Watch(HeadlessHost host, float after)
    {
        host.Tap(host.App.Root.Find<AdButton>()!);
        host.RunUntil(() => host.App.Root.Find<FilmTheatre>() is { Lift: < Layers.Transition - 1 }, 20);
        host.Run(after);
    }
}
