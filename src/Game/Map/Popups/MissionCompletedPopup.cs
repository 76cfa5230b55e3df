namespace Zimoweave;

public sealed record MissionCompletedParam(int chapter, int mission);

/// <summary>The popup after a completed mission. It tells, message by message, what is new at the place.</summary>
public sealed class MissionCompletedPopup : PopupBase<MissionCompletedParam>
{
    private readonly Queue<MissionMessage> missionMessages = [];
    private readonly Label messageText = new() { FontSize = 60, MaxLines = 0 };
    private readonly Celebration celebration = new(CelebrationSize.Most);
    private PopupCard card = null!;
    private Node picture = null!;
    private bool isEndShown;

    public MissionCompletedPopup() => canBeClosed = false;

    protected override Node Build()
    {
        var chapter = Player.ChapterModelCache[Param.chapter];
        foreach (var message in chapter.missions[Param.mission].endMissionMessages)
            missionMessages.Enqueue(message);
        var sea = new Sea(Island.Of(Param.chapter - 1).TimeOfDay);
        card = new PopupCard(Text.Chapters("mission_done"), closes: false)
        {
            Children =
            [
                new PictureWindow(640, sea, new Celebration(CelebrationSize.Most), CreatePicture())
                {
                    OnlyOnWideScreen = true, ContentAnchor = Place.Center,
                },
                picture = new Box
                {
                    Width = 780, Height = 640, Radius = 56, Fill = Palette.Sky, Padding = 24,
                    Children = [CreatePicture()],
                },
                messageText,
                new BigButton(Text.Misc("continue"), Next) { Name = "continue" },
            ],
        };
        if (missionMessages.Count > 0 || Game.LastLevelReached) Next();
        else Listen(popuper.OnEntryTransition, Close);  // without messages, closes by itself
        Add(celebration);
        return card;

        PlacePicture CreatePicture() => new(Param.chapter, Param.mission, isOnIslet: true);
    }

    /// <summary>
    /// Hides the small picture and the celebration round the popup in a wide window. There the place fills the screen,
    /// and has a celebration of its own.
    /// </summary>
    protected override void OnArranged() => picture.Active = celebration.Active = !IsWide;

    /// <summary>
    /// Shows the next message. After the last one the popup closes; when all levels are done, it first tells that more
    /// will come.
    /// </summary>
    private void Next()
    {
        if (missionMessages.TryDequeue(out var message))
        {
            messageText.Text = Text.Chapters(message.missionMessage);
            SetTitle(message.missionTitle.Text);
        }
        else if (Game.LastLevelReached && !isEndShown)
        {
            isEndShown = true;
            messageText.Text = Text.Misc("new_levels_coming_soon");
            SetTitle("");
            foreach (var place in All<PlacePicture>().ToArray())
            {
                place.Parent!.Add(new LookoutPicture());
                place.Remove();
            }
        }
        else
        {
            Close(true);
            return;
        }
        if (messageText.IsVisible) messageText.Tween(.3f, t => messageText.Scale = .7f + .3f * t, Ease.OutBack);
    }

    /// <summary>Shows the title on the ribbon; without a title, hides the ribbon.</summary>
    private void SetTitle(string title)
    {
        card.Ribbon.Title.Text = title;
        card.Ribbon.Active = title != "";
        card.Padding = card.Padding with { Top = title != "" ? 130 : card.Padding.Bottom };
    }
}
