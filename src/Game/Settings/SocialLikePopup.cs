namespace Zimoweave;

public sealed record SocialParam(SocialPage page);

/// <summary>
/// Asks the player to visit one of the game's pages on a social network, and gives coins when they come back.
/// </summary>
public sealed class SocialLikePopup : PopupBase
{
    private SocialPage page = SocialPage.Like;

    protected override void AfterOnSnow(object? param)
    {
        if (param is SocialParam social) page = social.page;
        else if (param is "follow") page = SocialPage.Follow;  // from PopupQueue.json
        page.MarkShown(Player.Settings);
        Player.Settings.Save();
    }

    protected override Node Build() => new PopupCard(Text.Misc(page.Title))
    {
        Children =
        [
            new SceneryWindow(460,
                new Zimo(330, ZimoPose.Wave) { Offset = new(-140, 20) },
                new StandingIcon(page.Icon, 240) { Offset = new(150, 20) }),
            new Label(Text.Misc(page.Description, ("NUMBER", page.Coins()))) { FontSize = 54, MaxLines = 3 },
            new RewardTile("coin", Numbers.Format(page.Coins())),
            new BigButton($"{Text.Misc(page.Action)} <icon={page.Icon}>", () => RunWhenSynced(VisitPage))
            {
                Tone = Tone.Blue,
            },
        ],
    };

    private void VisitPage()
    {
        popuper.popupOut = PopupDirection.None;  // closes without a transition, together with the reward's popup
        var focusManager = AppFocusManager.Instance;
        // not owned by this popup, which may be closed before the player comes back
        focusManager.Listen(focusManager.onAppFocusBack, OnAppFocusBack);
        Util.OpenURL(page.Address());
    }

    /// <summary>
    /// Gives the coins. The game can't see what the player did on the page: coming back is enough, but pays only once.
    /// </summary>
    private void OnAppFocusBack()
    {
        AppFocusManager.Instance.onAppFocusBack.Unsubscribe(OnAppFocusBack);
        if (page.IsClaimed(Player.Settings)) return;
        page.Claim(Player.Settings);
        Player.Settings.Save();
        WebServiceController.Instance.Request(page.SaveClaim());
        Player.Currencies.Increase(Consumable.Coin, page.Coins(), page.Reason, "facebook_like_popup");
        var reward = new RewardParam([new Reward(Consumable.Coin, page.Coins())]);
        OpenOver(PopupType.Reward, reward, Ended ? null : PopupManager.Instance.CloseAllPopups);
    }
}
