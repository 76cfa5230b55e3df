/*
 * Fills the developer page with controls that act on the player's saved progress only when
 * pressed. The clear buttons share one local function, which takes tutorial types out of the
 * completed list, uploads the result if asked to, and then calls Init. The button for all
 * tutorials replaces the whole list instead.
 */
using static Zimoweave.TutorialType;

namespace Zimoweave;

/// <summary>Lets testers see finished tutorials again, or skip all tutorials.</summary>
public sealed class TutorialDebugRows : DebugRows
{
    public override void Fill(DebugPages pages)
    {
        var page = pages.Dev;
        AddClearButton(36, "Clear HH tutorial", isUploaded: true, TutorialType.RadizIvadure);
        AddClearButton(54, "Clear zimo clash tutorial", isUploaded: true, TutorialType.ZimoClash);
        AddClearButton(57, "Clean Endless Tutorial", isUploaded: false, TutorialType.NonStop);
        AddClearButton(58, "Clean Ravudade Tutorial", isUploaded: false,
            RavudadeHatching, RavudadeHeart, RavudadePoop, RavudadeQuest);
        AddClearButton(59, "Clean Zimodoku Tutorial", isUploaded: false, TutorialType.Zimodoku);
        page.Button(55, "Clean All Tutorials", () =>
        {
            Player.Tutorials.CompletedTutorialsIds = [None];  // an empty list would look like an old save file
            WebServiceController.Instance.Upload(Player.Tutorials);
            Player.Tutorials.Init();
            Player.DailyQuests.ShowDailyQuestTutorial = true;
            // This flag lives in the daily quests, not in the list of completed tutorials, so it
            // is set and saved separately.
            Player.DailyQuests.Save();
        });
        page.Toggle(77, "Skip Tut", DebugLogger.SkipTutorials, isOn =>
        {
            Log.Error($"Skip Tutorials {isOn}");
            DebugLogger.SkipTutorials = isOn;
        });
        page.Button(85, "Check if tutorial active", () =>
        {
            Log.Error($"{Game.IsTutorial}");
            Log.Error($"{Game.currentTutorial}");
        });

        void AddClearButton(int position, string label, bool isUploaded, params TutorialType[] types) =>
            page.Button(position, label, () =>
            {
                var tutorials = Player.Tutorials;
                // Except also drops duplicates: [None, NonStop, NonStop, ZimoClash] without
                // ZimoClash becomes [None, NonStop]. No button passes None, so a None in the list
                // stays. The new list must be in place before Upload and Init.
                tutorials.CompletedTutorialsIds = [.. tutorials.CompletedTutorialsIds.Except(types)];
                if (isUploaded) WebServiceController.Instance.Upload(tutorials);
                tutorials.Init();
            });
    }
}
