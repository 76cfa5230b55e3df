namespace Zimoweave;

/// <summary>Short names for what nearly every file uses.</summary>
public static class Shortcuts
{
    public static GameManager Game => GameManager.Instance;
    public static MyPlayer Player => Game.playerInfo;
}
