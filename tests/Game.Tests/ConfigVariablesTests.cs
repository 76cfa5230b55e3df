/*
 * Compares the properties of ConfigVariables, found by reflection, with the names in the settings
 * file, and checks two parsed values as samples.
 */
using System.Reflection;
using Engine;
using Newtonsoft.Json.Linq;
using Xunit;
using Zimoweave;

public class ConfigVariablesTests
{
    [Fact]
    public void Every_tunable_reads_its_value_from_the_file_and_the_file_holds_no_other()
    {
        var app = new App(Files.FindAssets());
        var tunables = typeof(ConfigVariables).GetProperties()
            .Where(p => p.CanWrite || p.Name == nameof(ConfigVariables.MilestoneAnalyticsLevels)).ToList();
        // Reading each value makes a tunable that cannot be parsed throw here.
        foreach (var tunable in tunables) _ = tunable.GetValue(null);
        var file = JObject.Parse(app.Assets.Text("settings/ConfigVariables.json")!);
        // Comparing sorted names reveals missing and surplus entries alike.
        Assert.Equal(tunables.Select(p => p.Name).Order(), file.Properties().Select(p => p.Name).Order());
        Assert.Equal(3, ConfigVariables.AcceptableOfflineDaysRange.y);
        Assert.Equal(new Reward(Consumable.BoosterPaint, 1), ConfigVariables.ChampionsLotteryPrizes[0].Rewards[2]);
    }
}
