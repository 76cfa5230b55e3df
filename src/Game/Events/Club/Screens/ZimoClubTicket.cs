using Topten.RichTextKit;

namespace Zimoweave;

/// <summary>A ticket in the club. It shows what it gives, and its price, or the time until it is refilled.</summary>
public sealed class ZimoClubTicket : Node
{
    private const float ButtonWidth = 216;
    private const TextAlignment Left = TextAlignment.Left;
    private static readonly Color ink = new(0xFF6B4A3A);

    private readonly Action<ZimoClubTicket> buy;
    private readonly bool isNew, isLarge;
    private PaperTicket paper = null!;
    private Routine? tearing;

    private static ZimoClubSave ClubSave => SaveSystem.GetData<ZimoClubSave>();

    /// <param name="isLarge">True for the ticket that is recommended.</param>
    public ZimoClubTicket(ZimoClubBundleController controller, Action<ZimoClubTicket> buy, bool isNew, bool isLarge)
    {
        Controller = controller;
        this.buy = buy;
        this.isNew = isNew;
        this.isLarge = isLarge;
        Width = PaperTicket.FullWidth;
        Height = (isLarge ? PaperTicket.LargeHeight : PaperTicket.NormalHeight) + PaperTicket.StubHeight;
    }

    public ZimoClubBundleController Controller { get; }

    private ZimoClubBundle Bundle => Controller.Bundle!;
    private ZimoClubPlayerData Data => Controller.PlayerData;
    /// <summary>What the ticket gives: what the player has bought, or what is sold now.</summary>
    private ZimoClubPreviousPurchaseData Contents => Data.IsBundleActive ? Data.PreviousPurchaseData : new(Bundle);

    protected override void OnShow() => SetupTicket();

    /// <summary>
    /// Shows the current state of the ticket. Stubs that were torn off since the player's last visit are torn off now,
    /// with an animation.
    /// </summary>
    public void SetupTicket()
    {
        bool isOpen = Data.IsBundleActive;  // true if the player has the ticket now
        // The last date in the list is the end of the ticket, not a refill.
        int stubs = isOpen ? Data.PerkResetDatesList.Count - 1 : Bundle.Refills;
        int torn = isOpen ? Math.Min(stubs, Data.FillCount) : 0;
        int seenTorn = Math.Min(torn, ClubSave.TornStubs.GetValueOrDefault(Bundle.Name));
        paper = new PaperTicket(Controller.Design, Math.Max(1, stubs), seenTorn, isLarge);
        paper.TextArea.ReplaceChildren(MakeDescription(), isOpen ? MakeTimes() : MakePrice());
        ReplaceChildren(paper);
        if (isNew) Add(new Badge(Text.Misc("new")) { Anchor = Place.TopLeft, Offset = V(60, 14) });
        tearing?.End();
        if (seenTorn < torn) tearing = Start(TearStubs(seenTorn, torn));
    }

    /// <summary>Lets the ticket that the player takes stand out over all others for a moment.</summary>
    public Tween ComeForward()
    {
        OverlayOrder = ScreenLayers.FlyingItem;
        return Tween(.45f, t =>
        {
            Scale = 1 + .07f * MathF.Sin(t * MathF.PI);
            if (t >= 1) OverlayOrder = 0;
        }, Ease.InOut);
    }

    private Steps TearStubs(int seenTorn, int torn)
    {
        yield return Wait.Seconds(.9f);
        while (seenTorn < torn)
        {
            AudioManager.Instance.PlaySound(AudioType.Club_StubTorn);
            yield return paper.Start(paper.TearStub(ScreenLayers.FlyingItem));
            seenTorn++;
            ClubSave.TornStubs[Bundle.Name] = seenTorn;
            ClubSave.Save();
            yield return Wait.Seconds(.15f);
        }
    }

    private PerkData[] Perks => [.. Contents.PrevPerkData.Where(perk => perk.Consumable != Consumable.None)];

    /// <summary>
    /// The title and what the ticket gives. On a large ticket this stands above the rest, on others beside it.
    /// </summary>
    private Node MakeDescription() => new()
    {
        Width = isLarge ? Length.Fill : 430, Height = isLarge ? Length.Fit : Length.Fill, Anchor = Place.TopLeft,
        Layout = Layout.Column(isLarge ? 8 : 4),
        Children =
        [
            new Node
            {
                Width = Length.Fill, Layout = Layout.Row(12), Children =
                [
                    new Label(Text.LiveOps(Bundle.Name))
                    {
                        Width = Length.Fill, FontSize = Enlarge(50), Weight = 800, Align = Left,
                    },
                    .. When(isLarge && IsOnSaleForNow, MakeSaleClock),
                ],
            },
            new Node
            {
                Anchor = Place.TopLeft, Layout = Layout.Row(12),
                Children =
                [
                    .. Perks.Select(perk => new Perk(perk.Consumable, perk.amount,
                        Data.IsBundleActive ? Data.PerkSet : null, Enlarge(Perks.Length > 3 ? .75f : 1))),
                ],
            },
            new Label(Data.IsBundleActive ? InstantRewards : Bundle.WhenFilled)
            {
                Width = Length.Fill, FontSize = Enlarge(36), Colour = ink, Align = Left,
            },
        ],
    };

    /// <summary>The rewards that the player gets, or got, as soon as the ticket is activated.</summary>
    private string InstantRewards =>
        string.Join(" ", Contents.PrevPermanentRewards.Select(RewardDisplay.ToInlineText));

    private float Enlarge(float size) => isLarge ? size * 1.24f : size;
    private Vector2 StatusAnchor => isLarge ? Place.Bottom : Place.Right;
    private Length StatusWidth => isLarge ? Length.Fill : ButtonWidth;
    private Layout StatusLayout => isLarge ? Layout.Row(12) : Layout.Column(8);

    private Node MakePrice() => new()
    {
        Anchor = StatusAnchor, Width = StatusWidth, Layout = StatusLayout,
        Children =
        [
            new Label(InstantRewards)
            {
                Width = Length.Fill, FontSize = Enlarge(40), Weight = 800, Align = isLarge ? Left : TextAlignment.Center,
            },
            new BuyButton(Bundle.IsFree ? Text.Misc("free") : PurchaseController.Instance.GetDisplayPrice(Bundle.Name),
                () => buy(this))
            {
                Name = "buy " + Controller.Design, Width = ButtonWidth, Height = 116, Radius = 48,
                Padding = new(12, 0, 12, 14),
                Tone = Tone.Green, buttonText = { FontSize = 52 }, soundOnClick = AudioType.Club_Stamp,
            },
            .. When(!isLarge && IsOnSaleForNow, MakeSaleClock),
        ],
    };

    private bool IsOnSaleForNow => Bundle.IsSingleUse && !Data.IsBundleActive;
    private Node MakeSaleClock() => MakeClock("hourglass-not-done", Data.BundleAvailabilityResetDate);

    /// <summary>The time until the next refill, if there is one, and the time until the ticket ends.</summary>
    private Node MakeTimes()
    {
        bool isLast = Data.GetNextPerkResetDate is not { } next || next >= Data.BundleResetDate;
        Node[] refill = isLast ? [] :
        [
            new Label(Text.LiveOps("zimo_club_refill"))
            {
                Width = isLarge ? Length.Fit : Length.Fill, FontSize = 34, Colour = ink, MaxLines = 2,
            },
            MakeClock("stopwatch", Data.GetNextPerkResetDate!.Value),
        ];
        if (isLarge && !isLast) refill = [new Node { Layout = Layout.Row(12), Children = refill }];
        Node[] lines = [.. refill, MakeClock("calendar", Data.BundleResetDate)];
        if (isLarge) foreach (var line in lines) line.Anchor = Place.Left;
        return new Node
        {
            Anchor = StatusAnchor, Width = StatusWidth, Layout = Layout.Column(8),
            Padding = new(0, 0, 0, isLarge ? 14 : 0), Children = lines,
        };
    }

    private static Node MakeClock(string icon, DateTime end) =>
        new() { Layout = Layout.Row(8), Children = [new Icon(icon, 44), new TimeUntil(end)] };

    private sealed class TimeUntil : Label
    {
        private readonly DateTime end;
        public TimeUntil(DateTime end)
        {
            this.end = end;
            FontSize = 40;
            Weight = 800;
            Colour = ink;
        }

        protected override void OnShow() =>
            CountDownTo(end, show: timeLeft => Text = Util.TimeSpanToString(timeLeft), clock: () => Util.DateUtcNow);
    }

    /// <summary>The number of free uses of a thing. If the player has the ticket, it shows how many are left.</summary>
    private sealed class Perk : Box
    {
        public Perk(Consumable consumable, int amount, ZimoClubPerkSet? usesLeft, float scale)
        {
            Width = 128 * scale;
            Height = 112 * scale;
            Radius = 28;
            Fill = new Color(0x90FFFFFF);
            Layout = Layout.Column(-6);
            Children =
            [
                new Icon(GameConstants.GetIconFor(consumable), 70 * scale),
                new Label(usesLeft == null ? $"{amount}x {UseText(consumable)}" : $"{usesLeft[consumable]}/{amount}")
                {
                    Width = Length.Fill, FontSize = (usesLeft == null ? 33 : 40) * scale, Weight = 800,
                },
            ];
        }

        /// <summary>The word for one use: boosters are free, video adverts are skipped.</summary>
        private static string UseText(Consumable consumable) =>
            consumable == Consumable.SkipAd ? Text.LiveOps("zimo_club_ad_skip") : Text.Misc("free");
    }
}
