namespace Zimoweave;

/// <summary>On a corner of what is given for a film: the club spares the player this one.</summary>
public sealed class SparedFilm : Badge
{
    public SparedFilm() : base("", Palette.Grape)
    {
        (Anchor, Offset) = (Place.TopLeft, new(14, 14));
        Add(new Icon("crown", 40));
    }
}

/// <summary>
/// Gives something for watching a video. Where there is no such offer, it isn't shown; one that comes back after a
/// pause may stay and count it down.
/// </summary>
public sealed class AdButton : BigButton
{
    private const double Rhythm = .5;

    private readonly IAdPlacement? offer;
    /// <summary>On the left: what the film gives hangs at the other corner.</summary>
    private readonly SparedFilm skips = new() { Active = false };
    private double lookAt;
    private bool isAsked, isSpent;

    public bool CountsPause { get; init { field = value; Look(); } }
    /// <summary>It keeps its place also when there is nothing to be had, and answers no touch.</summary>
    public bool Stays { get; init { field = value; Look(); } }
    /// <summary>After one film there is no other, until the popup is opened again.</summary>
    public bool IsOnlyOne { get; init; }
    public override bool LeadsOn => base.LeadsOn && Util.IsInternetEnabled;
    /// <summary>The popup knows that it is to be there. If no film is ready then, a tap takes it away.</summary>
    public bool IsOffered { get; init { field = value; Look(); } }

    /// <summary>Where what the film gives is nothing that could hang at its corner.</summary>
    public string Says { get; init { field = value; Look(); } } = Text.Misc("watch_ad");

    /// <param name="place">The popup, as analytics calls it.</param>
    public AdButton(IAdPlacement? offer, string place, Action success, Action? fail = null)
        : base(Text.Misc("watch_ad"), null, "clapper-board")
    {
        (this.offer, Width, Height) = (offer, 640, 148);                            // never larger than the way on
        (Padding, buttonText.FontSize) = (Padding with { Left = 30, Right = 30 }, 58);
        Add(skips);
        SetOnClickEvent(() => Watch(place, success, fail));
        FollowNetwork();
        Look();
    }

    private void Watch(string place, Action success, Action? fail)
    {
        if (!Util.IsInternetEnabled) Notice.Say(Text.Misc("you_are_offline"), "offline");
        else if (offer is not { IsReady: true } && IsOffered) Active = false;
        else if (offer is not { IsReady: true }) Look();
        else
        {
            (isAsked, Interactable) = (true, false);
            offer.Get(place, () =>
            {
                isSpent = IsOnlyOne;
                Hear(success);
            }, () => Hear(fail));
        }
    }

    /// <summary>The film is over. In a popup that stays there may be another one, now or after a pause.</summary>
    private void Hear(Action? call)
    {
        (isAsked, lookAt) = (false, 0);
        call?.Invoke();
    }

    /// <summary>Without one it looks off, and a tap says what is missing.</summary>
    private void FollowNetwork() => Tone = Util.IsInternetEnabled ? Tone.Green : Tone.Grey;

    /// <summary>Is there something to be had now? A button that is seen already never takes its place away.</summary>
    private void Look()
    {
        bool isReady = !isSpent && offer?.IsReady == true;
        var pause = isReady || !CountsPause ? null : offer?.Pause;
        if (pause <= TimeSpan.Zero) pause = null;                                   // it isn't time that is missing
        if (!InTree) Active = IsOffered || Stays || isReady || pause != null;
        Interactable = IsOffered || isReady;
        buttonText.Text = pause is { } left ? Util.TimeSpanToString(left) : Says;
        skips.Active = isReady && offer!.IsSkipAdPerkReady;
    }

    protected override void Update(float delta)
    {
        if (isAsked || App.Current.RealTime < lookAt) return;
        lookAt = App.Current.RealTime + Rhythm;
        FollowNetwork();
        if (CountsPause || !Interactable || skips.Active != offer!.IsSkipAdPerkReady) Look();
    }
}
