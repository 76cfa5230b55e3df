namespace Zimoweave;

/// <summary>
/// A badge on a button with a video: as a member of the club, the player gets the prize without watching this one.
/// </summary>
public sealed class SkipAdBadge : Badge
{
    public SkipAdBadge() : base("", Palette.Grape)
    {
        Anchor = Place.TopLeft;
        Offset = new(14, 14);
        Add(new Icon("crown", 40));
    }
}

/// <summary>
/// A button that gives something for watching a video. It isn't shown if there is no such offer. If the offer is only
/// pausing, the button can stay and count down.
/// </summary>
public sealed class AdButton : BigButton
{
    private const double RefreshInterval = .5;

    private readonly IAdPlacement? placement;
    /// <summary>
    /// The badge for members of the club. It is at the left, because the other corner shows what the video gives.
    /// </summary>
    private readonly SkipAdBadge skipBadge = new() { Active = false };
    private double nextRefresh;
    private bool isWatching, isUsedUp;

    public bool ShowsCountdown { get; init { field = value; Refresh(); } }
    /// <summary>True if the button stays in its place even when there is no video. It is disabled then.</summary>
    public bool StaysVisible { get; init { field = value; Refresh(); } }
    /// <summary>True if only one video can be watched until the popup is opened again.</summary>
    public bool IsOnlyOne { get; init; }
    public override bool IsDefault => base.IsDefault && Util.IsInternetEnabled;
    /// <summary>
    /// True if the popup has already decided to offer a video. If none is ready when the player taps, the button
    /// disappears.
    /// </summary>
    public bool IsOffered { get; init { field = value; Refresh(); } }

    /// <summary>The text of the button. Set it if the prize can't be shown at the corner.</summary>
    public string Caption { get; init { field = value; Refresh(); } } = Text.Misc("watch_ad");

    /// <param name="popupName">The name of the popup in analytics.</param>
    public AdButton(IAdPlacement? placement, string popupName, Action onSuccess, Action? onFail = null)
        : base(Text.Misc("watch_ad"), null, "clapper-board")
    {
        this.placement = placement;
        // The button is smaller than the main button.
        Width = 640;
        Height = 148;
        Padding = Padding with { Left = 30, Right = 30 };
        buttonText.FontSize = 58;
        Add(skipBadge);
        SetOnClickEvent(() => Watch(popupName, onSuccess, onFail));
        UpdateTone();
        Refresh();
    }

    private void Watch(string popupName, Action onSuccess, Action? onFail)
    {
        if (!Util.IsInternetEnabled)
        {
            Notice.Show(Text.Misc("you_are_offline"), "offline");
            return;
        }
        if (placement is not { IsReady: true })
        {
            if (IsOffered) Active = false;
            else Refresh();
            return;
        }
        isWatching = true;
        IsEnabled = false;
        placement.Get(popupName, () =>
        {
            isUsedUp = IsOnlyOne;
            OnAdEnded(onSuccess);
        }, () => OnAdEnded(onFail));
    }

    /// <summary>
    /// Called when the video is over. If the popup stays open there may be another one, now or after a pause.
    /// </summary>
    private void OnAdEnded(Action? callback)
    {
        isWatching = false;
        nextRefresh = 0;
        callback?.Invoke();
    }

    /// <summary>Makes the button grey while there is no network. A tap then says what is missing.</summary>
    private void UpdateTone() => Tone = Util.IsInternetEnabled ? Tone.Green : Tone.Grey;

    /// <summary>
    /// Checks whether there is a video now, and updates the button. A button that is already visible keeps its place.
    /// </summary>
    private void Refresh()
    {
        bool isReady = !isUsedUp && placement?.IsReady == true;
        var timeUntilNextAd = isReady || !ShowsCountdown ? null : placement?.Pause;
        if (timeUntilNextAd <= TimeSpan.Zero) timeUntilNextAd = null;  // the video is missing for another reason
        if (!IsInTree) Active = IsOffered || StaysVisible || isReady || timeUntilNextAd != null;
        IsEnabled = IsOffered || isReady;
        buttonText.Text = timeUntilNextAd is { } time ? Util.TimeSpanToString(time) : Caption;
        skipBadge.Active = isReady && placement!.IsSkipAdPerkReady;
    }

    protected override void Update(float delta)
    {
        if (isWatching || App.Current.RealTime < nextRefresh) return;
        nextRefresh = App.Current.RealTime + RefreshInterval;
        UpdateTone();
        if (ShowsCountdown || !IsEnabled || skipBadge.Active != placement!.IsSkipAdPerkReady) Refresh();
    }
}
