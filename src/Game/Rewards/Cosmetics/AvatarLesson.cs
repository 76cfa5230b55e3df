namespace Zimoweave;

/// <summary>The player's looks can be changed from now on: Zimo shows the way there, and any tap follows it.</summary>
public sealed class AvatarLesson : Node
{
    private readonly ProfileImageButtonUi door;
    private readonly SpotlightImage dark = new();
    private readonly TutorialHandHelper hand = new();

    public AvatarLesson(ProfileImageButtonUi door)
    {
        this.door = door;
        (Width, Height, Loose) = (Length.Fill, Length.Fill, true);
        Children = [dark, hand];
        dark.SetOnClickEvent(Choose);
    }

    protected override void OnShow()
    {
        Start(Explain());
        Listen(App.Current.Resizing, () => Start(PointLater()));
    }

    private Steps Explain()
    {
        using (BlockInput("the looks are explained")) yield return Wait.Seconds(.4f);       // the button comes back
        Point();
        if (LevelsController.Instance?.currentChapter is { avatar: not null } island)
            island.GetChapterObjectCurrentMission()?.Say(Text.Misc("choose_avatar"), 0);
    }

    private Steps PointLater()
    {
        yield return Wait.Layout;
        Point();
    }

    private void Point()
    {
        dark.SetSpotlight(RoundOf(door), 200);
        hand.ClickHand(ToLocal(door.Center) + new Vector2(-10, 30), tilt: 43);
        if (LevelsController.Instance?.currentChapter?.avatar is { } zimo)
            dark.SetExtraSpotlights([(RoundOf(zimo), 200)]);
    }

    private Rect RoundOf(Node thing)
    {
        var area = LocalArea(thing.Bounds);
        area.Inflate(16, 16);
        return area;
    }

    private void Choose()
    {
        Player.Tutorials.Complete(TutorialType.Avatar);
        ProfileImageButtonUi.GoToCosmetics(then: Game.RunMapInteractionQueue);
        Remove();
    }

    protected override void OnLeave() => SpeechBubbleManager.Say(default, "");
}

/// <summary>After the level that opens the choice of looks.</summary>
public sealed class InteractionAvatarTutorial : ZimoInteraction
{
    public InteractionAvatarTutorial() => priority = 900;

    public override void Run()
    {
        var door = App.Current.Root.Find<ProfileImageButtonUi>();
        bool isDue = !Player.IsTutorialCompleted(TutorialType.Avatar) && door is { Active: true };
        if (isDue) door!.Parent!.Add(new AvatarLesson(door));
        else Game.RunMapInteractionQueue();
    }
}
