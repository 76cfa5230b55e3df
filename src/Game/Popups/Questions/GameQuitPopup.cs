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
            new SceneryWindow(360, ZimoPose.Wave) { StaysSmall = true },
            new PopupText(Text.Misc("leave_text")),
            new BigButton(Text.Misc("keep_playing"), Close) { Name = "play" },
            new QuietButton(Text.Misc("leave"), Util.QuitGame) { Name = "quit" },
        ],
    };
}
