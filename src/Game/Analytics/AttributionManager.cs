namespace Zimoweave;

/// <summary>Tells the service that knows where players came from how far they go.</summary>
public sealed class AttributionManager : PersistentSingleton<AttributionManager>
{
    [NotBuiltYet("the attribution service")] public void LogChapterPassed(int chapter) { }
    [NotBuiltYet("the attribution service")] public static void LogTutorialPassed(TutorialType tutorial) { }
    /// <summary>A new player stayed for long on the first day.</summary>
    [NotBuiltYet("the attribution service")] public static void LogDay0Engagement() { }
}
