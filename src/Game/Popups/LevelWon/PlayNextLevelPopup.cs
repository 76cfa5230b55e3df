namespace Zimoweave;

/// <summary>The level that was passed, and the icon to show instead of its picture, if any.</summary>
public sealed record PlayNextLevelParam(LevelModel level, int levelNumber, string? stockPicture = null);

/// <summary>
/// Opens when a level is won. Shows the thing that the player has uncovered, then what the level gave, and the button
/// to continue. All coins belong to the player before this opens; here they only fly.
/// </summary>
public sealed partial class PlayNextLevelPopup : PopupBase<PlayNextLevelParam>
{
    private static readonly Fill pictureBackground = new(new(0xFFBFE7FF), new(0xFFE9F7FF));

    /// <summary>The space that stays free above and below the card, and how far the card is below the middle.</summary>
    private const float FreeMargin = 126, CardOffset = 60;

    private const float MaxAdSeconds = 60;

    /// <summary>The celebration behind the card, and the one in the scene that fills a wide window.</summary>
    private readonly Celebration celebration = new(CelebrationSize.Much) { Offset = new(0, CardOffset - 300) },
        sceneCelebration = new(CelebrationSize.Much);
    private readonly Particles sparks = new() { IgnoresLayout = true, Size = Length.Fill };
    private PopupCard card = null!;
    private Node foundPicture = null!;
    private TileRows rewardRows = null!;
    private MissionSection? missionSection;
    private HotStreakProgressBar? streakBar;
    private EventSection eventSection = null!;
    private Box streakBox = null!;
    private BigButton playNext = null!;
    private Node videoOffer = null!;
    private AdButton multiplyButton = null!;
    private Node coinTile = null!;
    private readonly Dictionary<LevelFeatures, Node> featureTiles = [];

    public PlayNextLevelPopup() => canBeClosed = false;

    /// <summary>The tiles with what events got.</summary>
    private IEnumerable<BonusTile> BonusTiles => rewardRows.Tiles.OfType<BonusTile>();

    protected override Node Build()
    {
        AudioManager.Instance.StopMusic();
        AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_EndLevelSuccess);
        Hearts?.CleanEmptyHearts();
        string name = Text.Levels(Param.level.levelName);
        missionSection = MissionSection.Make();
        streakBar = GivesCoins ? HotStreakProgressBar.MakeForWin(Wins) : null;
        multiplyButton = MakeMultiplyButton();
        card = new PopupCard(Text.Misc(ChoosePraise()), closes: false)
        {
            Layout = Layout.Column(streakBar == null ? 34 : 26), VerticalMargin = FreeMargin + CardOffset,
            Children =
            [
                new SceneryWindow(596, sceneCelebration, MakeFoundPicture(484)) { Hangs = true, ContentScale = 1.16f },
                new PictureCaption(0,
                [
                    .. When(HasName, () => new Label(LevelNumberText) { FontSize = 44, Colour = Palette.Soft }),
                    new Label(GetHeadline(name)) { FontSize = 62 },
                ]),
                .. MakeGains(),
                streakBox = MakeStreakBox(),
                playNext = new BigButton(Text.Misc("continue"), Continue)
                {
                    Name = "continue", Width = 700, soundOnClick = AudioType.Play_button,
                },
                eventSection = new EventSection(ContinueToEvent, [.. BonusTiles.Select(tile => tile.bonus.icon)]),
            ],
        };
        rewardRows.Add(sparks);
        Add(celebration);
        card.Offset = new(0, CardOffset);
        foreach (var node in AppearingParts) node.Scale = 0;
        return card;
    }

    protected override void OnArranged()
    {
        celebration.Active = !IsWide;
        sceneCelebration.Active = IsWide;
        if (IsWide) eventSection.PlaceBesideCard();
        else eventSection.PlaceInCard();
        card.Padding = card.Padding with { Bottom = eventSection is { Active: true, IgnoresLayout: false } ? 44 : 64 };
    }

    /// <summary>
    /// Creates the picture of what was hidden in the level, with the stars that the player has earned.
    /// </summary>
    private Node MakeFoundPicture(float size)
    {
        if (HasNumber && !HasName) foundPicture = new WormPot(Param.level.GetWormsCount());
        else
        {
            var background = new Box { Size = Length.Fill, Radius = 36, Fill = pictureBackground };
            var icon = new Icon(PictureIcon, size * .77f) { Offset = new(0, -size * .035f) };
            foundPicture = new PictureFrame(size, background, icon);
        }
        foundPicture.Anchor = Place.Top;
        return new Node
        {
            Width = size, Height = size + 70,
            Children = [foundPicture, new Stars(StarsEarned) { Anchor = Place.Bottom }],
        };
    }

    private string PictureIcon => Param.stockPicture ?? LevelIcons.Of(Param.level.levelName);

    /// <summary>
    /// The number of stars: three for a level without a mistake, one less for each mistake, but at least one.
    /// </summary>
    private static int StarsEarned => Math.Clamp(3 - Game.levelStats.mistakesMade, 1, 3);

    private static string ChoosePraise()
    {
        string[] words = StarsEarned switch
        {
            3 => ["perfect", "flawless", "wonderful", "brilliant"],
            2 => ["amazing", "awesome", "well_played"],
            _ => ["got_it", "nice", "never_gave_up"],
        };
        return words[App.Current.Random.Next(words.Length)];
    }

    private string LevelNumberText => Text.Misc("level_number", ("number", Param.levelNumber));
    /// <summary>True if the level is a step on the map. Others have no number.</summary>
    private static bool HasNumber => Game.levelStats.Mode is { StockPicture: null, RunsAgainstClock: false };
    /// <summary>True if the level has a picture with a name. Levels with worms have none.</summary>
    private bool HasName => HasNumber && Param.level.worms == null;

    /// <summary>
    /// Returns the headline. A level of several boards shows only its name, because none of the boards is a picture of
    /// it.
    /// </summary>
    private string GetHeadline(string name)
    {
        if (!HasNumber) return Text.Tutorials("well_done");
        if (!HasName) return LevelNumberText;
        string highlighted = Palette.Highlight(name);
        return Game.levelStats.IsType(LevelType.Multilayered)
            ? highlighted : Text.Misc("you_found", ("name", highlighted));
    }

    private Node[] MakeRewardTiles()
    {
        int coins = streakBar == null ? Stats.Coins : Stats.goldEarnedInLevel;
        foreach (var (feature, count, _) in Stats.Extras)
        {
            string icon = GameConstants.GetFeatureImage(feature) ?? "coin";
            featureTiles[feature] = new SmallTile(icon, Numbers.Format(count));
        }
        var bonusTiles = LevelBonuses.Instance.GetLines().Select(bonus => new BonusTile(bonus));
        Node[] otherTiles = [.. bonusTiles, .. featureTiles.Values];
        bool areCoinsAlone = otherTiles.Length == 0 && streakBar == null;
        string coinText = Numbers.Format(coins);
        coinTile = areCoinsAlone ? new RewardTile("coin", coinText) : new SmallTile("coin", coinText);
        coinTile.Active = coins > 0;
        return GivesCoins ? [coinTile, .. otherTiles] : otherTiles;
    }

    /// <summary>
    /// Creates the rewards and the mission, one above the other. If the streak needs space, too, a single reward
    /// is beside the mission.
    /// </summary>
    private Node[] MakeGains()
    {
        rewardRows = new TileRows(MakeRewardTiles());
        if (missionSection == null) return [rewardRows];
        if (streakBar == null || rewardRows.Tiles.Count > 1) return [rewardRows, missionSection];
        return [new Node { Width = Length.Fill, Layout = Layout.Row(20), Children = [rewardRows, missionSection] }];
    }

    /// <summary>Creates the display of the streak, with the video that makes it worth more.</summary>
    private Box MakeStreakBox() => new()
    {
        Width = Length.Fill, Fill = Palette.Cream, Radius = 48, Layout = Layout.Column(), Active = streakBar != null,
        Children = [.. When(streakBar != null, () => streakBar!), videoOffer = MakeVideoOffer()],
    };

    /// <summary>
    /// The parts that appear one after another. They have their places in the layout from the beginning.
    /// </summary>
    private IEnumerable<Node> AppearingParts => [.. rewardRows.Tiles, streakBox, playNext, multiplyButton];

    /// <summary>
    /// Lets a part grow to its size. The streak doesn't swing beyond it, because it is as wide as the card.
    /// </summary>
    private void Appear(Node node)
    {
        if (node.Scale == 0) node.Tween(.3f, t => node.Scale = t, node == streakBox ? Ease.Out : Ease.Back(2));
    }

    protected override void OnArrived() => PlayAnimation(Reveal);

    private Steps Reveal()
    {
        yield return Start(ShowGains());
        // The ad isn't shown within ShowGains, which blocks touches.
        if (AdsController.Instance.RegisterPassedLevel()) yield return Start(ShowInterstitial());
        Appear(playNext);
        Appear(multiplyButton);
    }

    /// <summary>Shows the mission, the rewards, the events and the streak, one after another.</summary>
    private Steps ShowGains()
    {
        using var inputBlock = BlockInput("end_screen_animation");
        // A tap speeds this up more than usual, because each of the many short steps takes at least one frame.
        using var fast = new FastForward(this, 20);
        if (missionSection != null)
        {
            Start(AddPoint(missionSection));
            yield return Wait.Seconds(.15f);  // the rewards appear while the picture is still flying
        }
        foreach (var tile in BonusTiles.Where(tile => tile.bonus.multiplier > 1))
        {
            Appear(tile);
            yield return Start(tile.Multiply());
        }
        foreach (var tile in rewardRows.Tiles)
        {
            Appear(tile);
            sparks.Burst(sparks.ToLocal(tile.Center), 12, 900, 24, .8f, Palette.Confetti);
            yield return Wait.Seconds(.12f);
        }
        yield return Start(eventSection.Appear());
        if (streakBar == null) yield break;
        Appear(streakBox);
        yield return Wait.Seconds(.1f);
        yield return Start(streakBar.ShowNextState(Wins));
    }

    /// <summary>Lets the found picture fly to the mission, which then gets its point.</summary>
    private Steps AddPoint(MissionSection mission)
    {
        yield return WalletFlights.Instance.Fly(new Icon(PictureIcon, 220), foundPicture.Center, mission);
        yield return Start(mission.AddPoint());
    }

    /// <summary>
    /// Shows an ad and waits for its end, but not forever, because some videos never report their end.
    /// </summary>
    private static Steps ShowInterstitial()
    {
        bool hasEnded = false;
        AdsController.Instance.TryShowInterstitialWithAdBreak(AdPlacement.interstitialLevelPassed,
            () => hasEnded = true);
        yield return Wait.Until(() => hasEnded, MaxAdSeconds);
    }
}
