namespace Zimoweave;

/// <summary>What the raffle is.</summary>
public sealed class ChampionsLotteryStartPopup : PopupBase
{
    protected override Node Build() => new PopupCard(Text.LiveOps("champions_raffle"))
    {
        Children =
        [
            new Node { Padding = new(0, 40, 0, 0), Children = [new Zimo(380, Pose.Cheer)] },
            new Words(Text.LiveOps("champions_raffle_description")),
            new BigButton(Text.Misc("play"), Play) { Name = "play" },
        ],
    };

    private void Play()
    {
        whenGone = PlayLevelButtonUi.TriggerCurrentFlow.Raise;
        Close(true);
    }
}
