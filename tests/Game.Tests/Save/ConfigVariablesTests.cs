/*
 * Checks the static ConfigVariables against their settings file and the rules computed from them.
 * Each test creates an App first, as the values are read with its assets, and then changes single
 * variables where a rule needs it.
 */
using Newtonsoft.Json.Linq;

public class ConfigVariablesTests
{
    [Fact]
    public void Config_variables_and_their_settings_file_have_the_same_names()
    {
        var app = new App(Files.FindAssets());
        // The milestone property is named because the filter for writable properties alone would
        // not be sure to include it.
        var variables = typeof(ConfigVariables).GetProperties()
            .Where(p => p.CanWrite || p.Name == nameof(ConfigVariables.MilestoneAnalyticsLevels)).ToList();
        // Each getter runs once, so one that throws fails the test here.
        foreach (var variable in variables) _ = variable.GetValue(null);
        var file = JObject.Parse(app.Assets.ReadText("settings/ConfigVariables.json")!);
        Assert.Equal(variables.Select(p => p.Name).Order(), file.Properties().Select(p => p.Name).Order());
        Assert.Equal(new Reward(Consumable.BoosterPaint, 1), ConfigVariables.ChampionsLotteryPrizes[0].Rewards[2]);
    }

    [Fact]
    public void A_hard_level_costs_more_energy_but_no_level_more_than_the_maximum()
    {
        _ = new App(Files.FindAssets());
        Assert.True(Game.GetLevelCost(new() { difficulty = "hard" }) > Game.GetLevelCost());
        // Two billion is close to the int limit of 2,147,483,647, so doubling it in int would
        // overflow before the cap applies.
        ConfigVariables.EnergyCostPerLevel = 2_000_000_000;
        Assert.Equal(ConfigVariables.MaximumEnergy, Game.GetLevelCost());
    }

    [Theory]
    [InlineData(false, false, 14, 29, 29)]
    [InlineData(true, false, 13, 29, 29)]  // the old chapter 1 opens only the boosters earlier
    [InlineData(false, true, 13, 20, 31)]
    public void Unlock_levels_depend_on_the_set_of_levels_that_the_player_plays(
        bool oldChapter, bool newLevels, int shovel, int avatars, int lineLock)
    {
        _ = new App(Files.FindAssets());
        // The property is read for its effect alone, and before the flags below are set.
        _ = Player.ChapterModelCache;
        Player.UsesLegacyChapter1 = oldChapter;
        ConfigVariables.ForceOriginalOnboardingLevels = !newLevels;
        ConfigVariables.OnboardingNewLevels = newLevels;
        Assert.Equal(shovel, ConfigVariables.OnboardingShovelUnlock);
        Assert.Equal(avatars, ConfigVariables.LevelsBeforeAvatars);
        Assert.Equal(lineLock, ConfigVariables.OnboardingLockUnlock);
    }
}
