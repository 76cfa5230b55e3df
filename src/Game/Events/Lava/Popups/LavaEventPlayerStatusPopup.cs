namespace Zimoweave;

/// <summary>
/// Shows the size of the crowd. Before a run the players gather on the jetty. Later the popup shows what each of the
/// players who are left would get.
/// </summary>
public sealed class LavaEventPlayerStatusPopup : PopupBase
{
    private readonly TextScrubber countLabel = new() { Width = Length.Fill, FontSize = 110, Weight = 800 };
    /// <summary>The icons of the player's share, and the amount that each shows in the end.</summary>
    private readonly Dictionary<RewardIcon, int> onScreenRewards = [];
    private readonly BigButton continueButton =
        new(Text.Misc("continue")) { Name = "continue", IsEnabled = false, Opacity = 0 };
    private readonly Random random = App.Current.Random;
    private LavaScene scene = null!;
    /// <summary>True before a run, when the players gather.</summary>
    private bool searchForPlayers;

    private static LavaEventController Lava => EventsManager.Get<LavaEventController>();
    private static LavaEventPlayerData Data => Lava.PlayerData;
    private static int CrowdSize => EventsManager.LavaEvent!.InitialPlayerCount;

    public LavaEventPlayerStatusPopup() => canBeClosed = false;

    protected override void AfterOnSnow(object? param) => searchForPlayers = param is true;

    protected override Node Build()
    {
        int arrivedPlayers = searchForPlayers ? 1 : Data.PreviousRemainingPlayers;
        scene = searchForPlayers ? new LavaScene(0, Data.TotalLevels, CrowdSize)
            : new LavaScene(Data.CurrentStage + 1, Data.TotalLevels, arrivedPlayers);
        scene.ArrivedPlayers = arrivedPlayers;
        countLabel.postfix = $"/{CrowdSize}";
        countLabel.Text = $"{arrivedPlayers}/{CrowdSize}";
        continueButton.SetOnClickEvent(Close);
        whenClosed = () =>
        {
            // If the popup with the run is already waiting, it now comes before all others.
            if (Lava.isEventActive) PopupManager.Instance.ShowPopupNow(PopupType.LavaEvent);
        };
        return new PopupCard(LavaEventTheme.GetText("lava_event_title"), closes: false)
        {
            Width = 960, CardColours = CardColours.Lava,
            Children = [new PictureWindow(860, scene), countLabel, MakePrizes(), continueButton],
        };
    }

    private Node MakePrizes()
    {
        if (searchForPlayers) return new LavaTreasure(Lava.WithTokens(Data.TotalRewards));
        foreach (var reward in Data.TotalRewards)
        {
            int previousShare = GetShare(reward.amount, Data.PreviousRemainingPlayers);
            var icon = new RewardIcon().Setup(new(reward.type, previousShare));
            onScreenRewards[icon] = GetShare(reward.amount, Data.RemainingPlayers);
        }
        var tokens = Lava.WithTokens([]).Select(token => new RewardIcon().Setup(token));
        return new TileRows([.. onScreenRewards.Keys, .. tokens]);
    }

    /// <summary>Returns a player's share of a reward, which is at least one.</summary>
    private static int GetShare(int amount, int players) =>
        Math.Clamp((int)MathF.Round((float)amount / players), 1, Math.Max(1, amount));

    protected override void OnArrived() => PlayAnimation(searchForPlayers ? GatherPlayers : ShowShares);

    /// <summary>Lets the players arrive in three bursts: up to 20, then up to 61, and then all others.</summary>
    private Steps GatherPlayers()
    {
        using var skip = Lease("a tap cuts it short", Add(new TapAnywhere(Close)).Remove);
        yield return Wait.Seconds(RandomBetween(.2f, .4f));
        int first = random.Next(21), second = random.Next(first, 62);
        yield return Start(CountPlayers(0, first, RandomBetween(.5f, .8f)));
        yield return Start(CountPlayers(first, second, RandomBetween(.5f, 1)));
        yield return Start(CountPlayers(second, CrowdSize, RandomBetween(.8f, 1.2f)));
        AllowClosing();
    }

    private float RandomBetween(float from, float to) => from + (to - from) * random.NextSingle();

    /// <summary>
    /// Counts the players up or down. The number is at least 1, because the player is there from the start.
    /// </summary>
    private Steps CountPlayers(int from, int to, float seconds)
    {
        from = Math.Max(1, from);
        to = Math.Max(1, to);
        countLabel.min = from;
        countLabel.max = to;
        countLabel.time = seconds;
        countLabel.Scrub();
        yield return Tween(seconds, t => scene.ArrivedPlayers = (int)(from + (to - from) * t), Ease.Linear);
        yield return Wait.Seconds(RandomBetween(.1f, .3f));
    }

    private Steps ShowShares()
    {
        yield return Start(CountPlayers(Data.PreviousRemainingPlayers, Data.RemainingPlayers, 1));
        int i = 0;
        foreach (var (icon, share) in onScreenRewards)
        {
            i++;
            if (icon.ammount == share) continue;
            icon.Setup(new(icon.type, share));
            icon.Pulse(.25f, growth: .15f);
            yield return Wait.Seconds(.2f / i + .15f);
        }
        AllowClosing();
    }

    private void AllowClosing()
    {
        canBeClosed = true;
        continueButton.IsEnabled = true;
        continueButton.Opacity = 1;
        continueButton.GrowIn();
    }
}
