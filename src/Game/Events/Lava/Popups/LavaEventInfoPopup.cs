/*
 * Loops a small replay of the lake above the text of the rules; the three jumps in a round take
 * the crowd from pillow 1 to pillow 4.
 */
namespace Zimoweave;

/// <summary>Explains the rules, with a small crowd that hops over the lava in a loop.</summary>
public sealed class LavaEventInfoPopup() : EventInfoPopup(EventName.LavaEvent, width: 960)
{
    protected override Node[] MakeExplanation() =>
    [
        new PictureWindow(860, new JumpsDemo()),
        new PopupText(LavaEventTheme.GetText("lava_event_desc")),
    ];

    private sealed class JumpsDemo : Replay
    {
        /// <summary>
        /// Three falls in each of three jumps take 9 of the 14 players, so some still stand at the
        /// end.
        /// </summary>
        private const int CrowdSize = 14, FallingPlayers = 3;

        protected override Steps Show()
        {
            var scene = Add(new LavaScene(frontPillow: 1, lastPillow: 4, CrowdSize));
            for (int i = 0; i < 3; i++)
            {
                yield return Wait.Seconds(.9f);
                yield return scene.Play(scene.Jump(FallingPlayers));
            }
            yield return Wait.Seconds(1);
        }
    }
}
