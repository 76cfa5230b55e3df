public class CosmeticsTests : GameTest
{
    private static CosmeticsSave Owned => Player.CosmeticsSave;
    private static CosmeticStruct Tile(string id) => new(Consumable.CosmeticTile, id);

    [Fact]
    public void Everybody_has_the_free_avatars_and_the_games_own_look()
    {
        Owned.Init();
        Owned.Init();
        Assert.Equal(AvatarConfig.All.Count(a => a.price == 0), Owned.avatarSave.Count);
        Assert.Equal((2, "Default", "Default"), (Owned.cosmeticsSave.Count, Owned.cosmeticTheme, Owned.cosmeticTile));
        Assert.Equal(159, AvatarConfig.All.Count);
        Assert.Equal(159, (int)AvatarType.AvatarRavudadeChristmas2026);
        Assert.All(AvatarConfig.All, a => Assert.True(File.Exists(Path.Combine(Files.FindAssets(), "icons",
            a.icon + ".webp")), a.icon));
    }

    [Fact]
    public void A_loan_grows_and_ends_when_the_thing_is_owned()
    {
        Owned.Init();
        Owned.AddTrialCosmetic(Tile("Sea/v1"), 5);
        Owned.AddTrialCosmetic(Tile("Sea/v1"), 3);
        Owned.AddTrialCosmetic(Tile("Default"), 3);
        Assert.Equal(5, Owned.trialCosmetics.Single().remainingLevels);
        Owned.SetTrialCosmetics();
        Assert.Equal("Sea/v1", CosmeticLoader.LevelTiles.id);
        Owned.AddCosmetic(Consumable.CosmeticTile, Tile("Sea/v1"), 0, "", "test");
        Assert.Empty(Owned.trialCosmetics);
        Assert.True(Owned.HasUnseenCosmetics("Sea/v1"));
    }

    [Fact]
    public void Who_looks_at_new_things_by_any_door_is_reminded_no_more()
    {
        Owned.AddCosmetic(Consumable.CosmeticTile, Tile("Sea/v1"), 0, "", "test");
        var corner = App.Root.Add(new SettingsCorner());
        Assert.False(corner.Find<Badge>()!.Shown);                           // the wardrobe is locked
        Player.SetLevelAndChapter(ConfigVariables.LevelsBeforeAvatars + 1, false);
        corner.Remove();
        corner = App.Root.Add(new SettingsCorner());
        Assert.True(corner.Find<Badge>()!.Shown);
        PopupManager.Instance.ShowPopupNow(PopupType.Cosmetics);
        Host.Run(1);
        PopupManager.Instance.CloseAllPopups();
        Host.Run(1);
        Assert.False(corner.Find<Badge>()!.Shown);
    }

    [Fact]
    public void My_style_opens_where_the_new_avatar_is()
    {
        Owned.Init();
        Owned.AddAvatars([AvatarConfig.All[^1]], 0, "", "test");
        PopupManager.Instance.ShowPopupNow(PopupType.Cosmetics);
        Host.Run(1);
        var avatar = App.Root.All<CosmeticItem>().Single(item => item is { Shown: true, IsNew: true });
        Assert.True(avatar.Up<Scroll>()!.Bounds.Contains(avatar.Bounds));
        Assert.True(IsHandOn(avatar));
        Assert.False(IsHandOn(App.Root.All<CosmeticItem>().Single(item => item is { Shown: true, IsChosen: true })));
    }

    [Fact]
    public void Zimo_shows_the_way_to_the_looks_and_the_map_goes_on_behind_them()
    {
        Player.SetLevelAndChapter(ConfigVariables.LevelsBeforeAvatars + 1, false);
        Game.CheckForMapInteraction(ConfigVariables.LevelsBeforeAvatars, isPassed: true);
        ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
        Assert.True(Host.RunUntil(() => App.Root.Find<AvatarLesson>() != null));
        Host.Run(1);
        var lesson = App.Root.Find<AvatarLesson>()!;
        PopupManager.Instance.ShowPopupNow(PopupType.GameQuit);
        Host.Run(1);
        Assert.Equal(0, lesson.Opacity);  // the lesson's hand must not lie on the popup
        PopupManager.Instance.CloseAllPopups();
        Host.Run(1);
        Assert.Equal(1, lesson.Opacity);
        Host.Tap(App.Root.Find<ProfileImageButtonUi>()!);
        // a quick player turns to another page
        App.Root.Find<SettingsPopup>()!.SetPopupScreenState(SettingState.Settings);
        Host.Run(3);
        // a player who leaves now is shown the way again
        Assert.False(Player.IsTutorialCompleted(TutorialType.Avatar));
        Host.Tap(App.Root.Find<ProfilePage>()!.Avatar);
        Host.Run(1);
        Assert.Equal(PopupType.Cosmetics, PopupManager.Instance.GetCurrentPopupType());
        Assert.True(Player.IsTutorialCompleted(TutorialType.Avatar));
        Game.ClearMapInteractions();
        PopupManager.Instance.CloseAllPopups();
        Assert.True(Host.RunUntil(() => Game.mapState == SelectLevelState.Player));
    }

    [Fact]
    public void The_servers_copy_takes_nothing_away_and_a_damaged_one_changes_nothing()
    {
        Owned.Init();
        Owned.AddCosmetic(Consumable.CosmeticTile, Tile("Sea/v1"), 0, "", "test");
        Owned.cosmeticTile = "Sea/v1";
        string sent = Owned.ToDatabaseFormat();

        Owned.cosmeticsSave = [Tile("Home/v1")];
        Owned.FromDatabaseFormat(sent);
        Assert.Contains(Tile("Home/v1"), Owned.cosmeticsSave);
        Assert.Contains(Tile("Sea/v1"), Owned.cosmeticsSave);
        Assert.Equal("Sea/v1", Owned.cosmeticTile);

        int avatars = Owned.avatarSave.Count;
        Assert.ThrowsAny<Exception>(() => Owned.FromDatabaseFormat("""{"avatars": "[44]", "cosmetics": "[]"}"""));
        Assert.Equal(avatars, Owned.avatarSave.Count);
    }
}
