/*
 * Shows a coin on the button until the page's reward is claimed. Only Refresh updates that coin,
 * so call it after a claim.
 */
namespace Zimoweave;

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

    /// <summary>
    /// Reads the claim afresh at each tap, so it doesn't depend on the last Refresh.
    /// </summary>
    private void Open()
    {
        if (IsClaimed) Util.OpenURL(page.Address());
        else PopupManager.Instance.ShowPopupNow(PopupType.SocialLike, new SocialParam(page));
    }
}
