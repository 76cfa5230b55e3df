namespace Zimoweave;

/// <summary>One of the game's pages on a social network. The first visit earns some coins.</summary>
public sealed class SocialPage
{
    public required string Icon { get; init; }
    public required string Title { get; init; }
    public required string Description { get; init; }
    public required string Action { get; init; }
    public required string Reason { get; init; }
    public required Func<string> Address { get; init; }
    public required Func<int> Coins { get; init; }
    public required Func<MyPlayerSave, bool> IsClaimed { get; init; }
    public required Action<MyPlayerSave> Claim { get; init; }
    public required Action<MyPlayerSave> MarkShown { get; init; }
    public required Func<Steps> SaveClaim { get; init; }

    private static WebServiceController Server => WebServiceController.Instance;

    public static readonly SocialPage Like = new()
    {
        Icon = "thumbs-up", Title = "like_the_page", Description = "like_the_page_description", Action = "like",
        Reason = "reward_facebook_like",
        Address = () => GameConstants.facebookPageURL, Coins = () => GameConstants.facebookLikeCoinRewardAmount,
        IsClaimed = s => s.claimedFacebookLikeReward, Claim = s => s.claimedFacebookLikeReward = true,
        MarkShown = s => s.likePagePopupShown = true,
        SaveClaim = () => Server.SavePlayerSettings(nameof(MyPlayerSave.claimedFacebookLikeReward)),
    };

    public static readonly SocialPage Follow = new()
    {
        Icon = "camera", Title = "follow_us", Description = "follow_us_description", Action = "follow",
        Reason = "reward_instagram_follow",
        Address = () => GameConstants.instagramProfileURL, Coins = () => GameConstants.instagramFollowCoinRewardAmount,
        IsClaimed = s => s.claimedInstagramFollowReward, Claim = s => s.claimedInstagramFollowReward = true,
        MarkShown = s => s.followProfilePopupShown = true,
        SaveClaim = () => Server.SavePlayerSettings(nameof(MyPlayerSave.claimedInstagramFollowReward)),
    };
}

/// <summary>Leads to a page: at first through the popup that offers coins, later directly.</summary>
public sealed class SocialButton : RoundButton
{
    private readonly SocialPage page;
    private readonly Icon coin;

    private bool IsClaimed => page.IsClaimed(Player.Settings);

    public SocialButton(SocialPage page) : base(page.Icon, size: 124)
    {
        this.page = page;
        coin = Add(new Icon("coin", 60)
        {
            IgnoresLayout = true, Anchor = Place.TopRight, Offset = new(10, -8), Touchable = false,
        });
        SetOnClickEvent(Open);
    }

    public void Refresh() => coin.Active = !IsClaimed;

    private void Open()
    {
        if (IsClaimed) Util.OpenURL(page.Address());
        else PopupManager.Instance.ShowPopupNow(PopupType.SocialLike, new SocialParam(page));
    }
}
