namespace Zimoweave;

/// <summary>
/// Opens when the back key is pressed on the map, and asks whether the player wants to leave the game.
/// </summary>
public sealed class GameQuitPopup : PopupBase
{
    protected override Node Build() => new PopupCard(Text.Misc("leave_title"))
    {
        Children =
        [
            new PlaceWindow(360, Pose.Wave) { StaysSmall = true },
            new Label(Text.Misc("leave_text")) { FontSize = 54, MaxLines = 0, Width = 760 },
            new BigButton(Text.Misc("keep_playing"), Close) { Name = "play" },
            new QuietButton(Text.Misc("leave"), Util.QuitGame) { Name = "quit" },
        ],
    };
}
