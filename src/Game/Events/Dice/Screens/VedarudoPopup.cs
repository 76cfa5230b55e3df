namespace Zimoweave;

/// <summary>The popup of the dice game: the rivals, the board and the controls.</summary>
public sealed class VedarudoPopup() : EventLeaderboardPopup(EventName.Vedarudo)
{
    /// <summary>
    /// For a wide window: the width of the rivals' column, and how much larger the rivals are drawn there.
    /// </summary>
    private const float RivalsWidth = 460, RivalsScale = 1.35f;

    private VedarudoBoard board = null!;
    private DiceRivals rivals = null!;
    private DiceControls? controls;
    /// <summary>Shows the die and the token's way. After that, <see cref="isMoving"/> may still be true.</summary>
    private Routine? tokenAnimation;
    /// <summary>True until the player has seen everything that a throw has led to.</summary>
    private bool isMoving;

    private static VedarudoController Dice => EventsManager.VedarudoController;
    private static VedarudoPlayerData Data => Dice.PlayerData;

    protected override bool OffersNextLevel => IsOver;
    protected override bool IsBusy => tokenAnimation.IsRunning || Find<DieThrowGesture>() is { IsPickingUp: true };
    protected override bool ClosesForSync => !isMoving;
    protected override float ReservedHeight => 0;

    protected override void AfterOnSnow(object? param)
    {
        base.AfterOnSnow(param);
        Listen(Dice.onSubmitScore, () => Start(ShowBanking()));
    }

    protected override bool CanBeRebuilt => !IsBusy && !IsFinishing && Children.Count == 1;
    protected override Vector2 LayoutKey => V(IsWide ? 1 : 0, IsHalfScreen ? 1 : 0);

    protected override Node MakeFrame(string title, Node rankingArea, Node button)
    {
        rankingArea.Height = Length.Fill;
        Node[] heading =
        [
            new Ribbon(title, 640) { IgnoresLayout = false, Pivot = null, Offset = default, Tone = Tone.Violet },
            new TimePill(Dice),
        ];
        return FillScreen(
            new DiceTable(),
            IsWide ? MakeWideLayout(heading, rankingArea, button)
                : MakeNarrowLayout([.. heading, rankingArea, button]),
            RoundButton.ScreenInfo(Explain, top: 50), RoundButton.ScreenClose(Close, top: 50));
    }

    private Node MakeNarrowLayout(Node[] parts) => new()
    {
        Width = IsHalfScreen ? Length.Fill : Length.FillCapped, Height = Length.Fill,
        Padding = new(0, 36, 0, 44), Layout = Layout.Column(16), Children = parts,
    };

    /// <summary>
    /// Returns the layout of a wide window: the board has the full height, with title and buttons at its right.
    /// </summary>
    private static Node MakeWideLayout(Node[] heading, Node rankingArea, Node button) => new()
    {
        Size = Length.Fill, Padding = new(60, 36, 60, 44),
        Children =
        [
            rankingArea,
            new Node
            {
                Width = DiceControls.WideWidth, Anchor = Place.TopRight, Offset = V(0, 210), Layout = Layout.Column(16),
                Children = heading,
            },
            new Node { Width = DiceControls.WideWidth, Anchor = Place.Right, Children = [button] },
        ],
    };

    /// <summary>Shows the faded board behind the card about the missing network.</summary>
    protected override Node MakeOfflineMessage() => new()
    {
        Size = Length.Fill,
        Children =
        [
            new VedarudoBoard(new VedarudoTileManager(Dice.EventData!, Data), null) { Opacity = .45f },
            new Node { Size = Length.Fill, BlocksTouches = true },
            new NoConnectionCard(Retry),
        ],
    };

    private static void Explain() => OpenOver(PopupType.VedarudoInfo);

    // ---- the board, the rivals and the controls
    protected override Steps ShowRanking(Node into)
    {
        var lostRun = IsOver ? null : Dice.Lost;
        into.Height = Length.Fill;
        board = new VedarudoBoard(new VedarudoTileManager(Dice.EventData!, Data), lostRun);
        board.ThrowGesture.CheckCanTakeDie = CheckCanThrow;
        board.ThrowGesture.Thrown = (from, speed) => RunWhenSynced(() => Throw(from, speed));
        board.ThrowGesture.Touchable = !IsOver;
        board.CanThrow = () => !IsOver && !isMoving && Data.DiceRolls > 0;
        rivals = new DiceRivals(Dice.Leaderboard.GetMaxPlayers, Dice.PrizeAt, isUpright: IsWide || IsHalfScreen);
        controls = IsOver ? null
            : new DiceControls(TapToThrow, TrySubmitScore, () => controls?.Refresh(), isUpright: IsWide);
        LayOut(into);
        ShowEverybody(RankedEvent.PreviousRank);
        if (!IsRankingShown)
            yield return into.Tween(.35f, t =>
            {
                into.Translation = V(0, 260 * (1 - t));
                into.Opacity = MathF.Min(1, 2 * t);
            }, Ease.OutBack);
        ShowEverybody();
        if (lostRun != null) yield return Start(ShowLoss());
        else if (!IsOver && !Player.Tutorials.IsTutorialFinished(TutorialType.Vedarudo)) Explain();
    }

    private void LayOut(Node into)
    {
        Node[] buttons = controls == null ? [] : [controls];
        into.Layout = IsWide ? Layout.Row(20) : Layout.Column(14);
        if (IsWide)
        {
            var left = new Node { Width = RivalsWidth, Children = [rivals] };
            var right = new Node { Width = DiceControls.WideWidth, Children = buttons };
            into.ReplaceChildren(left, board, right);
            board.LeaveSpaceForHops();
        }
        else if (IsHalfScreen) into.ReplaceChildren([board, .. buttons]);
        else into.ReplaceChildren([rivals, board, .. buttons]);
        if (IsHalfScreen) board.PlaceRivalsBeside(rivals);
        rivals.EnlargeIfWide(App.Current.ScreenSize, RivalsScale);
    }

    /// <summary>Shows the other tokens and the ranking as they are now.</summary>
    /// <param name="lastSeenRank">The player's rank at the last look: the ranking first shows the player there, without
    /// any motion. 0 shows the present rank.</param>
    private void ShowEverybody(int lastSeenRank = 0)
    {
        if (board.Ended) return;  // another board is about to replace it
        var players = Dice.Leaderboard.GetSortedEntries();
        board.ShowOthers(players);
        if (lastSeenRank > 0 && players.Find(player => player.me) is { } me)
        {
            players.Remove(me);
            players.Insert(Math.Min(lastSeenRank - 1, players.Count), me);
        }
        else RankedEvent.PreviousRank = RankedEvent.Leaderboard.GetPlayerRank();
        rivals.Show(players);
    }

    protected override Steps ShowNewRanking()
    {
        while (isMoving) yield return null;
        ShowEverybody();
    }

    // ---- throws
    /// <summary>Returns true if the player may throw now. A player without dice is told so.</summary>
    private bool CheckCanThrow()
    {
        if (IsOver || isMoving) return false;
        if (Data.DiceRolls > 0) return true;
        SpeechBubbleManager.Say(board.ThrowGesture.Center, Text.LiveOps("vedarudo_no_dices"), 2);
        return false;
    }

    private void TapToThrow() => RunWhenSynced(() => { if (CheckCanThrow()) board.ThrowGesture.Throw(); });

    private void Throw(Vector2 from, Vector2 speed)
    {
        if (Dice.RollDice(board.Tiles) is { } move)
            Start(ShowMove(board.MovePlayerStepByStep(move, from, speed), move));
        else if (!Dice.isEventActive) Close();  // the server has stopped the event
    }

    /// <summary>
    /// Shows the token's way. Meanwhile other clicks are ignored, and a tap speeds the show up. The next throw can't
    /// begin before the player has seen what this one has led to.
    /// </summary>
    private Steps ShowMove(Steps animation, DiceMove? move = null)
    {
        using var lease = Lease("the token moves", () =>
        {
            isMoving = false;
            canBeClosed = true;
        });
        isMoving = true;
        canBeClosed = false;
        using (BlockInput("vedarudoMoving"))
        using (new FastForward(this))
        {
            controls?.UpdateDiceLeft();
            tokenAnimation = Start(animation);
            yield return tokenAnimation;
            controls?.Refresh();
        }
        if (move is { gift.Count: > 0 }) yield return Start(ShowOver(PopupType.Reward, new RewardParam(move.gift)));
        if (move is { mayBank: true } && !IsOver) TrySubmitScore();
        Start(ShowEverybodyInFront());
    }

    /// <summary>Lets the others move on when no gift or question covers them any more.</summary>
    private Steps ShowEverybodyInFront()
    {
        yield return Wait.Until(() => IsInFront && !isMoving);
        ShowEverybody();
    }

    /// <summary>
    /// Shows the new ranking and the token's way home, once the popup that asked about the bank has moved away.
    /// </summary>
    private Steps ShowBanking()
    {
        yield return Wait.Until(() => IsInFront);
        ShowEverybody();
        yield return Start(ShowMove(board.MovePlayerToStart()));
    }

    private Steps ShowLoss()
    {
        yield return Wait.Seconds(.6f);
        Dice.Lost = null;
        yield return Start(ShowMove(board.MovePlayerToStart()));
        controls?.ShowAdvice("vedarudo_lost");
    }

    /// <summary>Asks the player whether to bank the points, if they are worth more than those in the bank.</summary>
    private static void TrySubmitScore()
    {
        if (!Data.HasMoreThanBanked) return;
        SpeechBubbleManager.ForceHideBubble();
        OpenOver(PopupType.VedarudoSubmitScore);
    }

    // ---- the end
    protected override void OnRankingShown()
    {
        if (HasWon) board.PutDieAway();
        CollectPrizeIfWon();
    }

    /// <summary>Null if the prize comes before the ranking, because the server was slow to send that.</summary>
    protected override RankBox? MyBox => Find<DiceRivals>()?.BoxOf(RankedEvent.Leaderboard.GetPlayerRank());
}
