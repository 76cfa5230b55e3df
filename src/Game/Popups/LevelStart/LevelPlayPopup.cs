namespace Zimoweave;

/// <summary>A popup from which a level is begun.</summary>
public interface ILevelStartPopup
{
    LevelModel Level { get; }
}

/// <summary>
/// Opens before a level. Shows its number, its difficulty and size, what is special about it, and a glimpse of the
/// colours of the hidden picture.
/// </summary>
public sealed class LevelPlayPopup : PopupBase, ILevelStartPopup
{
    private const float ZimoSize = 330, CardOffset = 110, SpaceAboveZimo = 100;
    internal const float TileGap = 14;
    private const float TileIconSize = 80;

    private PopupCard card = null!;
    private Zimo zimo = null!;

    public LevelModel Level => Game.LevelModel!;

    protected override Node Build()
    {
        bool isRaffle = Game.IsLotteryActive;
        Game.LoadNextLevelModel();
        Game.ApplyTrialCosmetics();
        var model = Level;
        card = new PopupCard(isRaffle ? Text.LiveOps("champions_raffle") : LevelNumberText)
        {
            Ribbon = { Tone = ToneOf(model) },
            Offset = new(0, CardOffset),
            Children =
            [
                zimo = new Zimo(ZimoSize, ZimoPose.Look)
                {
                    IgnoresLayout = true, Anchor = Place.Top, Pivot = Zimo.Feet, Origin = Zimo.Feet,
                    Offset = new(-290, -52),
                },
                new SceneryWindow(530, new PictureFrame(440, new HiddenPicture(model))) { Hangs = true },
                new PictureCaption(34, new Label(Describe(model)) { FontSize = 56 }, MakeTiles(model)),
                .. MakeStreakBar(),
                new BoosterEffectRow(),
                MakePlayButton(),
                MakeAdButton(isRaffle),
            ],
        };
        return card;
    }

    /// <summary>The index of the level that comes next.</summary>
    private static int NextLevelIndex => Game.IsLotteryActive ? Game.CurrentContentLevel - 1 : Game.currentLevel;

    private static string LevelNumberText => Text.Misc("level_number", ("number", NextLevelIndex + 1));

    /// <summary>
    /// Creates tiles for the special things on the board, and for what running events would get from the level. They
    /// change when an event begins or ends.
    /// </summary>
    private Node MakeTiles(LevelModel model)
    {
        var tiles = new Node { Width = Length.Fill, Layout = Layout.Wrap(TileGap) };
        foreach (var liveEvent in EventsManager.Instance.All) Listen(liveEvent.stateChanged, Refresh);
        Refresh();
        return tiles;

        void Refresh()
        {
            var prospects = LevelProspects.Instance.GetLines().Select(bonus =>
                MakeTile(new Icon(bonus.icon, TileIconSize), $"+{Numbers.Format(bonus.amount)}", Palette.Cream));
            tiles.ReplaceChildren([.. MakeFeatureTiles(model), .. prospects]);
            tiles.Active = tiles.Children.Count > 0;
        }
    }

    /// <summary>Creates the bar of the hot streak, if the streak counts in this level.</summary>
    private static Node[] MakeStreakBar()
    {
        var bar = HotStreakProgressBar.Make(HotStreakController.Instance.LevelsPassedCount);
        return bar == null ? [] : [bar];
    }

    /// <summary>
    /// Creates the button for a video that makes levels cheaper or, in the raffle, changes the level.
    /// </summary>
    private AdButton MakeAdButton(bool isRaffle)
    {
        var reducedEnergyAd = AdsController.Instance.GetAdPlacement<AdReducedEnergy>();
        if (reducedEnergyAd?.IsReady == true || !isRaffle)
        {
            return new AdButton(reducedEnergyAd, "level_play_popup", ReduceEnergy, OpenAgain)
            {
                Caption = AdReducedEnergy.Description,
            };
        }
        var otherLevelAd = AdsController.Instance.GetAdPlacement<AdSwitchLotteryLevel>();
        return new AdButton(otherLevelAd, "level_play_popup", ShuffleLevel, OpenAgain)
        {
            ShowsCountdown = true, StaysVisible = true, Caption = Text.LiveOps("champions_raffle_another"),
        };
    }

    /// <summary>Updates the button on the map, because an event may have begun or ended meanwhile.</summary>
    protected override void OnLeave() => ChapterObject.refreshExternalUi.Raise();

    /// <summary>Makes Zimo smaller if a high card leaves little space above it, beside the energy.</summary>
    protected override void Update(float delta)
    {
        base.Update(delta);
        float top = (ActualSize.Y - card.ActualSize.Y * card.Scale) / 2 + CardOffset;
        zimo.Scale = Math.Clamp((top - SpaceAboveZimo) / (ZimoSize * card.Scale), .4f, 1);
    }

    internal static Tone ToneOf(LevelModel model)
    {
        if (model.IsBombLevel()) return Tone.Violet;
        return model.IsHardLevel ? Tone.Red : Tone.Blue;
    }

    /// <summary>
    /// Creates tiles for the special things on the board. A plain board gets a tile with a cell in the design that the
    /// player has chosen.
    /// </summary>
    internal static IEnumerable<Node> MakeFeatureTiles(LevelModel model, params LevelFeatures[] except) =>
        BoardsOf(model).SelectMany(board => board.GetLevelFeatures()).Distinct()
            .Except([.. except, LevelFeatures.Multilayer])  // the description already tells the number of layers
            .Where(feature => feature == LevelFeatures.None || GameConstants.GetFeatureImage(feature) != null)
            .Select(MakeFeatureTile);

    /// <summary>Returns the layers of a level, or the level itself if it has none.</summary>
    private static List<LevelModel> BoardsOf(LevelModel model)
    {
        if (model.levelType != LevelType.Multilayered || Player.PlaysWithoutLayers) return [model];
        return MultilayerComponent.LoadLayers(Game.CurrentContentLevel) is { Count: > 0 } layers ? layers : [model];
    }

    private static Box MakeFeatureTile(LevelFeatures feature)
    {
        Node picture = feature == LevelFeatures.None
            ? new TilePattern(CosmeticLoader.SelectedTiles, ["#"], 72)
            : new Icon(GameConstants.GetFeatureImage(feature)!, TileIconSize);
        string text = feature == LevelFeatures.Bomb
            ? Text.Misc("one_heart_level")
            : Text.Mechanics($"on_board_{feature}");
        return MakeTile(picture, text, Palette.Mist);
    }

    private static Box MakeTile(Node picture, string text, Color colour) => new()
    {
        Radius = 52, Fill = colour, Padding = new(20, 12, 32, 12), Layout = Layout.Row(12),
        Children =
        [
            new Node { Height = TileIconSize, Children = [picture] }, new Label(text) { FontSize = 48, MaxLines = 2 },
        ],
    };

    /// <summary>Returns the difficulty and the size of a level, such as "Easy - 10x10".</summary>
    internal static string Describe(LevelModel model)
    {
        string? difficultyKey = null;
        if (model.gameMode == GameMode.Regular)
            difficultyKey = EloSystemController.Instance.GetServedDifficultyKey();
        difficultyKey ??= (model.difficulty ?? "easy").Replace(' ', '_');
        var cells = model.levelPattern;
        int layers = BoardsOf(model).Count;
        string size = layers > 1
            ? Text.Misc("layer", ("count", layers))
            : $"{cells.GetLength(0)}x{cells.GetLength(1)}";
        return $"{Palette.Highlight(Text.Misc(difficultyKey))} - {size}";
    }

    private BigButton MakePlayButton()
    {
        var button = new BigButton(Text.Misc("play"))
        {
            Name = "play", Width = 700, soundOnClick = AudioType.Play_button,
        };
        button.SetOnClickEvent(() => RunWhenSynced(() => StartLevel(button)));
        button.Add(new ButtonCornerWidget());
        if (EnergyReductionBarUi.IsDue) button.Add(new EnergyReductionBarUi());
        return button;
    }

    /// <summary>Makes levels cheaper for a while, and opens the popup again with the new price.</summary>
    private void ReduceEnergy()
    {
        Player.Currencies.SetEnergyReduceExpiration(ConfigVariables.EnergyAdReduceDuration);
        OpenAgain();
    }

    /// <summary>Changes to another level of the raffle, an easier one.</summary>
    private void ShuffleLevel()
    {
        AdsController.Instance.GetAdPlacement<AdSwitchLotteryLevel>()!.StartCooldown(
            ConfigVariables.AdSwitchLotteryLevel);
        Game.LoadLotteryLevelModel(switchLevel: true);
        OpenAgain();
    }

    private void OpenAgain() => CloseAnd(() => PopupManager.Instance.ShowPopupNow(PopupType.LevelPlay));

    private void StartLevel(BigButton button)
    {
        if (!Player.Currencies.HaveEnergy)
        {
            PopupManager.Instance.ShowPopupNow(PopupType.NoEnergy);
            return;
        }
        Game.StartLevel(NextLevelIndex);
        WalletFlights.Instance.Spend(Consumable.Energy, button, OpenLevel);
    }

    private void OpenLevel()
    {
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.GameScene);
        Close(true);
    }
}
