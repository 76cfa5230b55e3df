namespace Zimoweave;

/// <summary>The blocks wait, and the hamster takes a nap.</summary>
public sealed class ZimodokuGamePausePopup : PopupBase
{
    protected override Node Build()
    {
        var nook = new BlockNook(HamsterMood.Asleep, (BlockDye.Moon, -230, 160, 0), (BlockDye.Clover, 240, 150, 0));
        return new PopupCard(Text.Misc("paused"))
        {
            Width = 960, Livery = EventsManager.Get<ZimodokuEventController>().Livery,
            Children =
            [
                new PictureWindow(560, nook),
                new ZimodokuGameScore(),
                new BigButton(Text.Misc("play"), Close) { Name = "play" },
                new QuietButton(Text.Misc("give_up"), Quit) { Name = "quit" },
            ],
        };
    }

    private void Quit()
    {
        PopupManager.Instance.DisableBackButton(3);
        EventsManager.Get<ZimodokuEventController>().EndGame("quit");
        Close();
    }
}
