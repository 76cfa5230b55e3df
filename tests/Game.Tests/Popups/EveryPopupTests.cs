/// <summary>
/// Another popup covers the one that is tested, and goes, again and again. No popup may trap the player.
/// </summary>
public sealed class EveryPopupTests : EventTestBase
{
    private static readonly InfoParam notice = new("no_internet", "purchase_failed");
    private static readonly List<Reward> gifts = [new(Consumable.Coin, 50), new(Consumable.BoosterShovel, 1)];

    /// <summary>The parameters of popups that need one.</summary>
    private static readonly Dictionary<PopupType, Func<object>> parameters = new()
    {
        [PopupType.Info] = () => notice, [PopupType.Reward] = () => new RewardParam(gifts),
        [PopupType.LavaEventReward] = () => gifts,
        [PopupType.ResetProgressReward] = () => 100,
        [PopupType.RavudadeRename] = () => "Robo",
        [PopupType.RavudadeSpeedUpConfirmation] = () => RavudadeQuestType.Feed,
        [PopupType.BuyBoosterInGame] = () => new BoosterParam(Consumable.BoosterShovel),
        [PopupType.ContextualOffer] = () => new BoosterParam(Consumable.BoosterShovel),
    };

    /// <summary>The parameters of popups that come over a board.</summary>
    private static readonly Dictionary<PopupType, Func<object>> levelParameters = new()
    {
        [PopupType.LevelFailed] = MakeLostParam, [PopupType.LevelFailedNew] = MakeLostParam,
        [PopupType.LevelFailedConfirm] = MakeLostParam,
        [PopupType.BeeFailed] = () => new BeeFailedParam(new(0, 0), new(1, 1)),
        [PopupType.TimeIsUp] = () => new TimeIsUpParam(() => { }),
        [PopupType.TimedLevelQuit] = () => new TimedLevelQuitParam(timeIsUp: true),
        [PopupType.PlayNextLevel] = () => new PlayNextLevelParam(Game.LevelModel!, 60),
    };

    /// <summary>These popups continue something, or close by themselves. They have tests of their own.</summary>
    private static readonly PopupType[] excluded =
    [
        PopupType.ContinueLevel, PopupType.ZimoClashMatchRejoin, PopupType.ZimoClashEndLevel,
        PopupType.ZimodokuLevelFailed, PopupType.MissionCompleted, PopupType.ReconversionOffer,
        PopupType.AdventCalendarBuyout, PopupType.AdBreak,
    ];

    private static PopupManager Popups => PopupManager.Instance;
    private static LevelFailedParam MakeLostParam() => new(null, null);

    public static TheoryData<PopupType> All
    {
        get
        {
            using var host = new HeadlessHost(new App(Files.FindAssets()));
            return [.. Enum.GetValues<PopupType>().Where(PopupManager.Exists).Except(excluded)];
        }
    }

    private void OpenLevel()
    {
        Game.StartLevel(70);
        ZimoSceneManager.Instance.Load(Scenes.GameScene);
        Assert.True(Host.RunUntil(() => TileManager.boardReadyToPlay));
    }

    /// <summary>
    /// Opens a popup again and again, after longer and longer pauses, so that every show comes to its end.
    /// </summary>
    private static IEnumerator<Wait?> CoverRepeatedly(PopupType type)
    {
        for (float pause = .1f;; pause *= 1.4f)
        {
            yield return Wait.Seconds(pause);
            Popups.ShowPopupNow(type, notice);
            yield return Wait.Until(() => !Popups.IsPopupOpened(type));
        }
    }

    [Theory, MemberData(nameof(All))]
    public void Every_popup_can_be_closed_however_often_another_one_covers_it(PopupType type)
    {
        BeginAllEvents();
        Win(2);
        if (levelParameters.ContainsKey(type)) OpenLevel();
        Popups.ShowPopupNow(type,
            parameters.Concat(levelParameters).FirstOrDefault(one => one.Key == type).Value?.Invoke());
        var popup = Popups.RetrievePopupBaseByType(type)!;
        App.Start(CoverRepeatedly(type == PopupType.Info ? PopupType.Settings : PopupType.Info));
        App.Own(new RobotPlayer()).Play();
        Assert.True(Host.RunUntil(() => popup.Ended, 120), $"blocked: {string.Join(", ", App.Input.BlockReasons)}");
    }
}
