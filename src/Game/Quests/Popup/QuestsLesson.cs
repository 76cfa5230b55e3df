namespace Zimoweave;

/// <summary>
/// The player's first quest is done, and Zimo tells them to take what it has brought. Then the hand shows the way out.
/// </summary>
public sealed class QuestsLesson(ShowQuestsPopup popup) : ScreenLesson(popup.ShowWayOn)
{
    /// <summary>All is dark but Zimo and the quest.</summary>
    public Steps Begin(QuestItem quest, QuestHill hill)
    {
        Hush();
        yield return Wait.Layout;
        yield return Wait.Until(() => !popup.popuper.IsTransitioning);
        Light((quest, quest.Radius), (PopupBase.IsWide ? hill.Climber : hill, InScene(48)));
        yield return Wait.Until(() => hill.IsAtRest);
        Say(() => hill.Speaker, Text.Tutorials("Quest_tut_message_1"));
        PointAt(quest.Prize);
    }

    /// <summary>The quest was claimed.</summary>
    public Steps End(Node claimed, Node way)
    {
        Hush();
        Light();
        yield return Wait.Until(() => !claimed.InTree);
        PointAt(way, tilt: 43);
    }
}
