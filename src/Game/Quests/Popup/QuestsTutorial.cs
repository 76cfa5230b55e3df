namespace Zimoweave;

/// <summary>
/// The tutorial after the player's first completed quest: Zimo explains how to claim the reward, and then a hand points
/// at the close button.
/// </summary>
public sealed class QuestsTutorial(ShowQuestsPopup popup) : ScreenTutorial(popup.HintMainButton)
{
    /// <summary>
    /// An empty node that is lit first when no quest may be tapped, because only the first lit node can be.
    /// </summary>
    private readonly Node placeholder = new() { Size = 0 };

    private static (Node, float) HillSpotlight(QuestHill hill) =>
        (App.Current.IsWide() ? hill.Climber : hill.Up<PictureWindow>()!, CornersInScene(48));

    /// <summary>Darkens everything but Zimo and the quest, and explains how to claim it.</summary>
    public Steps Begin(QuestItem quest, QuestHill hill)
    {
        HideMessage();
        yield return Wait.Layout;
        yield return PopupBase.ArrivalAround(popup);
        if (popup.canBeClosed) yield break;  // the quest was claimed while the popup reappeared
        Light(() => [(quest, quest.Radius), HillSpotlight(hill)]);
        yield return Wait.Until(() => hill.HasClimbed);
        if (popup.canBeClosed) yield break;
        Say(() => hill.SpeechPosition, Text.Tutorials("Quest_tut_message_1"));
        PointAt(quest.Prize);
    }

    /// <summary>
    /// Explains all quests together. None of them can be tapped meanwhile. When Zimo has spoken, any tap closes them.
    /// </summary>
    public Steps Explain(Tray quests, QuestHill hill, string text)
    {
        onTapBeside = null;
        Add(placeholder);
        Light(() => [(placeholder, 0), (quests, quests.Radius), HillSpotlight(hill)]);
        // A tap speeds up Zimo's climb. The same tap mustn't close the quests, too.
        yield return Wait.Until(() => hill.HasClimbed && !App.Current.Input.IsHolding);
        Say(() => hill.SpeechPosition, text, asksForTap: true);
        onTapBeside = () =>
        {
            Remove();  // or the dark would slide away with the popup
            popup.Close();
        };
    }

    /// <summary>Points at the close button after the quest was claimed.</summary>
    public Steps End(Node claimedRewards, Node closeButton)
    {
        HideMessage();
        Light();
        yield return Wait.Until(() => !claimedRewards.IsInTree);
        PointAt(closeButton, tilt: 43);
    }
}
