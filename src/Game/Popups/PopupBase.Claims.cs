namespace Zimoweave;

// Somebody may have left a popup open, and had at another device what it still offers.
public abstract partial class PopupBase
{
    private Routine? claiming;

    private static WebServiceController Server => WebServiceController.Instance;
    /// <summary>News waits for the end of a level, and what lies over that mustn't close for it.</summary>
    private static bool IsOnMap => ZimoSceneManager.Instance.IsActiveScene(Scenes.LevelSelect);

    /// <summary>
    /// Whatever the player takes in a popup is taken by this: until the server has told what another device has had,
    /// nothing is paid. If there is news all popups make way for it, and what is still to be had waits on the map. Of
    /// several taps meanwhile the last one counts.
    /// </summary>
    internal void Claim(Action take)
    {
        Claim(take, null);
        App.Current.Awaited = claiming;
    }

    /// <summary>The same for what falls due by itself: it waits until somebody is there.</summary>
    protected void ClaimWhenBack(Action take) => Claim(take, Server.UntilAnswered);

    private void Claim(Action take, Wait? first)
    {
        claiming?.End();
        if (Server.IsLeft && IsOnMap) claiming = Start(ClaimWhenKnown(take, first));
        else take();
    }

    private Steps ClaimWhenKnown(Action take, Wait? first)
    {
        yield return first;                                 // none: with the next frame the server has been asked
        yield return Wait.Until(() => Server.NewsWaits || !Server.MayBringNews);
        if (IsClosing) yield break;                         // the player has left it: it needn't come again either
        if (Server.NewsWaits) ComeAgain();
        else take();
    }

    /// <summary>There is news, and the map has to be free for it.</summary>
    protected void ComeAgain()
    {
        if (Again is { } popup) Game.AddMapInteraction(popup);
        PopupManager.Instance.CloseAllPopups();
    }

    /// <summary>Opens it once more when the news is there, or the event from which it came, unless that is over.</summary>
    protected virtual ZimoInteraction? Again =>
        (leadsTo ?? EventsManager.Instance.All.FirstOrDefault(one => one.IsOpened)) is { } shown
            ? new InteractionOpenEvent(shown) : null;

    private LiveEvent? leadsTo;

    /// <summary>An event may pay as it opens. If there is news, it comes after that, in place of this popup.</summary>
    protected void GoTo(LiveEvent one, Action go)
    {
        leadsTo = one;
        Claim(go);
    }

    /// <summary>
    /// One plays on in it, touch by touch: as soon as it is known that another device has written something it makes
    /// way by itself, since what is played here would count for nothing, or twice.
    /// </summary>
    protected virtual bool MakesWay => false;

    private Steps MakeWay()
    {
        yield return Wait.Until(() => Server.NewsWaits && IsInFront && MakesWay && !IsClosing);
        ComeAgain();
    }
}
