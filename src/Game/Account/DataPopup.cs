namespace Zimoweave;

/// <summary>
/// The base of the popups about the data that the server keeps about the player. Without a network, they only offer to
/// try again.
/// </summary>
public abstract class DataPopup : PopupBase
{
    /// <summary>Creates what the card shows if there is a network: the question, and buttons to answer it.</summary>
    protected abstract Node[] MakeQuestion();

    protected Node[] CardContent =>
        Util.IsInternetEnabled ? MakeQuestion() : [new NoConnection(() => Start(TryAgain()))];

    public override void Open()
    {
        base.Open();
        if (Util.IsInternetEnabled) Start(BlockingRequest.Run(CheckDeletionState));
    }

    /// <summary>
    /// Asks the server for the current state, because another device may have requested or cancelled the deletion.
    /// </summary>
    private static Steps CheckDeletionState(WebServiceController web) => web.CheckDataDeletion();

    private Steps TryAgain()
    {
        yield return Start(BlockingRequest.TryAgain(next: CheckDeletionState));
        Rebuild();
    }
}
