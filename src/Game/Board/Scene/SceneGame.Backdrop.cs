namespace Zimoweave;

// The scenery behind the board.
public sealed partial class SceneGame
{
    /// <summary>
    /// The scenery behind the current board. It stays even if the event to which it belongs has ended meanwhile.
    /// </summary>
    public static Scenery CurrentScenery =>
        App.Current.Root.Find<SceneGame>()?.backdrop.Scenery ?? CosmeticLoader.LevelScenery;

    /// <summary>
    /// Creates the scenery of the next level in advance. It is invisible, but its image is ready when the level opens.
    /// </summary>
    public static Node CreateNextBackdrop()
    {
        var backdrop = CreateBackdrop();
        backdrop.AppearsWhenPainted = true;
        backdrop.Opacity = 0;
        backdrop.Touchable = false;
        return backdrop;
    }

    private static Backdrop CreateBackdrop() => new(CosmeticLoader.LevelScenery)
    {
        IsCrowded = IsZimoAside || Game.IsTutorial,
        IsBare = HasBareBackdrop(App.Current.Root.ActualSize, Game.IsTutorial),
    };

    private static bool HasBareBackdrop(Vector2 screenSize, bool isTutorial) =>
        IsShortWindow(screenSize, isTutorial) && !screenSize.IsTablet();
}
