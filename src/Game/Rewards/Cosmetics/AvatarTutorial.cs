namespace Zimoweave;

/// <summary>
/// The tutorial about avatars. A hand points at the player's picture on the map, and then at the one in the profile. A
/// tap on that one ends the tutorial.
/// </summary>
public sealed class AvatarTutorial : ScreenTutorial
{
    private const float SpotlightRadius = 1000;

    private readonly ZimoButton door;
    private readonly string message;

    /// <param name="leads">Called after the tap, when the screen is bright again.</param>
    /// <param name="words">The text in the speech bubble; empty for none.</param>
    public AvatarTutorial(ZimoButton door, Action leads, string words = "")
    {
        this.door = door;
        this.message = words;
        EndOnTap(door, leads);
    }

    protected override void OnShow()
    {
        base.OnShow();
        if (!IsSpeaking) Start(Explain());
    }

    private Steps Explain()
    {
        yield return Start(WaitForButtons());
        Light((door, SpotlightRadius));
        PointAt(door, tilt: 43);
        if (message != "") Say(() => new(door.Center.X, door.Bounds.Top), message);
    }
}

/// <summary>Starts the tutorial after the level that unlocks avatars.</summary>
public sealed class InteractionAvatarTutorial : ZimoInteraction
{
    public InteractionAvatarTutorial() => priority = 900;

    public override void Run()
    {
        var door = App.Current.Root.Find<ProfileImageButtonUi>();
        bool isDue = ProfileImageButtonUi.CanBeChanged && !Player.IsTutorialCompleted(TutorialType.Avatar);
        if (!isDue || door == null)
        {
            Game.RunMapInteractionQueue();
            return;
        }
        // otherwise a player who ignores the tutorial would see it at each visit
        Player.Settings.avatarLessonWaits = false;
        Player.Settings.Save();
        door.Parent!.Add(new AvatarTutorial(door, OpenProfile));
    }

    private static void OpenProfile()
    {
        ProfileImageButtonUi.ProfileImageClicked = true;
        PopupManager.Instance.ShowPopupNow(PopupType.Settings, TutorialType.Avatar,
            onHideCallback: Game.RunMapInteractionQueue);
    }
}
