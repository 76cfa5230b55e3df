using Topten.RichTextKit;

namespace Zimoweave;

/// <summary>One row in the list of events that give sweets. A tap opens the event if it is running.</summary>
public sealed class SeasonalCollectionEventRowUi : ZimoButton
{
    public const float FullHeight = 136;

    private readonly Label amountText = new() { FontSize = 52, Weight = 800 };
    private readonly Node statusText = new() { Height = 50, Width = Length.Fill };
    private readonly Node stateIcon = new() { Size = 58 };
    private readonly Glow glow = new();
    /// <summary>The end of the event while its time is shown.</summary>
    private DateTime? shownEnd;

    public readonly Icon Icon;
    /// <summary>Raised when the event ends while the player is looking at the list.</summary>
    public readonly Signal EventEnded = new();
    public SeasonalCollectionEventRow Row { get; private set; }

    private LiveEvent? Live => Row.Source.Kind.Live;
    public string Id => $"{Row.Source.EventName}";

    public SeasonalCollectionEventRowUi(SeasonalCollectionEventRow row, Action<SeasonalCollectionEventRowUi> onTapped)
    {
        Row = row;
        Name = $"{row.Source.EventName}";
        Width = Length.Fill;
        Height = FullHeight;
        Radius = 38;
        Padding = new(22, 0, 26, 0);
        Layout = Layout.Row(16);
        Children =
        [
            glow, Icon = new Icon(Live?.Icon ?? "wrapped-gift", 92),
            new Node
            {
                Width = Length.Fill, Layout = Layout.Column(0),
                Children =
                [
                    new Label(row.Source.Kind.Name)
                    {
                        FontSize = 50, Weight = 800, Width = Length.Fill, Align = TextAlignment.Left,
                    },
                    statusText,
                ],
            },
            amountText, new Icon(GameConstants.GetIconFor(Consumable.CollectionToken), 58), stateIcon,
        ];
        SetOnClickEvent(() => onTapped(this));
    }

    protected override void ShowEnabled() { }

    /// <summary>Shows what follows when the event ends while the player is looking at the list.</summary>
    protected override void OnShow() => RepeatEverySecond(() =>
    {
        if (shownEnd == null || shownEnd > Util.DateUtcNow) return;
        Row = new SeasonalCollectionEventRow(EventsManager.Get<SeasonalCollectionEventController>(), Row.Source);
        ShowState(Row.State);
        EventEnded.Raise();
    });

    public void ShowEarned(int earned) => amountText.Text = Row.Max > 0 ? $"{earned}/{Row.Max}" : $"{earned}";

    public void ShowState(CollectionSourceState state)
    {
        bool isLive = state == CollectionSourceState.Live, isEnded = state == CollectionSourceState.Ended;
        IsEnabled = isLive && Live is { IsOnMap: true };
        // Rows of events that are over have no background. They are drawn below the others, because they slide past
        // them.
        Fill = isEnded ? null : Palette.Paper;
        Order = isEnded ? -1 : 0;
        glow.Active = isLive;
        Icon.Opacity = isEnded ? .5f : 1;
        stateIcon.ReplaceChildren(state switch
        {
            CollectionSourceState.Complete => [new Icon("check-mark-button", 58)],
            CollectionSourceState.Locked => [new Icon("locked", 52)],
            _ => When(IsEnabled, () => new Arrow()),
        });
        var end = Row.LiveEnd;
        shownEnd = isLive && end != default ? end : null;
        var label = new TimeLeft(() => isLive ? FormatTimeLeft(end) : GetStateText(state));
        label.FontSize = 40;
        label.Colour = Palette.Soft;
        label.Weight = 700;
        label.Width = Length.Fill;
        label.Align = TextAlignment.Left;
        statusText.ReplaceChildren(label);
        // Hides the text "ended" if the event itself is running again and only gives no more sweets for this season.
        statusText.Active = !isEnded || Live?.State != EventState.InProgress;
    }

    /// <summary>The background of a running event, which slowly pulses.</summary>
    private sealed class Glow : Box
    {
        public Glow()
        {
            IgnoresLayout = true;
            Size = Length.Fill;
            Radius = 38;
            Fill = Palette.Cream;
            Touchable = false;
        }

        protected override bool IsAmbient => true;
        protected override void Update(float delta) =>
            Opacity = .65f + .35f * (float)Math.Cos(App.Current.Time * Math.PI / .9);
    }

    /// <summary>An arrow that moves to and fro, to invite a tap.</summary>
    private sealed class Arrow : Label
    {
        public Arrow() : base("›")
        {
            FontSize = 96;
            Weight = 800;
            Colour = Palette.Soft;
        }

        protected override bool IsAmbient => true;
        protected override void Update(float delta) =>
            Translation = new(6 - 6 * (float)Math.Cos(App.Current.Time * Math.PI / .6), 0);
    }

    /// <param name="end">The end of the event. Not set if the event is over and its last sweets are still to be
    /// shown.</param>
    private static string FormatTimeLeft(DateTime end)
    {
        string liveText = Palette.Highlight(Text.LiveOps("seasonal_collection_event_live"));
        if (end == default) return liveText;
        var timeLeft = end - Util.DateUtcNow;
        if (timeLeft < TimeSpan.Zero) timeLeft = TimeSpan.Zero;
        return $"{liveText}  {Util.TimeSpanToString(timeLeft)}";
    }

    private string GetStateText(CollectionSourceState state) => state switch
    {
        CollectionSourceState.Complete => Text.LiveOps("collection_source_complete"),
        CollectionSourceState.Ended => Text.LiveOps("event_ended"),
        _ when Row.RequiredLevel > 0 => Text.Misc("unlocks_at_level_number", ("NUMBER", Row.RequiredLevel)),
        _ when Row.NextStart == default => Text.Misc("soon"),
        _ => Numbers.FormatDay(Row.NextStart.ToLocalTime()).ToUpperInvariant(),
    };
}
