namespace Zimoweave;

/// <summary>
/// The way to the prizes, and the jello for the next game. What was reached is paid before it is shown, and when all of
/// it is over the hamster says goodbye.
/// </summary>
public sealed class ZimodokuEventPopup : PopupBase
{
    private const string Place = "zimodoku_event_popup";

    private readonly BlockNook nook = new(HamsterMood.Calm, (BlockDye.Heart, -300, 150, 0), (BlockDye.Ring, 300, 150, 0));
    private readonly Counter jello = new(ZimodokuEventController.JelloIcon, ZimodokuEventController.Jello);
    private readonly Node slot = new() { Width = Length.Fill, Layout = Layout.Column(28) };
    private ZimodokuPrizes prizes = null!;
    private List<List<Reward>> paid = [];
    private int firstPaid, score;

    private static ZimodokuEventController Event => EventsManager.Get<ZimodokuEventController>();

    protected override Node Build()
    {
        (firstPaid, score) = (Event.PlayerData.rewardsCollected, Event.PlayerData.score);
        prizes = new ZimodokuPrizes(Event.Prizes, firstPaid, Event.lastShowedProgress);
        paid = Event.TryCollectRewards(Place);
        if (!Event.IsInProgress) Event.EndEvent();
        Refresh();
        return new PopupCard(Text.LiveOps("zimodoku_title"))
        {
            Width = 960, Livery = Event.Livery, Children = [new PictureWindow(520, nook), prizes, slot],
        };
    }

    protected override void OnEnter()
    {
        Listen(popuper.OnEntryTransition, () => Start(ShowProgress()));
        Listen(Event.stateChanged, Refresh);
    }

    private void Refresh() => slot.Refill(Event.IsInProgress ? WayOn() : Farewell());

    // ---- the prizes
    private Steps ShowProgress()
    {
        if (Event.lastShowedProgress == score && paid.Count == 0) yield break;
        canBeClosed = false;
        Event.lastShowedProgress = score;
        using (var quiet = BlockInput("the prizes are shown", this))
        using (Own(new Haste()))
        {
            for (int i = 0; i < paid.Count; i++)
            {
                yield return prizes.Run(prizes.PointsOf(firstPaid + i));
                prizes.Take(firstPaid + i);
                nook.Hamster.Feel(HamsterMood.Eating);
                yield return Wait.Seconds(.5f);
                yield return Start(ShowOver(PopupType.Reward, new RewardParam(paid[i])));
            }
            yield return prizes.Run(score);
        }
        canBeClosed = true;
    }

    // ---- the way on
    private Node[] Farewell() =>
    [
        new Words(Text.LiveOps(Event.Reached == Event.Prizes.Count ? "zimodoku_all" : "zimodoku_over")),
        new BigButton(Text.Misc("finish"), Close) { Name = "finish" },
    ];

    private Node[] WayOn()
    {
        var play = new BigButton(Text.Misc("play"), Play) { Name = "play" };
        play.Add(new ButtonCornerWidget()).SetWidgetManually(Consumable.ZimodokuJello,
            Event.HaveZimodokuFreeAttempt ? 0 : -Event.EventData!.JelloCostToPlay);
        return
        [
            new Node { Layout = Layout.Row(20), Children = [jello, new TimePill(Event)] },
            new Words(Text.LiveOps("zimodoku_desc")),
            play,
        ];
    }

    private void Play()
    {
        if (!Event.CanAffordRun)
        {
            return;
        }
        whenGone = () => Event.StartRun(Place);
        Close();
    }
}
