namespace Zimoweave;

/// <summary>The hamster tells where jello comes from. A tap anywhere, and all is bright again.</summary>
public sealed class JelloLesson(Node jello, BlockNook nook) : ScreenLesson
{
    private bool canLeave;

    /// <summary>Covered before it could be left, it goes on from there.</summary>
    protected override void OnShow()
    {
        base.OnShow();
        if (!canLeave) Start(Tell());
    }

    private Steps Tell()
    {
        yield return Wait.Layout;
        if (!IsSpeaking)
        {
            Light((jello, 48), (App.Current.IsWide() ? nook.Hamster : nook, InScene(56)));
            Say(() => nook.Hamster.Crown, Text.LiveOps("zimodoku_tutorial"));
            AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_Hamster_Hungry);
        }
        yield return Wait.Seconds(.3f);
        canLeave = true;
        Add(new TapAnywhere(Remove));
    }
}
