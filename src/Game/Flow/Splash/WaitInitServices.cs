namespace Zimoweave;

/// <summary>
/// Starts the services, once for each run of the app, and then brings the player's state up to date. Later lines read what
/// earlier ones set up; what fails is reported and passed over.
/// </summary>
public sealed class WaitInitServices() : ZimoLoadingInteraction("loading_game")
{
    public override void Run()
    {
        InitGameState(GameManager.Instance.playerInfo);
        onFinish();
    }

    private static void InitGameState(MyPlayer player)
    {
        TryInit(player.CustomUserHistorySave.Init);
        TryInit(player.Stats.Init);
        TryInit(player.CreateChapterModelCache);
        TryInit(player.Settings.CheckUpdateVersion);
        TryInit(player.Levels.CheckHotStreakReset);
        TryInit(player.Currencies.InitializeEnergy);
        TryInit(GameManager.Instance.CheckResetHelper);
        TryInit(player.RunFullLocalSave);
        TryInit(player.Settings.ClearFlags);
    }
}
