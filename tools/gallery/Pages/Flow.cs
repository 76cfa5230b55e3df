namespace Zimoweave.Gallery;

public sealed class Flow : Page
{
    public Flow() => Play("splash", host => { ZimoweaveGame.Start(host.App); host.Run(0.5f); });
}
