namespace Zimoweave;

/// <summary>A duel doesn't wait: go on, or leave it and lose.</summary>
public sealed class ZimoClashGamePausePopup : PopupBase
{
    protected override Node Build() => new PopupCard(Text.LiveOps("clash_pause_title"))
    {
        Livery = Livery.Night,
        Children =
        [
            new PlaceWindow(330, Pose.Look) { StaysSmall = true }, new Words(Text.LiveOps("clash_pause_desc")),
            new BigButton(Text.Misc("keep_playing"), Close) { Name = "play" },
            new QuietButton(Text.LiveOps("clash_leave"), Quit) { Name = "quit" },
        ],
    };

    private void Quit() => CloseAnd(() => ZimoClashMatch.Instance?.QuitMatch());
}
