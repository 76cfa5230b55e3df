namespace Zimoweave;

/// <summary>What nearly every file speaks of.</summary>
public static class Shortcuts
{
    public static GameManager Game => GameManager.Instance;
    public static MyPlayer Player => Game.playerInfo;
}
