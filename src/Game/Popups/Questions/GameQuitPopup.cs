namespace Zimoweave;

/// <summary>The back key on the map: does the player want to leave the game?</summary>
public sealed class GameQuitPopup : PopupBase
{
    protected override Node Build() => new PopupCard(Text.Misc("leave_title"))
    {
        Children =
        [
            new PlaceWindow(360, Pose.Wave) { StaysSmall = true },
            new Label(Text.Misc("leave_text")) { FontSize = 54, Lines = 0, Width = 760 },
            new BigButton(Text.Misc("keep_playing"), Close) { Name = "play" },
            new QuietButton(Text.Misc("leave"), Util.QuitGame) { Name = "quit" },
        ],
    };
}
