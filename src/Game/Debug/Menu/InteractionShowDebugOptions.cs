namespace Zimoweave;

/// <summary>
/// A step of the start that waits until a tester lets the game go on. It is not in use: <see cref="StartUp"/> would
/// have to list it.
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
