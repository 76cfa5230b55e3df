namespace Zimoweave;

/// <summary>The level that was passed, and the icon that took the place of its picture.</summary>
public sealed record PlayNextLevelParam(LevelModel level, int levelNumber, string? stockPicture = null);

/// <summary>
/// A level is won. What the player has uncovered turns into the real thing; then comes what it gave, and the way on.
/// All coins are the player's before this opens: here they only fly.
/// </summary>
public sealed partial class PlayNextLevelPopup : PopupBase<PlayNextLevelParam>
{
    private static readonly Fill behindPicture = new(new(0xFFBFE7FF), new(0xFFE9F7FF));

    /// <summary>What stays free above and below the card; it stands so much lower than the middle.</summary>
    private const float Free = 126, Lower = 60;

    /// <summary>Behind the card, or in the scene that fills a wide window.</summary>
    private readonly Celebration joy = new(Joy.Much) { Offset = new(0, Lower - 300) }, joyInScene = new(Joy.Much);
    private readonly Particles sparks = new() { Loose = true, Width = Length.Fill, Height = Length.Fill };
    private PopupCard card = null!;
    private Node found = null!;
    private TileRows rewards = null!;
    private MissionSection? mission;
    private HotStreakProgressBar? streak;
    private EventSection events = null!;
    private Box flames = null!;
    private BigButton playNext = null!;
    private Node video = null!;
    private AdButton multiply = null!;
    private Node coinTile = null!;
    private readonly Dictionary<LevelFeatures, Node> features = [];

    public PlayNextLevelPopup() => canBeClosed = false;

    /// <summary>What events got.</summary>
    private IEnumerable<BonusTile> Bonuses => rewards.Tiles.OfType<BonusTile>();

    protected override Node Build()
    {
        AudioManager.Instance.StopMusic();
        AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_EndLevelSuccess);
        Hearts?.CleanEmptyHearts();
        var level = Param.level;
        string name = Text.Levels(level.levelName);
        mission = MissionSection.Make();
        streak = GivesCoins ? HotStreakProgressBar.MakeForWin(Wins) : null;
        multiply = MultiplyButton();
        card = new PopupCard(Text.Misc(Praise()), closes: false)
        {
            Layout = Layout.Column(streak == null ? 34 : 26), Around = Free + Lower,
            Children =
            [
                new PlaceWindow(596, joyInScene, Found(484)) { Hangs = true, Grows = 1.16f },
                new Node
                {
                    Layout = Layout.Column(),
                    Children =
                    [
                        .. When(HasName, () => new Label(LevelNumber) { FontSize = 44, Color = Palette.Soft }),
                        new Label(Headline(name)) { FontSize = 62 },
                    ],
                },
                .. Gains(),
                flames = Flames(),
                playNext = new BigButton(Text.Misc("continue"), Continue)
                {
                    Name = "continue", Width = 700, soundOnClick = AudioType.Play_button,
                },
                events = new EventSection(LeadTo, [.. Bonuses.Select(tile => tile.bonus.icon)]),
            ],
        };
        rewards.Add(sparks);
        Add(joy);
        card.Offset = new(0, Lower);
        foreach (var part in Parts) part.Scale = 0;
        return card;
    }

    protected override void OnArranged()
    {
        (joy.Active, joyInScene.Active) = (!IsWide, IsWide);
        if (IsWide) events.StandBesideCard();
        else events.LieInCard();
        card.Padding = card.Padding with { Bottom = events is { Active: true, Loose: false } ? 44 : 64 };
    }

    /// <summary>What was hidden in the level, and how well it was found.</summary>
    private Node Found(float size) => new()
    {
        Width = size, Height = size + 70,
        Children =
        [
            found = HasNumber && !HasName ? new WormPot(Param.level.GetWormsCount()) { Anchor = Place.Top }
                : new Framed(size,
                    new Box { Width = Length.Fill, Height = Length.Fill, Radius = 36, Fill = behindPicture },
                    new Icon(Picture, size * .77f) { Offset = new(0, -size * .035f) })
                {
                    Anchor = Place.Top,
                },
            new Stars(Earned) { Anchor = Place.Bottom },
        ],
    };

    private string Picture => Param.stockPicture ?? LevelIcons.Of(Param.level.levelName);

    /// <summary>Three for a level without a mistake, one less for each.</summary>
    private static int Earned => Math.Clamp(3 - Game.levelStats.mistakesMade, 1, 3);

    private static string Praise()
    {
        string[] words = Earned switch
        {
            3 => ["perfect", "flawless", "wonderful", "brilliant"],
            2 => ["amazing", "awesome", "well_played"],
            _ => ["got_it", "nice", "never_gave_up"],
        };
        return words[App.Current.Random.Next(words.Length)];
    }

    private string LevelNumber => Text.Misc("level_number", ("number", Param.levelNumber));
    /// <summary>Others are no steps on the map.</summary>
    private static bool HasNumber => Game.levelStats.Mode is { StockPicture: null, RunsAgainstClock: false };
    /// <summary>Worms make no picture.</summary>
    private bool HasName => HasNumber && Param.level.worms == null;

    /// <summary>Of several boards nothing bears the level's name.</summary>
    private string Headline(string name) => !HasNumber ? Text.Tutorials("well_done")
        : !HasName ? LevelNumber
        : Game.levelStats.IsType(LevelType.Multilayered) ? Palette.Strong(name)
        : Text.Misc("you_found", ("name", Palette.Strong(name)));

    private Node[] Rewards()
    {
        string coins = Numbers.Written(streak == null ? Pay.Coins : Pay.goldEarnedInLevel);
        foreach (var (kind, count, _) in Pay.Extras)
            features[kind] = new SmallTile(GameConstants.GetFeatureImage(kind) ?? "coin", Numbers.Written(count));
        var events = LevelBonuses.Instance.Now().Select(bonus => new BonusTile(bonus));
        Node[] others = [.. events, .. features.Values];
        coinTile = others.Length == 0 && streak == null ? new RewardTile("coin", coins) : new SmallTile("coin", coins);
        return GivesCoins ? [coinTile, .. others] : others;
    }

    /// <summary>Where the streak and its video need room, too, a single tile lies beside the place.</summary>
    private Node[] Gains()
    {
        rewards = new TileRows(Rewards());
        if (mission == null) return [rewards];
        if (streak == null || rewards.Tiles.Count > 1) return [rewards, mission];
        mission.Width = Length.Fill;
        return [new Node { Width = Length.Fill, Layout = Layout.Row(20), Children = [rewards, mission] }];
    }

    /// <summary>The streak, and the video that makes it worth more.</summary>
    private Box Flames() => new()
    {
        Width = Length.Fill, Fill = Palette.Cream, Radius = 48, Layout = Layout.Column(), Active = streak != null,
        Children = [.. When(streak != null, () => streak!), video = Video()],
    };

    /// <summary>They keep their places, and are seen when their moment comes.</summary>
    private IEnumerable<Node> Parts => [.. rewards.Tiles, flames, playNext, multiply];

    /// <summary>The streak is as wide as the card, and stays in it.</summary>
    private void Appear(Node node)
    {
        if (node.Scale == 0) node.Tween(.3f, t => node.Scale = t, node == flames ? Ease.Out : Ease.Back(2));
    }

    public override void Open()
    {
        base.Open();
        whenIn = () => Perform(Reveal);
    }

    private Steps Reveal()
    {
        yield return Start(ShowPay());
        if (AdsController.Instance.RegisterPassedLevel()) yield return Start(Interstitial());     // it hears touches
        Appear(playNext);
        Appear(multiply);
    }

    /// <summary>One after the other.</summary>
    private Steps ShowPay()
    {
        using var quiet = BlockInput("end_screen_animation");
        using var haste = new Haste(this, 20);            // of its many short steps each still takes a frame
        if (mission != null)
        {
            yield return Flights.Instance.Fly(new Icon(Picture, 220), found.Center, mission);
            Start(mission.Grow());                                              // nobody waits for that
        }
        foreach (var bonus in Bonuses.Where(one => one.bonus.multiplier > 1))
        {
            Appear(bonus);
            yield return Start(bonus.Multiply());
        }
        foreach (var tile in rewards.Tiles)
        {
            Appear(tile);
            sparks.Burst(sparks.ToLocal(tile.Center), 12, 900, 24, .8f, Palette.Confetti);
            yield return Wait.Seconds(.12f);
        }
        yield return Start(events.Appear());
        if (streak == null) yield break;
        Appear(flames);
        yield return Wait.Seconds(.2f);
        yield return Start(streak.ShowNextState(Wins));
    }

    /// <summary>A video that never reports its end holds nobody for more than a minute.</summary>
    private static Steps Interstitial()
    {
        bool over = false;
        double latest = App.Current.RealTime + 60;
        AdsController.Instance.TryShowInterstitialWithAdBreak(AdPlacement.interstitialLevelPassed,
            () => over = true);
        yield return Wait.Until(() => over || App.Current.RealTime > latest);
    }
}
