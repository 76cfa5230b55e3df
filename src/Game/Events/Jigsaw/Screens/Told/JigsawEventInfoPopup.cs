namespace Zimoweave;

/// <summary>Explains how the jigsaw is played.</summary>
public sealed class JigsawEventInfoPopup() : EventInfoPopup(EventName.Jigsaw, Text.LiveOps("jigsaw_title"))
{
    private static JigsawEventController Jigsaw => EventsManager.Get<JigsawEventController>();

    protected override Node[] Explain() =>
    [
        new PictureWindow(620, new PuzzleTable(), new PuzzleShow(Jigsaw.EventData?.jigsawBoardId ?? 1))
        {
            Keeps = Place.Center,
        },
        new Words(Text.LiveOps("jigsaw_info_packs")), new Words(Text.LiveOps("jigsaw_info_parts")),
        new Words(Text.LiveOps("jigsaw_info_golden")),
    ];

    /// <summary>Closes the popup when the run ends, or when the player taps anywhere.</summary>
    protected override void OnEnter()
    {
        Listen(Jigsaw.stateChanged, () => { if (!Jigsaw.IsInProgress) Close(); });
        Add(new TapAnywhere(Close));
    }
}
