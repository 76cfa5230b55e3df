namespace Zimoweave;

/// <summary>
/// The player's looks can be changed from now on. The hand points at the picture on the map, then at the one in the
/// profile, and whoever taps that has learned it.
/// </summary>
public sealed class AvatarLesson : ScreenLesson
{
    private const float Round = 1000;

    private readonly ZimoButton door;
    private readonly string words;

    /// <param name="leads">What a tap does, once everything is bright again.</param>
    /// <param name="words">What is said of it.</param>
    public AvatarLesson(ZimoButton door, Action leads, string words = "")
    {
        (this.door, this.words) = (door, words);
        LeadThrough(door, leads);
    }

    protected override void OnShow()
    {
        base.OnShow();
        if (!IsSpeaking) Start(Explain());
    }

    private Steps Explain()
    {
        yield return Start(AwaitButtons());
        Light((door, Round));
        PointAt(door, tilt: 43);
        if (words != "") Say(() => new(door.Center.X, door.Bounds.Top), words);
    }
}

/// <summary>After the level that opens the choice of looks.</summary>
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
        Player.Settings.avatarLessonWaits = false;              // whoever leaves it isn't taught at each visit
        Player.Settings.Save();
        door.Parent!.Add(new AvatarLesson(door, OpenProfile));
    }

    private static void OpenProfile()
    {
        ProfileImageButtonUi.ProfileImageClicked = true;
        PopupManager.Instance.ShowPopupNow(PopupType.Settings, TutorialType.Avatar,
            onHideCallback: Game.RunMapInteractionQueue);
    }
}
