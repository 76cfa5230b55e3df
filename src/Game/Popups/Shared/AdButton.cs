namespace Zimoweave;

/// <summary>Gives something for watching a video. Where there is no such offer, it isn't shown.</summary>
public sealed class AdButton : BigButton
{
    private readonly IAdPlacement? offer;
    private readonly Badge skips = new("", Palette.Grape) { Children = [new Icon("crown", 40)] };

    /// <param name="place">The popup, as analytics calls it.</param>
    public AdButton(IAdPlacement? offer, string place, Action success, Action? fail = null)
        : base(Text.Misc("watch_ad"), null, "clapper-board")
    {
        (this.offer, Width, Tone, Active) = (offer, 700, Tone.Green, offer?.IsReady == true);
        Add(skips);
        SetOnClickEvent(() => Watch(place, success, fail));
    }

    private void Watch(string place, Action success, Action? fail)
    {
        if (!Util.IsInternetEnabled) Notice.Say(Text.Misc("you_are_offline"), "wireless");
        else if (offer is not { IsReady: true }) Active = false;
        else
        {
            Interactable = false;
            offer.Get(place, success, () =>
            {
                Interactable = true;
                fail?.Invoke();
            });
        }
    }

    protected override void Update(float delta) => skips.Active = offer is { IsReady: true, IsSkipAdPerkReady: true };
}
