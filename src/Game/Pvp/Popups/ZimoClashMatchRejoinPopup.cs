/*
 * Builds a card from the controller's current match, with both players' avatars and scores, and
 * hands the choice between rejoining and giving up to the controller through two buttons.
 */
namespace Zimoweave;

/// <summary>Offers to return to an interrupted match, in which the opponent still waits.</summary>
public sealed class ZimoClashMatchRejoinPopup : PopupBase
{
    private static ZimoClashEventController Controller => EventsManager.Get<ZimoClashEventController>();

    public ZimoClashMatchRejoinPopup() => canBeClosed = false;
    protected override bool IsCostly => true;

    protected override Node Build()
    {
        // The match must be set before the card is built: the exclamation mark checks nothing at
        // run time, so a null would throw in the next line. The same holds for the opponent's info
        // below.
        var match = Controller.currentMatch!;
        var opponent = match.GetOpponents()[0];
        // Only the description below uses this changed name; "<b>" in it no longer reads as a tag.
        string name = opponent.info!.DisplayName.Replace("<", "<\u200D");  // an invisible character: no tags in names
        var scores = ($"{match.GetMyData()!.score}", $"{opponent.score}");
        return new PopupCard(Text.LiveOps("clash_rejoin_title"), closes: false)
        {
            Width = 960, CardColours = Controller.CardColours,
            Children =
            [
                new PictureWindow(560, new DuelSea(),
                    new DuelPodium(Player.PlayerAvatar, opponent.info.avatar, lead: 0, scores))
                {
                    ContentScale = 1.15f,
                },
                new PopupText(Text.LiveOps("clash_rejoin_desc", ("USERNAME", name))),
                new BigButton(Text.LiveOps("clash_rejoin"), () => CloseAnd(Controller.RejoinMatch)) { Name = "play" },
                new QuietButton(Text.LiveOps("clash_give_up"), () => CloseAnd(GiveUp)) { Name = "give up" },
            ],
        };
    }

    /// <summary>
    /// Uses no state of the popup, so it can run as the action of CloseAnd whether or not the popup
    /// still exists.
    /// </summary>
    private static void GiveUp()
    {
        Controller.GiveUpMatch();
        Game.RunMapInteractionQueue();
    }
}
