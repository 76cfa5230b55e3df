namespace Zimoweave;

/// <summary>
/// The tutorial about avatars. A hand points at the player's picture on the map, and then at the one in the profile. A
/// tap on that one ends the tutorial.
/// </summary>
public sealed class AvatarTutorial : ScreenTutorial
{
    private readonly ZimoButton profileButton;
    private readonly string message;

    /// <param name="onTap">Called after the tap, when the screen is bright again.</param>
    /// <param name="message">The text in the speech bubble; empty for none.</param>
    public AvatarTutorial(ZimoButton profileButton, Action onTap, string message = "")
    {
        this.profileButton = profileButton;
        this.message = message;
        EndOnTap(profileButton, onTap);
    }

    protected override void OnShow()
    {
        base.OnShow();
        if (!IsSpeaking) Start(Explain());
    }

    private Steps Explain()
    {
        yield return Start(WaitForButtons());
        Light((profileButton, profileButton.Radius));
        PointAt(profileButton, tilt: 43);
        if (message != "") Say(() => new(profileButton.Center.X, profileButton.Bounds.Top), message);
    }
}

/// <summary>Starts the tutorial after the level that unlocks avatars.</summary>
public sealed class InteractionAvatarTutorial : ZimoInteraction
{
    public InteractionAvatarTutorial() => priority = 900;

    public override void Run()
    {
        var profileButton = App.Current.Root.Find<ProfileImageButtonUi>();
        bool isDue = ProfileImageButtonUi.CanBeChanged && !Player.IsTutorialCompleted(TutorialType.Avatar);
        if (!isDue || profileButton == null)
        {
            Game.RunMapInteractionQueue();
            return;
        }
        // This is saved first, so that a player who ignores the tutorial doesn't see it again at each visit.
        Player.Settings.avatarLessonWaits = false;
        Player.Settings.Save();
        profileButton.Parent!.Add(new AvatarTutorial(profileButton, OpenProfile));
    }

    private static void OpenProfile()
    {
        ProfileImageButtonUi.ProfileImageClicked = true;
        PopupManager.Instance.ShowPopupNow(PopupType.Settings, TutorialType.Avatar,
            onHideCallback: Game.RunMapInteractionQueue);
    }
}
