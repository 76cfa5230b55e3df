namespace Zimoweave;

/// <summary>Explains how the jigsaw is played.</summary>
public sealed class JigsawEventInfoPopup() : EventInfoPopup(EventName.Jigsaw)
{
    private static JigsawEventController Jigsaw => EventsManager.Get<JigsawEventController>();

    protected override Node[] MakeExplanation() =>
    [
        new PictureWindow(620, new JigsawTable(), new JigsawDemo(Jigsaw.EventData?.jigsawBoardId ?? 1))
        {
            ContentAnchor = Place.Center,
        },
        new PopupText(Text.LiveOps("jigsaw_info_packs")), new PopupText(Text.LiveOps("jigsaw_info_parts")),
        new PopupText(Text.LiveOps("jigsaw_info_golden")),
    ];

    /// <summary>Closes the popup when the run ends, or when the player taps anywhere.</summary>
    protected override void OnEnter()
    {
        Listen(Jigsaw.stateChanged, () => { if (!Jigsaw.IsInProgress) Close(); });
        Add(new TapAnywhere(Close));
    }
}
