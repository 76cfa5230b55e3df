/*
 * Explains a duel with a picture, a tray of scoring and time rows, and a text about the towers.
 * MakeExplanation places the picture held in the field, and OnArrived plays the animation of that
 * same instance.
 */
namespace Zimoweave;

/// <summary>How a duel is played, and what it brings.</summary>
public sealed class ZimoClashInfoPopup() : EventInfoPopup(EventName.ZimoClash, width: 960)
{
    private readonly DuelInvitation picture = new();

    protected override void OnArrived() => Play(picture.Begin());

    /// <summary>
    /// The points are literals, so they don't follow the scoring constants of ZimoClashMatch; the
    /// seconds do follow TurnSeconds.
    /// </summary>
    protected override Node[] MakeExplanation() =>
    [
        new PictureWindow(560, new DuelSea(), picture) { ContentScale = 1.15f },
        new Tray
        {
            Width = 840, Padding = (30, 26), Layout = Layout.Column(18),
            Children =
            [
                MakeRow("+10", "clash_info_cell"), MakeRow("+5", "clash_info_line"),
                MakeRow("-10", "clash_info_mistake"),
                MakeRow(Text.LiveOps("clash_info_seconds", ("seconds", ZimoClashMatch.TurnSeconds)), "clash_info_time"),
            ],
        },
        new PopupText(Text.LiveOps("clash_info_towers")),
    ];

    private static Node MakeRow(string points, string text) => new()
    {
        Width = Length.Fill, Layout = Layout.Row(24),
        Children =
        [
            new Label(points)
            {
                // The first character picks the colour: "-10" becomes red, "+5" gets the player's
                // own ink. An empty string would throw here.
                Width = 150, FontSize = 64, Weight = 800,
                Colour = points[0] == '-' ? Tone.Red.Edge : DuelSide.Mine.Ink(),
            },
            new Label(Text.LiveOps(text))
            {
                Width = Length.Fill, FontSize = 46, MaxLines = 0, Align = Topten.RichTextKit.TextAlignment.Left,
            },
        ],
    };
}
