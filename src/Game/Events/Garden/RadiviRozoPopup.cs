namespace Zimoweave;

/// <summary>
/// The garden of the fest, the way to the next milestone, and the ranking. It opens as the player saw it last; then an
/// animation shows what has changed since. A tap skips the animation.
/// </summary>
public sealed class RadiviRozoPopup() : EventLeaderboardPopup(EventName.RadiviRozo)
{
    /// <summary>
    /// How long the garden grows, and how long the player can admire it before the animation goes on, in seconds.
    /// </summary>
    private const float GrowSeconds = 2, AdmireSeconds = 1.2f;
    /// <summary>
    /// For a card beside the garden: its distance from the right edge, and how much larger the garden is.
    /// </summary>
    private const float CardMargin = 130, GardenScale = 1.7f;
    /// <summary>
    /// How far below the middle the card stands beside the garden, since the gardener needs room above it.
    /// </summary>
    private const float CardDrop = 100;
    /// <summary>How much of the garden's sky stays free for the title and the labels below it.</summary>
    private const float FreeSkyHeight = 1060;

    /// <summary>
    /// In half a screen the ranking lies in the right half of the card. This is the number of rows that are seen.
    /// </summary>
    private const float HalfScreenRows = 4.5f;
    private const float SidePadding = 36, TopPadding = 26, BottomPadding = 40;
    private static readonly Length listWidth = 800, halfScreenCardWidth = 1600, cardWidth = 980;
    private static readonly Layout looseLayout = Layout.Column(60), denseLayout = Layout.Column(22);

    private readonly Zimo gardener = new(300)
    {
        IgnoresLayout = true, Pivot = Zimo.Feet,
    };
    private RadiviRozoGarden garden = null!;
    private RadiviRozoMilestoneBar milestones = null!;
    private MultiplierTiers tiers = null!;
    private Card card = null!;
    private Node heading = null!, list = null!;
    private Action? skipAnimation;  // skips the animation; null while there is none
    private Routine? newsRoutine;

    private static RadiviRozoEventController Fest => EventsManager.Get<RadiviRozoEventController>();
    private static RadiviRozoPlayerData Data => Fest.PlayerData;

    protected override void AfterOnSnow(object? param)
    {
        Fest.ClaimReachedMilestones();
        base.AfterOnSnow(param);
    }

    /// <summary>True if the card is at the right of the garden. Elsewhere it covers the garden's lower part.</summary>
    private static bool IsCardBeside => App.Current.ScreenSize.IsWiderThanHigh();

    protected override bool HasPodium => false;
    protected override float VisibleRows
    {
        get
        {
            if (IsCardBeside) return 5.5f;
            if (IsHalfScreen) return HalfScreenRows;
            return App.Current.ScreenSize.IsLow() ? 2.5f : 3.5f;
        }
    }

    /// <summary>
    /// During the fest the popup works without a network and shows the last known ranking. Only the end needs the
    /// server.
    /// </summary>
    protected override bool IsOnline => !IsOver || base.IsOnline;

    protected override void Play() => PlayLevel();

    /// <summary>
    /// Shows the message about the missing network. Zimo brings it, so the gardener, who is Zimo too, is hidden.
    /// </summary>
    protected override Node MakeOfflineMessage()
    {
        gardener.Active = false;
        return base.MakeOfflineMessage();
    }

    protected override Steps ShowRanking(Node into)
    {
        gardener.Active = true;
        return base.ShowRanking(into);
    }

    protected override Node MakeFrame(string title, Node rankingArea, Node button)
    {
        popuper.fillsScreen = true;
        list = rankingArea;
        int seenTier = IsOver || Data.LastSeenMultiplierTier < 0 ? Fest.Tier : Data.LastSeenMultiplierTier;
        garden = new RadiviRozoGarden(RadiviRozoGarden.PhaseOf(seenTier), IsOver);
        tiers = Fest.MakeTiers(seenTier, "X{0}");
        milestones = new RadiviRozoMilestoneBar(Fest);
        heading = new Node
        {
            Anchor = Place.Top, Origin = Place.Top, Layout = Layout.Column(34),
            Children =
            [
                new Ribbon(title) { IgnoresLayout = false, Pivot = null, Tone = Tone.Green }, tiers, new TimePill(Fest),
            ],
        };
        card = new Card { Origin = Place.Right, Children = [gardener, milestones, rankingArea, button] };
        return new TapAnywhere(() => skipAnimation?.Invoke())
        {
            BlocksTouches = true,
            Children =
            [
                garden, heading, card,
                RoundButton.ScreenInfo(ShowInfo), RoundButton.ScreenClose(Close),
            ],
        };
    }

    protected override void OnArranged()
    {
        base.OnArranged();
        LayOutCard();
        float gardenScale = IsCardBeside ? GardenScale : 1;
        garden.Width = Length.Share(1 / gardenScale);
        garden.Height = Length.Share(1 / gardenScale);
        garden.Scale = gardenScale;
        card.Anchor = IsCardBeside ? Place.Right : Place.Bottom;
        card.Offset = IsCardBeside ? V(-CardMargin, CardDrop) : V(0, -34);
        gardener.Anchor = IsCardBeside ? Place.TopLeft : Place.TopRight;
        gardener.Offset = IsCardBeside ? V(170, 8) : V(-170, 8);
        heading.EnlargeIfWide(ActualSize, Card.ScaleLimit);
        heading.Offset = new(IsCardBeside ? -(card.Width.Value * Card.ScaleLimit + CardMargin) / 2 : 0, 44);
        garden.CoveredHeight = IsCardBeside ? 0 : MathF.Min(card.ActualSize.Y + 34, ActualSize.Y - FreeSkyHeight);
    }

    private void LayOutCard()
    {
        bool isListBeside = IsHalfScreen && !IsCardBeside;
        list.IgnoresLayout = isListBeside;
        list.Anchor = Place.Right;
        if (isListBeside)
        {
            list.Width = listWidth;
            list.Offset = V(-SidePadding, (TopPadding - BottomPadding) / 2);
            card.Width = halfScreenCardWidth;
            // a short list doesn't make the card lower
            card.Height = LeaderboardUi.HeightOf(int.MaxValue, HalfScreenRows) + TopPadding + BottomPadding;
            card.Padding = new(SidePadding, TopPadding, listWidth.Value + 2 * SidePadding, BottomPadding);
            card.Layout = looseLayout;
        }
        else
        {
            list.Width = Length.Fill;
            list.Offset = default;
            card.Width = cardWidth;
            card.Height = Length.Fit;
            card.Padding = new(SidePadding, TopPadding, SidePadding, BottomPadding);
            card.Layout = denseLayout;
        }
    }

    private static void ShowInfo() => OpenOver(PopupType.RadiviRozoInfo, info: new("flower_fest_info"));

    public override void Open()
    {
        base.Open();
        gardener.Play(ZimoAct.Idle);
    }

    protected override void OnArrived()
    {
        if (newsRoutine.IsRunning) return;
        if (HasSomethingToPlay) newsRoutine = Start(OpenSequence());
        else if (Data.LastSeenMilestoneScore < Data.Score) newsRoutine = Start(CountLastFlowers());
    }

    // ---- what has changed since the last look
    private static bool HasSomethingToPlay => Fest.IsInProgress && (Fest.HasUnseenMilestones
        || Data.LastSeenMultiplierTier != Fest.Tier || Data.LastSeenMilestoneScore != Data.Score);

    /// <summary>Shows what has changed since the last look, and then the rewards of the milestones.</summary>
    private Steps OpenSequence()
    {
        bool isSkipped = false;
        bool blocksButtons = Fest.HasUnseenMilestones || garden.Phase != RadiviRozoGarden.PhaseOf(Fest.Tier);
        var playback = Play(MakeNewsClip(() => !isSkipped));
        // The animation has read what the player saw last, so the new values can be stored now.
        Data.LastSeenMultiplierTier = Fest.Tier;
        Data.LastSeenMilestoneScore = Data.Score;
        canBeClosed = !blocksButtons;
        Data.Save();
        skipAnimation = () =>
        {
            isSkipped = true;
            playback.Finish();
        };
        // If only flowers are counted, there is no cover, and a tap on a button also does what the button says.
        var cover = blocksButtons ? Add(new TapAnywhere(skipAnimation)) : null;
        yield return playback;
        skipAnimation = null;
        canBeClosed = true;
        cover?.Remove();
        CelebrateMilestones();
    }

    /// <summary>Shows the rewards of the milestones that were reached. They were paid with the level.</summary>
    private void CelebrateMilestones()
    {
        List<Reward> rewards = [];
        while (Fest.HasUnseenMilestones)
        {
            rewards.AddRange(Fest.Milestones[Data.SeenMilestones].Rewards);
            Fest.MarkNextMilestoneSeen();
        }
        Fest.UnshownRewards.Clear();
        milestones.SetupMilestones();
        if (rewards.Count > 0) OpenOver(PopupType.Reward, new RewardParam(rewards));
    }

    private Clip MakeNewsClip(Func<bool> isSeen)
    {
        var clip = new Clip("the garden grows");
        int tier = Fest.Tier, seenTier = Data.LastSeenMultiplierTier;
        float time = .25f, from = garden.Phase, to = RadiviRozoGarden.PhaseOf(tier);
        if (from == to) clip.Call(time, () => tiers.Light(tier));
        else
        {
            clip.Call(time, () => ShowReaction(tier, isHappy: tier > seenTier));
            clip.Track(time, time + GrowSeconds, t => garden.Phase = from + (to - from) * t, Ease.InOut);
            time += GrowSeconds;
            if (tier > seenTier) time += AdmireSeconds;
        }
        milestones.AddProgressTo(clip, time, garden.FlowerSource, isSeen);
        return clip;
    }

    private void ShowReaction(int tier, bool isHappy)
    {
        tiers.Light(tier);
        garden.ScatterPetals(isHappy);
        gardener.Play(isHappy ? ZimoAct.LevelWin : ZimoAct.WrongMove);
        AudioManager.Instance.PlaySound(isHappy ? AudioType.HotStreak_ProgressBarFill
            : AudioType.HotStreak_ProgressBarDeflating);
    }

    /// <summary>After the end, still counts the flowers of the last levels. The prize comes afterwards.</summary>
    private Steps CountLastFlowers()
    {
        using var fast = new FastForward(this);
        var clip = new Clip("the last flowers");
        milestones.AddProgressTo(clip, .25f, garden.FlowerSource, isSeen: () => true);
        Data.LastSeenMilestoneScore = Data.Score;
        Data.Save();
        yield return Play(clip);
    }

    protected override void OnRankingShown() => Start(FinishWhenCounted());

    /// <summary>
    /// Gives the prize of the fest after the animation, and after the popup with the reward of a milestone.
    /// </summary>
    private Steps FinishWhenCounted()
    {
        yield return newsRoutine;
        yield return Wait.Until(() => IsInFront);
        CollectPrizeIfWon();
    }
}
