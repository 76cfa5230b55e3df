namespace Zimoweave.Gallery;

public sealed class Map : Page
{
    public Map()
    {
        Visit("map first", 1);
        Visit("map", 24);
        Visit("map home", 24, host =>
        {
            GameManager.Instance.playerInfo.AddOrUpdateLevelInfo(24, GameManager.Instance.playerInfo.Chapters.GetCurrentMissionNumber());
            ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
            host.Run(1.1f);
        });
        Visit("map ready", 27, ready: true);
        Popup("map mission done", PopupType.MissionCompleted, new MissionCompletedParam(1, 4));
    }

    private void Visit(string name, int level, Action<HeadlessHost>? then = null, bool ready = false) => Play(name, host =>
    {
        GameManager.Instance.playerInfo.SetLevelAndChapter(level, ready);
        ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
        host.Run(1.5f);
        then?.Invoke(host);
    });

    private void Popup(string name, PopupType type, object? param, float after = 1.5f) => Play(name, host =>
    {
        GameManager.Instance.playerInfo.SetLevelAndChapter(24, false);
        ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
        host.Run(.5f);
        PopupManager.Instance.ShowPopupNow(type, param);
        host.Run(after);
    });
}
