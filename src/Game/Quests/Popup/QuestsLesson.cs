namespace Zimoweave;

/// <summary>
/// The player's first quest is done, and Zimo tells them to take what it has brought. Then the hand shows the way out.
/// </summary>
public sealed class QuestsLesson(ShowQuestsPopup popup, Action? tappedBeside = null)
    : ScreenLesson(tappedBeside ?? popup.ShowWayOn)
{
    private readonly Node nothing = new() { Width = 0, Height = 0 };

    private static (Node, float) Seen(QuestHill hill) => (App.Current.IsWide() ? hill.Climber : hill, InScene(48));

    /// <summary>All is dark but Zimo and the quest.</summary>
    public Steps Begin(QuestItem quest, QuestHill hill)
    {
        Hush();
        yield return Wait.Layout;
        yield return Wait.Until(() => !popup.popuper.IsTransitioning);
        if (popup.canBeClosed) yield break;                     // it was claimed while the popup came back
        Light((quest, quest.Radius), Seen(hill));
        yield return Wait.Until(() => hill.IsAtRest);
        if (popup.canBeClosed) yield break;
        Say(() => hill.Speaker, Text.Tutorials("Quest_tut_message_1"));
        PointAt(quest.Prize);
    }

    /// <summary>A word about all of them. None can be touched.</summary>
    public Steps Tell(Tray quests, QuestHill hill, string words)
    {
        Add(nothing);
        Light((nothing, 0), (quests, quests.Radius), Seen(hill));
        yield return Wait.Until(() => hill.IsAtRest);
        Say(() => hill.Speaker, words);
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
