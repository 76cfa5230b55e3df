namespace Zimoweave.Gallery;

/// <summary>The shop that sells the themes of past seasons. Players know it as "From the attic".</summary>
public sealed class PastSeasonsShop : Page
{
    private static readonly DateTime monday = new(2026, 4, 6, 12, 0, 0, DateTimeKind.Utc);
    private static readonly (string Season, int Face)[] seasons =
    [
        ("Karaoke", 61), ("Submarine", 67), ("Farming", 78), ("Halloween", 81), ("Egypt", 128), ("Valentines", 106),
    ];

    private static LegacyShopController LegacyShop => EventsManager.Get<LegacyShopController>();

    public PastSeasonsShop()
    {
        Play("attic at first", host => Open(host));
        Play("attic, one is owned", host => Open(host, ownsOne: true));
        Play("attic, only a face is left", host => Open(host, hasOnlyFace: true));
        Play("attic without a network", host =>
        {
            Open(host);
            PopupManager.Instance.HideAllPopups();
            Device.Instance.IsOnline = () => false;
            PopupManager.Instance.ShowPopupNow(PopupType.LegacyShop);
            host.Run(2);
        });
        Play("attic, a look is held", host =>
        {
            Open(host);
            host.App.Input.Send(TouchPhase.Press, host.App.Root.Find<LegacyShopPopup>()!.Find<ThemePicture>()!.Center);
            host.Run(1);
        });
        Play("attic, all three have a price", host =>
        {
            Open(host);
            host.Tap(host.App.Root.Find<BigButton>("all")!);
            host.Run(1);
        });
        Play("attic, a face is bought", host =>
        {
            Open(host);
            var prices = host.App.Root.Find<LegacyShopPopup>()!.All<BigButton>().Where(button => button.Name == "buy");
            host.Tap(prices.ElementAt(1));
            host.Run(1);
            host.Tap(host.App.Root.Find<LocalServices.PlayMoneyCard>()!.Find<Button>("pay")!);
            host.Run(3);
        });
        Play("attic in the shop", host =>
        {
            Events.OpenMap(host, monday, 60);
            ConfigVariables.ShopCoinBundlesFirstMaxDay = 0;
            ShopVisit.Open();
            host.Run(2);
        });
        Play("attic on the map", host => Events.OpenMap(host, monday, 60));
        foreach (var (season, avatar) in seasons)
            Play($"attic look, {season}", host =>
            {
                Player.CosmeticsSave.Init();
                Player.CosmeticsSave.cosmeticTheme = $"SeasonPass{season}";
                Player.CosmeticsSave.cosmeticTile = $"SeasonPass{season}/v1";
                Player.PlayerAvatar = avatar;
                OpenLevel(host, 83);
                foreach (var cell in Game.tileManager!.Cells.Take(60).Where(cell => cell.ShouldBeFilled))
                    cell.SolveDefaultState();
                host.Run(2);
            });
    }

    /// <param name="ownsOne">True if the player already owns one of the looks.</param>
    /// <param name="hasOnlyFace">True if the shop has no theme and no cells, only a face.</param>
    private static void Open(HeadlessHost host, bool ownsOne = false, bool hasOnlyFace = false)
    {
        Events.BeginAt(host, monday, 60);
        RemoteConfigController.Instance.Init();
        PurchaseController.Instance.StartInit();
        if (ownsOne) Player.Currencies.Increase([LegacyShop.Slots.First().Reward], "gallery", "gallery");
        if (hasOnlyFace)
        {
            LegacyShop.PlayerData.selectedThemeId = null;
            LegacyShop.PlayerData.selectedTileId = null;
        }
        host.App.Root.Add(new Backdrop(CosmeticLoader.SelectedTheme));
        LegacyShop.Open();
        host.Run(3);
    }
}
