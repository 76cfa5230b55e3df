namespace Zimoweave.LocalServices;

/// <summary>The ways in which an ad can end, as real networks cause them.</summary>
public enum AdOutcome
{
    Seen, ClosedEarly, GiftComesLate, GiftComesTooLate, CannotBeShown, NeverEnds,
}

/// <summary>
/// Stands in for an ad network, in tests and while somebody tries the game out. Instead of a video ad it shows a card
/// that asks how the ad should end.
/// </summary>
public sealed class FakeAdNetwork : Owner, IAdNetwork
{
    private const float LoadingSeconds = .5f;

    private readonly HashSet<AdKind> readyKinds = [];
    private IAdNetworkListener? listener;

    public string Name => "playnetwork";
    /// <summary>True if requests find an ad; false if the network answers each time that it has none.</summary>
    public bool HasAds { get; set; } = true;
    /// <summary>True if the network answers requests at all.</summary>
    public bool AnswersRequests { get; set; } = true;
    /// <summary>What the game earns with one view, in dollars.</summary>
    public double Revenue { get; set; } = .01;
    public int Requests { get; private set; }

    private NetworkAd AdFor(AdKind kind) => new(Name, Revenue, Unit: $"{kind}", Format: $"{kind}", CreativeId: "card");

    public void Start(string user, bool hasConsent, IAdNetworkListener listener)
    {
        this.listener = listener;
        listener.OnInitialized("TRIAL");
    }

    public void Load(AdKind kind)
    {
        Requests++;
        if (AnswersRequests) Start(Answer());

        Steps Answer()
        {
            yield return Wait.RealSeconds(LoadingSeconds);
            if (!HasAds)
            {
                listener!.OnLoadFailed(kind, new("no fill", 204));
                yield break;
            }
            readyKinds.Add(kind);
            listener!.OnLoaded(kind, AdFor(kind));
        }
    }

    public bool IsReady(AdKind kind) => readyKinds.Contains(kind);

    public void Show(AdKind kind, string placement)
    {
        readyKinds.Remove(kind);
        App.Current.Root.Add(new FakeAdCard(kind, outcome => Start(ReportOutcome(kind, outcome))));
    }

    private Steps ReportOutcome(AdKind kind, AdOutcome outcome)
    {
        if (outcome == AdOutcome.NeverEnds) yield break;
        if (outcome == AdOutcome.CannotBeShown)
        {
            listener!.OnDisplayFailed(kind, new("no picture", NetworkCode: 7));
            yield break;
        }
        listener!.OnDisplayed(kind);
        listener.OnRevenuePaid(kind, AdFor(kind));
        if (outcome == AdOutcome.Seen && kind == AdKind.rewarded) listener.OnRewarded(AdFor(kind));
        listener.OnHidden(kind);
        if (outcome is not (AdOutcome.GiftComesLate or AdOutcome.GiftComesTooLate)) yield break;
        yield return Wait.Seconds(outcome == AdOutcome.GiftComesLate ? 1.5f : 2.5f);  // the game waits for 2 seconds
        listener.OnRewarded(AdFor(kind));
    }
}

/// <summary>A card with a button for each way in which an ad can end.</summary>
public sealed class FakeAdCard : ScreenCover
{
    public FakeAdCard(AdKind kind, Action<AdOutcome> answer)
    {
        OverlayOrder = ScreenLayers.Transition;
        Add(new PopupCard($"{kind}", closes: false)
        {
            Layout = Layout.Column(18),
            Children =
            [
                .. Enum.GetValues<AdOutcome>().Select(outcome => new BigButton($"{outcome}", () =>
                {
                    Remove();
                    answer(outcome);
                }) { Name = $"{outcome}", Width = 760, Tone = outcome == AdOutcome.Seen ? Tone.Warm : Tone.Blue }),
            ],
        });
    }
}
