namespace Zimoweave;

/// <summary>Tells the player that the match is lost because they didn't play for three turns.</summary>
public sealed class ZimoClashYouForfeitedPopup : PopupBase
{
    public ZimoClashYouForfeitedPopup() => canBeClosed = false;

    protected override Node Build() => new PopupCard(Text.LiveOps("clash_forfeited_title"), closes: false)
    {
        CardColours = CardColours.Night,
        Children =
        [
            new SceneryWindow(380, ZimoPose.Sleep), new PopupText(Text.LiveOps("clash_forfeited_desc")),
            new BigButton(Text.Misc("continue"), Leave) { Name = "continue" },
        ],
    };

    private void Leave() => CloseAnd(() => Game.EndGame(false));
}
