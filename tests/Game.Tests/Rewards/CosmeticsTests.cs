/// <summary>
/// Drives the player's cosmetics through the save object, the cosmetics popup and the map tutorial.
/// Cosmetics reads Player.CosmeticsSave anew at each use, so a test sees the record that the game
/// itself changes. The save tests call its methods directly, while the interface tests add nodes to
/// App.Root, open popups through PopupManager and let Host run before they look at the result.
/// Where Init is called, it comes first, because it hands out the default look and the free
/// avatars.
/// </summary>
public class CosmeticsTests : GameTestBase
{
    private static CosmeticsSave Cosmetics => Player.CosmeticsSave;
    private static CosmeticStruct Tile(string id) => new(Consumable.CosmeticTile, id);

    [Fact]
    public void Every_player_owns_the_free_avatars_and_the_default_look()
    {
        Cosmetics.Init();
        // The second call must add nothing: if Init appended its defaults again, the counts below
        // would double.
        Cosmetics.Init();
        Assert.Equal(AvatarConfig.All.Count(a => a.price == 0), Cosmetics.avatarSave.Count);
        Assert.Equal((2, "Default", "Default"),
            (Cosmetics.cosmeticsSave.Count, Cosmetics.cosmeticTheme, Cosmetics.cosmeticTile));
        // This count changes with each avatar added or removed, whereas the next line fails if the
        // number behind that enum name shifts.
        Assert.Equal(159, AvatarConfig.All.Count);
        Assert.Equal(159, (int)AvatarType.AvatarRavudadeChristmas2026);
        Assert.All(AvatarConfig.All, a => Assert.True(File.Exists(Path.Combine(Files.FindAssets(), "icons",
            a.icon + ".webp")), a.icon));
    }

    [Fact]
    public void A_trial_cosmetic_keeps_its_longest_duration_and_ends_when_it_is_owned()
    {
        Cosmetics.Init();
        Cosmetics.AddTrialCosmetic(Tile("Sea/v1"), 5);
        // The longer trial wins: 5 and then 3 leaves 5, neither the sum 8 nor the later 3. The
        // trial of Default leaves no entry, because Init already gave that tile to the player; a
        // second entry would make Single throw.
        Cosmetics.AddTrialCosmetic(Tile("Sea/v1"), 3);
        Cosmetics.AddTrialCosmetic(Tile("Default"), 3);
        Assert.Equal(5, Cosmetics.trialCosmetics.Single().remainingLevels);
        Cosmetics.SetTrialCosmetics();
        Assert.Equal("Sea/v1", CosmeticLoader.LevelTiles.id);
        Cosmetics.AddCosmetic(Consumable.CosmeticTile, Tile("Sea/v1"), 0, "", "test");
        Assert.Empty(Cosmetics.trialCosmetics);
        Assert.True(Cosmetics.HasUnseenCosmetics("Sea/v1"));
    }

    [Fact]
    public void The_badge_for_new_cosmetics_disappears_after_their_popup_was_opened()
    {
        Cosmetics.AddCosmetic(Consumable.CosmeticTile, Tile("Sea/v1"), 0, "", "test");
        var corner = App.Root.Add(new SettingsButton());
        Assert.False(corner.Find<Badge>()!.IsVisible);  // the wardrobe is locked
        Player.SetLevelAndChapter(ConfigVariables.LevelsBeforeAvatars + 1, false);
        // The button is built anew after the level change, so only a fresh button has to know that
        // the wardrobe is open. The last check uses this same button, which must drop its badge
        // without being rebuilt.
        corner.Remove();
        corner = App.Root.Add(new SettingsButton());
        Assert.True(corner.Find<Badge>()!.IsVisible);
        PopupManager.Instance.ShowPopupNow(PopupType.Cosmetics);
        Host.Run(1);
        PopupManager.Instance.CloseAllPopups();
        Host.Run(1);
        Assert.False(corner.Find<Badge>()!.IsVisible);
    }

    [Fact]
    public void The_cosmetics_popup_scrolls_to_the_new_avatar()
    {
        Cosmetics.Init();
        // An avatar that is visible without scrolling would let the bounds check pass for nothing,
        // so the last one of the list is taken.
        Cosmetics.AddAvatars([AvatarConfig.All[^1]], 0, "", "test");
        PopupManager.Instance.ShowPopupNow(PopupType.Cosmetics);
        Host.Run(1);
        var avatar = App.Root.All<CosmeticItem>().Single(item => item is { IsVisible: true, IsNew: true });
        Assert.True(avatar.Up<Scroll>()!.Bounds.Contains(avatar.Bounds));
        Assert.True(IsHandOn(avatar));
        Assert.False(
            IsHandOn(App.Root.All<CosmeticItem>().Single(item => item is { IsVisible: true, IsChosen: true })));
    }

    [Fact]
    public void The_avatar_tutorial_leads_to_the_cosmetics_popup_and_then_back_to_the_map()
    {
        Player.SetLevelAndChapter(ConfigVariables.LevelsBeforeAvatars + 1, false);
        // The level just passed is one below the current level set above, and the check runs
        // before the map loads.
        Game.CheckForMapInteraction(ConfigVariables.LevelsBeforeAvatars, isPassed: true);
        ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
        Assert.True(Host.RunUntil(() => App.Root.Find<AvatarTutorial>() != null));
        Host.Run(1);
        var tutorial = App.Root.Find<AvatarTutorial>()!;
        PopupManager.Instance.ShowPopupNow(PopupType.GameQuit);
        Host.Run(1);
        Assert.Equal(0, tutorial.Opacity);  // the tutorial's hand must not lie on the popup
        PopupManager.Instance.CloseAllPopups();
        Host.Run(1);
        Assert.Equal(1, tutorial.Opacity);
        Host.Tap(App.Root.Find<ProfileImageButtonUi>()!);
        // a quick player turns to another page
        App.Root.Find<SettingsPopup>()!.SetPopupScreenState(SettingState.Settings);
        Host.Run(3);
        // a player who leaves now is shown the way again
        Assert.False(Player.IsTutorialCompleted(TutorialType.Avatar));
        // The tutorial counts as completed only after this tap: it is still open before it, and
        // done once the cosmetics popup shows.
        Host.Tap(App.Root.Find<ProfilePage>()!.Avatar);
        Host.Run(1);
        Assert.Equal(PopupType.Cosmetics, PopupManager.Instance.GetCurrentPopupType());
        Assert.True(Player.IsTutorialCompleted(TutorialType.Avatar));
        Game.ClearMapInteractions();
        PopupManager.Instance.CloseAllPopups();
        Assert.True(Host.RunUntil(() => Game.mapState == SelectLevelState.Player));
    }

    [Fact]
    public void Cosmetics_from_the_server_are_merged_and_damaged_data_changes_nothing()
    {
        Cosmetics.Init();
        Cosmetics.AddCosmetic(Consumable.CosmeticTile, Tile("Sea/v1"), 0, "", "test");
        Cosmetics.cosmeticTile = "Sea/v1";
        string serverCopy = Cosmetics.ToDatabaseFormat();

        // The local list now lacks Sea/v1, so finding both tiles afterwards proves a union rather
        // than a replacement. The chosen tile was not reset, so its check shows only that the
        // merge leaves the choice intact.
        Cosmetics.cosmeticsSave = [Tile("Home/v1")];
        Cosmetics.FromDatabaseFormat(serverCopy);
        Assert.Contains(Tile("Home/v1"), Cosmetics.cosmeticsSave);
        Assert.Contains(Tile("Sea/v1"), Cosmetics.cosmeticsSave);
        Assert.Equal("Sea/v1", Cosmetics.cosmeticTile);

        int avatars = Cosmetics.avatarSave.Count;
        Assert.ThrowsAny<Exception>(() => Cosmetics.FromDatabaseFormat("""{"avatars": "[44]", "cosmetics": "[]"}"""));
        // Avatars that were read before the exception must not stay in the save.
        Assert.Equal(avatars, Cosmetics.avatarSave.Count);
    }
}
