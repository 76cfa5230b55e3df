namespace Zimoweave;

/// <summary>Tells the service that knows where players came from how far they go.</summary>
public sealed class AttributionManager : PersistentSingleton<AttributionManager>
{
    [NotBuiltYet("the attribution service")] public void LogChapterPassed(int chapter) { }
}
