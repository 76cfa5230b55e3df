/*
 * Shows how a duel ended and leads back to the level select scene. Build turns the match result
 * into a sign that picks the title, sound and podium, and asks the controller for prizes only
 * after a win while endTutorial is unset. If there are options, the continue button stays inactive
 * until a pick fills pickedPrizes, which Continue hands to the controller before closing.
 */
namespace Zimoweave;

/// <summary>How the duel went. After a win the player chooses a prize for the chest.</summary>
public sealed class ZimoClashEndLevelPopup : PopupBase
{
    private readonly ZimoClashMatch match = ZimoClashMatch.Instance!;
    private readonly BigButton continueButton = new(Text.Misc("continue")) { Name = "continue" };
    private List<Reward>? pickedPrizes;

    private static ZimoClashEventController Controller => EventsManager.Get<ZimoClashEventController>();

    public ZimoClashEndLevelPopup() => canBeClosed = false;

    protected override Node Build()
    {
        // Any result other than Win or Loose counts as 0, a tie, which gets no prizes and shares
        // the fail sound with a loss.
        int lead = match.MatchResult switch { MatchResult.Win => 1, MatchResult.Loose => -1, _ => 0 };
        var options = lead > 0 && !Controller.endTutorial ? Controller.GetPrizeOptions() : [];
        AudioManager.Instance.PlaySound(
            lead > 0 ? AudioType.GAMEPLAY_EndLevelSuccess : AudioType.GAMEPLAY_EndLevelFail);
        // Without options no pick would ever activate the button, so it must be active from the
        // start.
        continueButton.Active = options.Count == 0;
        continueButton.SetOnClickEvent(Continue);
        return new PopupCard(GetTitle(lead), closes: false)
        {
            Width = 960, CardColours = Controller.CardColours,
            Children =
            [
                new PictureWindow(560, new DuelSea(),
                    new DuelPodium(Player.PlayerAvatar, match.Opponent.info!.avatar, lead, (MyText, OpponentText)))
                {
                    ContentScale = 1.15f,
                },
                .. When(options.Count > 0, () => new PopupText(Text.LiveOps("clash_pick_prize"))),
                .. When(options.Count > 0, () => MakePrizeChoice(options)),
                continueButton,
            ],
        };
    }

    private static string GetTitle(int lead) => lead switch
    {
        > 0 => Text.LiveOps("you_win"),
        0 => Text.LiveOps("its_a_tie"),
        _ => Text.LiveOps("you_lose"),
    };

    private string MyText
    {
        get
        {
            if (match.levelQuit) return Text.LiveOps("clash_u_left_match");
            return match.HasLostConnection ? Text.LiveOps("clash_u_lost_connection") : $"{match.MyScore}";
        }
    }

    /// <summary>
    /// The notice that the opponent left appears only if the player stayed connected to the end;
    /// otherwise the score is shown.
    /// </summary>
    private string OpponentText => match.levelQuit || match.HasLostConnection || match.Opponent.isInMatch
        ? $"{match.OpponentScore}" : Text.LiveOps("clash_left_match");

    private DuelPrizes MakePrizeChoice(List<List<Reward>> options)
    {
        return new([.. options.Select(prizes => prizes.ConvertAll(prize => prize.GetIconAndText("x{0}")))])
        {
            // The index fits options because Select keeps their order; a later pick replaces the
            // earlier one.
            Picked = index =>
            {
                pickedPrizes = options[index];
                continueButton.Active = true;
            },
        };
    }

    private void Continue()
    {
        if (pickedPrizes != null) Controller.ChoosePrizes(pickedPrizes);
        CloseAnd(() => ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect));
    }
}
