namespace Zimoweave;

/// <summary>
/// The player's first quest is done, and Zimo tells them to take what it has brought. Then the hand shows the way out.
/// </summary>
public sealed class QuestsLesson : Node
{
    private readonly TutorialHandHelper hand = new();
    private readonly SpotlightImage dark = new() { LetsThrough = true };

    public QuestsLesson()
    {
        (Width, Height, Loose) = (Length.Fill, Length.Fill, true);
        Children = [dark, hand];
        dark.SetOnClickEvent(() => Up<PopupBase>()?.ShowWayOn());
    }

    protected override bool Covers(Vector2 p) => false;

    /// <summary>All is dark but Zimo and the quest.</summary>
    public Steps Begin(QuestItem quest, QuestHill hill)
    {
        yield return Wait.Layout;
        yield return Wait.Until(() => !Up<PopupBase>()!.popuper.IsTransitioning);
        dark.SetSpotlight(LocalArea(quest.Bounds), quest.Radius);
        dark.SetExtraSpotlights([(LocalArea(hill.Bounds), 48)]);
        yield return Wait.Until(() => hill.IsAtRest);
        SpeechBubbleManager.Say(hill.Speaker, Text.Tutorials("Quest_tut_message_1"));
        AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_ZimoChat);
        PointAt(quest.Prize, tilt: 0);
    }

    /// <summary>The quest was claimed.</summary>
    public Steps End(Node claimed, Node way)
    {
        SpeechBubbleManager.Say(default, "");
        hand.HideHand();
        dark.Remove();
        yield return Wait.Until(() => !claimed.InTree);
        PointAt(way, tilt: 43);
    }

    private void PointAt(Node thing, float tilt) => hand.ClickHand(ToLocal(thing.Center) + new Vector2(0, 24), tilt);

    protected override void OnLeave() => SpeechBubbleManager.Say(default, "");
}
