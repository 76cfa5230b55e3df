/*
 * Builds the pause card with a sleeping hamster, the score and two buttons: one only closes the
 * popup, the other ends the game first.
 */
namespace Zimoweave;

/// <summary>The pause menu of the block puzzle. Meanwhile the hamster takes a nap.</summary>
public sealed class ZimodokuGamePausePopup : PopupBase
{
    private const float PictureHeight = 560;

    protected override Node Build() => new PopupCard(Text.Misc("paused"))
    {
        Width = 960, CardColours = EventsManager.Get<ZimodokuEventController>().CardColours,
        Children =
        [
            new PictureWindow(PictureHeight, new HamsterPicture(HamsterMood.Asleep,
                (BlockKind.Moon, -230), (BlockKind.Clover, 240))) { StaysSmall = true },
            new ZimodokuGameScore(),
            new BigButton(Text.Misc("play"), Close) { Name = "play" },
            new QuietButton(Text.Misc("give_up"), Quit) { Name = "quit" },
        ],
    };

    public override void Close(bool shouldDestroy)
    {
        // Only a close that destroys the popup blocks the back key; otherwise the call goes
        // straight to the base.
        if (shouldDestroy) PopupManager.Instance.DisableBackButton(3);  // seconds until the back key works again
        base.Close(shouldDestroy);
    }

    private void Quit()
    {
        // The reason "quit" tells this ending from "no_moves", which the failed popup passes.
        EventsManager.Get<ZimodokuEventController>().EndGame("quit");
        Close();
    }
}
