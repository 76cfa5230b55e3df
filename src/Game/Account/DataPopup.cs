namespace Zimoweave;

/// <summary>Asks about the data that the server keeps of the player. Offline there is only another try.</summary>
public abstract class DataPopup : PopupBase
{
    protected abstract Node[] Ask();

    protected Node[] Questions => Util.IsInternetEnabled ? Ask()
        : [new NoConnection(() => Start(TryAgain()))];

    public override void Open()
    {
        base.Open();
        if (Util.IsInternetEnabled) Start(Check());
    }

    /// <summary>Another device may have asked for it, or taken it back.</summary>
    private static Steps Check() => ServerTalk.Wait(web => web.CheckDataDeletion());

    private Steps TryAgain()
    {
        yield return Start(Check());
        Rebuild();
    }
}
