namespace Zimoweave;

/// <summary>A short tutorial in which the hamster explains where jello comes from. A click anywhere ends it.</summary>
public sealed class JelloTutorial(Node jello, HamsterPicture picture) : ScreenTutorial
{
    private bool canLeave;

    /// <summary>
    /// Starts the explanation. If something covered the tutorial before the player could end it, the explanation starts
    /// again.
    /// </summary>
    protected override void OnShow()
    {
        base.OnShow();
        if (!canLeave) Start(Explain());
    }

    private Steps Explain()
    {
        yield return Wait.Layout;
        if (!IsSpeaking)
        {
            Light(() => [(jello, 48), (App.Current.IsWide() ? picture.Hamster : picture, CornersInScene(56))]);
            Say(() => picture.Hamster.HeadTop, Text.LiveOps("zimodoku_tutorial"), asksForTap: true);
            AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_Hamster_Hungry);
        }
        yield return Wait.Seconds(.3f);
        canLeave = true;
        Add(new TapAnywhere(Remove));
    }
}
