namespace Zimoweave;

public enum CurrentMissionStatus { Locked = 0, Unlocked = 1, Completed = 2 }

/// <summary>A mission's place on the island: its look, its sign, and what Zimo says about it.</summary>
public sealed partial class MissionObject : Node
{
    private readonly ChapterObject parent;
    private readonly MissionSpot spot;
    private MissionSign? sign;
    /// <summary>True during the very first levels: all places look locked then.</summary>
    private bool forceLocked;

    public readonly MissionState myState;

    public MissionObject(ChapterObject parent, MissionSpot spot, MissionState state)
    {
        this.parent = parent;
        this.spot = spot;
        myState = state;
        Anchor = Place.TopLeft;
        Pivot = Place.Center;
        Offset = spot.SignPosition;
        spot.OnTap = Interact;
        spot.OnCellLanded = PlayCellSound;
    }

    public int missionNumber => myState.number;
    private MissionModel Model => parent.GetMissionConfig(missionNumber);
    private string LocalizedName => Text.Chapters($"chapter_{parent.ChapterNumber}_mission_{missionNumber}_name");
    private static ChaptersSave Chapters => Player.Chapters;

    public CurrentMissionStatus Status
    {
        get
        {
            if (forceLocked) return CurrentMissionStatus.Locked;
            if (myState.IsCompleted) return CurrentMissionStatus.Completed;
            return myState.unlocked ? CurrentMissionStatus.Unlocked : CurrentMissionStatus.Locked;
        }
    }

    /// <param name="score">The score that the player saw last.</param>
    public void Setup(bool forceLocked, int score)
    {
        this.forceLocked = forceLocked;
        SetMissionStateVisuals(score);
    }

    private void SetMissionStateVisuals(int score)
    {
        var look = Status switch
        {
            CurrentMissionStatus.Completed => MissionSpotLook.Solved,
            CurrentMissionStatus.Unlocked => MissionSpotLook.Open,
            _ => MissionSpotLook.Closed,
        };
        spot.Show(look, ShareOf(score));
        ShowSign(score);
    }

    private float ShareOf(int score) => Math.Clamp(score / (float)Math.Max(1, myState.maxScore), 0, 1);

    private void ShowSign(int score)
    {
        sign?.Remove();
        sign = Add(new MissionSign(Status, score, myState.maxScore));
    }

    /// <summary>
    /// Shows the levels won since the last visit: more cells fall into place, and the sign counts them.
    /// </summary>
    public Routine? Grow()
    {
        if (Status != CurrentMissionStatus.Unlocked) return null;
        sign!.Fill(myState.score);
        return spot.Grow(ShareOf(myState.score));
    }

    /// <summary>Plays a rising scale while cells fall into place. While a popup is open, the scale is silent.</summary>
    private static void PlayCellSound(int step)
    {
        if (!PopupManager.Instance.IsAnyPopupOpened())
            AudioManager.Instance.PlaySoundWithIndex(AudioType.GAMEPLAY_TileFilledCorrect, step);
    }

    /// <summary>Zimo says how many pictures are still to be found here.</summary>
    public void TellWhatIsMissing()
    {
        int missing = myState.maxScore - myState.score;
        string key = missing switch { <= 0 => "pictures_found", 1 => "picture_needed", _ => "pictures_needed" };
        spot.Bounce();
        Say(Text.Chapters(key, ("place", LocalizedName), ("count", missing)), 4);
    }

    /// <summary>
    /// Introduces the very first mission: light runs over its place, and Zimo explains what missions are.
    /// </summary>
    public void Introduce()
    {
        UnlockMission();
        Say(Text.Chapters("first_mission", ("count", myState.maxScore)), 7);
    }

    /// <summary>Called when the player taps the place: Zimo says something about it.</summary>
    public void Interact()
    {
        int current = Chapters.GetCurrentMissionNumber();
        if (myState.IsCompleted)
            Comment(Model.postMissionZimoComments, "already_finished", "_post_mission_comments");
        else if (missionNumber <= current) Comment(Model.missionZimoComments, "lets_play_another_level", "_comments");
        else Say(Text.Chapters(missionNumber == current + 1 ? "next_stop" : "i_go_later"), 2);
    }

    private void Comment(List<MissionZimoComment> comments, string defaultKey, string suffix)
    {
        if (comments.Count == 0) Say(Text.Chapters(defaultKey), 2);
        else Say(Text.Chapters($"chapter_{parent.ChapterNumber}_mission_{missionNumber}{suffix}"), 4);
    }

    /// <param name="seconds">How long the words stay; with 0, until something else is said.</param>
    public void Say(string text, float seconds)
    {
        Vector2 head = spot.ToScreen(spot.Top), feet = spot.ToScreen(default);
        if (parent.avatar is { avatarHidden: false, IsVisible: true } zimo)
        {
            head = zimo.ToScreen(new(95, 20));
            feet = zimo.ToScreen(zimo.ActualSize * Zimo.Feet);
        }
        SpeechBubbleManager.Say(new SpeechBubble(head, text, seconds)
        {
            SideMargin = EventRail.OccupiedWidth, Obstacles = (Up<SceneSelectLevel>()?.HudAreas ?? [], feet.Y - head.Y),
        });
        AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_ZimoChat);
    }
}
