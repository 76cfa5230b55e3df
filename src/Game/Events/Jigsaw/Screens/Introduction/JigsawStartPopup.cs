/*
 * Introduces the jigsaw event with a framed preview of the current board on a table background,
 * and hands its texts to the base popup.
 */
namespace Zimoweave;

/// <summary>Introduces a new picture. Every way of closing this popup leads to the table.</summary>
public sealed class JigsawStartPopup()
    : EventStartPopup(EventName.Jigsaw, "jigsaw_description", "jigsaw_farewell", comesAlone: true)
{
    /// <summary>
    /// Board 1 is previewed when there is no event data.
    /// </summary>
    protected override Node Picture => new PictureWindow(660, new JigsawTable(),
        new JigsawPreview(Jigsaw.EventData?.jigsawBoardId ?? 1))
    {
        ContentAnchor = Place.Center, ContentScale = .9f,
        LeaningOut = new Icon("puzzle-pack-heart", 250)
        {
            Anchor = Place.BottomLeft, Offset = V(-70, 10), Rotation = -.1f, Origin = Place.Bottom,
        },
    };

    private static JigsawEventController Jigsaw => EventsManager.Get<JigsawEventController>();

    protected override bool ContinuesOnClose => true;
}
