/*
 * Fills the testers' quest page and adds the reset methods that its buttons need to
 * DailyQuestSave. Most buttons act on the player's record at once, while "Set Quest >" leads
 * through two menus: ShowCategories lists the templates of each category, and ShowPicker hands the
 * chosen one to DebugSetQuest. The quests page is passed along both menus so that the way back can
 * load it again.
 */
using System.Globalization;

namespace Zimoweave;

/// <summary>Buttons for testers that set any quest, or restart the day.</summary>
public sealed class QuestDebugRows : DebugRows
{
    /// <summary>
    /// Read anew at each use, so a button works on the record that is current at the click, not on
    /// the one from when the page was filled.
    /// </summary>
    private static DailyQuestSave Quests => Player.DailyQuests;

    public override void Fill(DebugPages pages)
    {
        var page = pages.Quests;
        page.Text(2, "Set Prof Cluster", SetCluster, stays: true, ignores: IsEmpty);
        page.Button(3, "Get New Quests", () =>
        {
            // Dated back before Init runs, so that Init finds a day that is already over.
            Quests.lastDailyQuest = Util.Day.AddDays(-1);
            Quests.Init();
        }, stays: true);
        page.Button(4, "Complete all Quests", () =>
        {
            // Loops over a copy, so AddScore may change the list meanwhile. Without a list,
            // nothing happens.
            foreach (var quest in Quests.Quests?.ToArray() ?? []) Quests.AddScore(quest.name, quest.requiredScore);
        });
        page.Button(5, "Restart Quest progress", () => Quests.DebugRestart());
        page.Button(6, "Total quests reset", () =>
        {
            new DailyQuestSave().Save();
            Quests.Init();
        }, stays: true);
        page.Button(7, "Set Quest >", () => ShowCategories(page), stays: true);
        page.Button(8, "Close debug", () => { });
    }

    /// <summary>
    /// Sets how skilled the player is, from 1 to 8: two groups with three steps each, and a last one with two. A text
    /// that isn't a number clears the value.
    /// </summary>
    private static void SetCluster(string text)
    {
        // Emptied before the text is parsed, because int.Parse throws on anything but a number and
        // would skip a later step.
        Player.ClustersSave.Clusters = [];
        int step = Math.Clamp(int.Parse(text, CultureInfo.InvariantCulture), 1, 8) - 1;
        // Text "5" gives step 4, so cluster_proficiency_2 with value 1; "8" gives step 7, so
        // cluster_proficiency_3 with value 1.
        string name = $"cluster_proficiency_{step / 3 + 1}";
        int value = step % 3;
        Log.Error($"Setting: {name} {value}");
        Player.ClustersSave.Clusters[name] = value;
    }

    private static void ShowCategories(DebugPage quests)
    {
        var menu = new DebugPage("QUEST CATEGORIES");
        var categories = Enum.GetValues<QuestCategory>();
        foreach (var (i, category) in categories.Index())
        {
            // Sorted by id first, so that the variants of a quest for different slots stand
            // together.
            QuestTemplate[] choices = [.. QuestCatalog.Templates.Where(template => template.category == category)
                .OrderBy(template => template.id).ThenBy(template => template.slot)];
            menu.Button(i, $"{category} ({choices.Length}) >",
                () => ShowPicker(quests, category, choices), stays: true);
        }
        menu.Spacer(categories.Length);
        menu.Button(categories.Length + 1, "< Back to Quests",
            () => DebugTool.Instance.LoadTestMethods(quests), stays: true);
        DebugTool.Instance.ShowMenu(menu);
    }

    private static void ShowPicker(DebugPage quests, QuestCategory category, QuestTemplate[] choices)
    {
        // Shared by the two callbacks below: the dropdown writes it, the button reads it at the
        // click. Until something is picked, it means the first template.
        int chosenIndex = 0;
        var menu = new DebugPage($"{category}".ToUpperInvariant());
        menu.Dropdown(1, $"{category}", choices.Select(LabelOf), option => chosenIndex = option);
        menu.Spacer(2);
        menu.Button(3, "Set Selected Quest", () =>
        {
            Quests.DebugSetQuest(Require(choices.ElementAtOrDefault(chosenIndex)));
            Log.Error("Quest set: " + LabelOf(choices[chosenIndex]));
        });
        menu.Button(4, "< Back to Categories", () => ShowCategories(quests), stays: true);
        DebugTool.Instance.ShowMenu(menu);
    }

    /// <summary>
    /// A medium template with goal 5 reads "[M] id x5". Slots other than 0 and 1 count as hard.
    /// </summary>
    private static string LabelOf(QuestTemplate quest) =>
        $"[{quest.slot switch { 0 => "E", 1 => "M", _ => "H" }}] {quest.id} x{quest.goal}";
}

// For testers.
public sealed partial class DailyQuestSave
{
    /// <summary>Replaces today's quest in the template's slot.</summary>
    public void DebugSetQuest(QuestTemplate template)
    {
        // Matches by slot, so the day keeps its number of quests. If no quest has that slot, the
        // index is -1 and nothing changes.
        int index = Today.FindIndex(quest => quest.difficulty == template.slot);
        if (index >= 0) Replace(index, DailyQuestGenerator.CreateQuestState(template));
    }

    public void DebugRestart()
    {
        foreach (var quest in Today)
        {
            quest.score = 0;
            quest.completed = false;
            quest.rewardsCollected = false;
            quest.userShown = false;
        }
        // Follows the loop, so that tracking and the indicator start from quests that are already
        // reset.
        OpenQuests.Instance.Track(Today);
        RefreshQuestsIndicator();
    }
}
