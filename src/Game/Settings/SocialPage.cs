namespace Zimoweave;

/// <summary>One of the game's pages on a social network. The first visit earns some coins.</summary>
public sealed class SocialPage
{
    public required string Icon { get; init; }
    // keys in the localization table Misc
    public required string Title { get; init; }
    public required string Description { get; init; }
    public required string Action { get; init; }
    /// <summary>The reason for the coins that is reported to analytics.</summary>
    public required string Reason { get; init; }
    public required Func<string> Address { get; init; }
    public required Func<int> Coins { get; init; }
    public required Func<MyPlayerSave, bool> IsClaimed { get; init; }
    public required Action<MyPlayerSave> Claim { get; init; }
    /// <summary>Remembers that the popup about this page was shown.</summary>
    public required Action<MyPlayerSave> MarkShown { get; init; }
    /// <summary>Returns the request that tells the server that the coins were claimed.</summary>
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
