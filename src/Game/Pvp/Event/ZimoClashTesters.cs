namespace Zimoweave;

public sealed class ZimoClashTesters : TestersRows
{
    private static ZimoClashEventPlayerData Data => EventsManager.Get<ZimoClashEventController>().PlayerData;

    public override void Fill(TestersPages pages)
    {
        pages.Dev.Button(38, "Win Match", () => Data.MatchWon(new() { name = "Tester", avatar = 2 }));
        pages.Dev.Button(39, "Lost Match", () => Data.MatchLost());
        pages.Dev.Button(40, "Run clash bubble interaction", () => new InteractionZimoClashIconBubble().Run());
        pages.Dev.Button(53, "show zimo clash start popup",
            () => PopupManager.Instance.ShowPopupNow(PopupType.ZimoClashEventStart));
        pages.Dev.Button(54, "Clear zimo clash tutorial", () =>
        {
            var tutorials = Player.Tutorials;
            tutorials.RemoveFinishedTutorialType(TutorialType.ZimoClash);
            tutorials.Save();
            WebServiceController.Instance.Changed(tutorials);
            tutorials.Init();
        });
    }
}
