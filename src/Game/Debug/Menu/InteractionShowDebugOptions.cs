namespace Zimoweave;

/// <summary>
/// Holds the start of the game until a tester lets it go on. No start has this step: who wants it adds it to
/// <see cref="StartUp"/>.
/// </summary>
public sealed class InteractionShowDebugOptions() : ZimoLoadingInteraction("Waiting for YOU")
{
    private static bool IsLocked => DebugTool.Instance.PersistentData.LoadingBlocked;

    public override void Run()
    {
        if (IsLocked) WebServiceController.Instance.Request(WaitForTester(), onFinish);
        else onFinish();
    }

    private static Steps WaitForTester()
    {
        while (IsLocked) yield return Wait.RealSeconds(.5f);
    }
}
