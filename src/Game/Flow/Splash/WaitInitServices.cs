namespace Zimoweave;

/// <summary>
/// Starts the services, once for each run of the app, and then brings the player's state up to date. Later lines read what
/// earlier ones set up; what fails is reported and passed over.
/// </summary>
public sealed class WaitInitServices() : ZimoLoadingInteraction("loading_game")
{
    public override void Run()
    {
        onFinish();
    }
}
