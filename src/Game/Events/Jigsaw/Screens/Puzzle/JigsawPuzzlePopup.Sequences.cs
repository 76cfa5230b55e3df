namespace Zimoweave;

/// <summary>
/// Everything that happens on the table by itself: opening packs, prizes, the finished picture, and the end of the run.
/// </summary>
public sealed partial class JigsawPuzzlePopup
{
    /// <summary>The space above and below the finished picture, in half a screen.</summary>
    private const float HeightAroundPicture = 680;

    /// <summary>True while something happens by itself that the player should see to its end.</summary>
    private bool isBusy;
    /// <summary>True from the moment at which the popup handles the end of the run.</summary>
    private bool isOver;
    private readonly List<List<Reward>> unopenedRewards = [];
    /// <summary>Opens the packs and boxes that have waited for the player.</summary>
    private Routine? openingRoutine;

    protected override bool ClosesForSync => !isBusy;

    /// <summary>
    /// Opens the packs first, and then shows the table. A player who has never seen the table goes there first, to read
    /// the rules.
    /// </summary>
    public override void Open()
    {
        if (Data.InfoPopupSeen && Jigsaw.UnopenedPacks > 0) Start(OpenAfterPacks());
        else ShowTable();
    }

    private Steps OpenAfterPacks()
    {
        Opacity = 0;  // until the transition of the table begins
        yield return null;
        yield return Start(ShowPacks());
        ShowTable();
    }

    private void ShowTable()
    {
        if (Jigsaw.IsBoardCompleted && !isBusy) ShowFinishedPicture();
        base.Open();
    }

    protected override void OnArrived()
    {
        if (!openingRoutine.IsRunning) openingRoutine = Start(ShowPacksAndRewards());
        PlayAnimation(WaitForEnd);
    }

    private Steps ShowPacksAndRewards()
    {
        Refresh();
        yield return Start(ShowPacks());
        yield return ShowRewards(Jigsaw.CheckForSegmentReward());
    }

    private Steps WaitForEnd()
    {
        yield return openingRoutine;
        yield return Wait.Until(() => !Jigsaw.IsInProgress && !isBusy && IsInFront);
        yield return Start(StartEventEndedFlow());
    }

    /// <summary>Shows the rules if the player hasn't seen them, and then opens all packs.</summary>
    private Steps ShowPacks()
    {
        if (Jigsaw.TryMarkInfoSeen()) yield return Start(ShowOver(PopupType.JigsawEventInfo));
        if (Jigsaw.UnopenedPacks == 0) yield break;
        yield return Start(ShowOver(PopupType.JigsawPackOpener));
        tray.SetupPiecesForPlacing(tray);
        Refresh();
    }

    private Steps ShowPlacingResult(List<int> paidSegments)
    {
        Refresh();
        yield return ShowRewards(paidSegments);
    }

    /// <summary>
    /// Opens the boxes of segments that have paid, one after another. After the last segment the picture begins to
    /// move.
    /// </summary>
    private Routine ShowRewards(List<int> paidSegments) => Start(OpenBoxes(paidSegments));

    private Steps OpenBoxes(List<int> paidSegments)
    {
        if (paidSegments.Count == 0) yield break;
        using var block = BlockInput("segmentReward", this);
        isBusy = true;
        unopenedRewards.AddRange(paidSegments.Select(segment => Jigsaw.PaidRewards[segment]));
        if (Jigsaw.IsBoardCompleted) unopenedRewards.Add(Jigsaw.EventData!.GrandReward);
        yield return Wait.Seconds(.25f);
        foreach (int segment in paidSegments)
        {
            yield return board.Glow(segment);
            if (board.TakeBox(segment) is { } box)
                yield return Start(OpenBox(box, Jigsaw.PaidRewards[segment]));
        }
        if (Jigsaw.IsBoardCompleted) yield return Start(GrandRewardFlow());
        else tray.SetupPiecesForPlacing(tray);  // a prize may hold a joker
        isBusy = false;
        unopenedRewards.Clear();
    }

    public override IEnumerable<Reward> UnshownRewards => unopenedRewards.SelectMany(prize => prize);

    private Steps OpenBox(Node box, List<Reward> rewards)
    {
        unopenedRewards.Remove(rewards);
        yield return PrizeBox.Open(this, box, BoxesRank.Silver, rewards);
    }

    /// <summary>
    /// Wakes the finished picture, shows the prizes for it, and clears everything else from the table.
    /// </summary>
    private Steps GrandRewardFlow()
    {
        yield return board.Finish();
        var celebration = board.Parent!.Add(new Celebration(CelebrationSize.Most), at: 0);
        yield return Wait.Seconds(1.8f);
        tray.FadeOut(.4f);
        controls.FadeOut(.4f);
        yield return goal.HideAllButPrizes();
        var prizes = Jigsaw.EventData!.GrandReward;
        unopenedRewards.Remove(prizes);
        goal.FadeOut();  // the popup shows the prizes now
        yield return Start(ShowOver(PopupType.Reward, new RewardParam(prizes) { getStart = goal.GetPrizePosition }));
        celebration.Remove();
        yield return Start(GlideToNewLayout());
    }

    /// <summary>Lets everything that stays on the table glide to its new place.</summary>
    private Steps GlideToNewLayout()
    {
        Vector2 boardCenter = board.Center, titleCenter = title.Center;
        ShowFinishedPicture();
        yield return Wait.Layout;
        GlideFrom(board, boardCenter);
        GlideFrom(title, titleCenter);
    }

    private static void GlideFrom(Node node, Vector2 center)
    {
        node.Center = center;
        var start = node.Translation;
        node.Tween(.5f, t => node.Translation = start * (1 - t));
    }

    /// <summary>Shows the finished, moving picture. There is nothing left to do but to look at it.</summary>
    private void ShowFinishedPicture()
    {
        board.ShowFinishedPicture();
        tray.Active = false;
        goal.Active = false;
        if (IsWide || IsHalfScreen) EnlargePicture();
        controls.Opacity = 1;
        controls.ReplaceChildren(new FinishedJigsawPanel(Close, isRow: IsHalfScreen));
    }

    /// <summary>Enlarges the picture, since the boxes and the tray are gone.</summary>
    private void EnlargePicture()
    {
        var occupied = IsWide ? new Vector2(ColumnWidth + 2 * BoxMargin, BoxMargin)
            : new Vector2(BoxMargin, HeightAroundPicture);
        var free = App.Current.ScreenSize - occupied;
        float scale = MathF.Min(free.X, free.Y) / board.Width.Value;
        board.PaintsAtScale = true;
        board.Tween(.5f, t => board.Scale = 1 + (scale - 1) * t);
    }

    // ---- placing everything at once
    /// <summary>
    /// Lets everything in the tray fly to its place. All of it is recorded and paid before: this is only the show.
    /// </summary>
    private Steps AutoPlacePieces()
    {
        isBusy = true;
        using var showing = Lease("the tray is emptied", () => isBusy = false);
        using var block = BlockInput("autoPlacing", this);
        var (pieces, jokers, paidSegments) = Jigsaw.PlaceEverything();
        if (isOver) Jigsaw.EndEvent();
        yield return Start(FlyToPlaces(pieces, jokers));
        goal.UpdateUi();
        yield return ShowRewards(paidSegments);
        if (Jigsaw.IsBoardCompleted)
        {
            block.End();
            yield return Wait.Seconds(2);  // time to look at the picture
        }
        yield return Wait.Seconds(1);
        Close();
    }

    private Steps FlyToPlaces(List<int> pieces, List<int> jokers)
    {
        using var fast = new FastForward(this);
        float pause = MathF.Min(.3f, 5f / (pieces.Count + jokers.Count + 1));
        (BaseBoardPiece Piece, int Place)[] flights =
        [
            .. tray.Pieces.OfType<PuzzleBoardPiece>().Select(piece => (piece, piece.Index)),
            .. tray.Pieces.OfType<PuzzleBoardPieceJoker>().Zip(jokers),
        ];
        Routine? last = null;
        foreach (var (piece, place) in flights)
        {
            last = Start(Fly(piece, place));
            yield return Wait.Seconds(pause);
        }
        yield return last;
    }

    private Steps Fly(BaseBoardPiece piece, int place)
    {
        yield return piece.FlyTo(board.GetCorrectPosition(place), .7f);
        piece.Opacity = 0;
        board.SolvePosition(place);
        AudioManager.Instance.PlaySound(AudioType.Jigsaw_PieceClick);
    }

    /// <summary>
    /// Ends the run, once. Everything that can still be used is used, and the popup closes after the last prize. The
    /// clock here and a notice on the map tell the player that the event is over.
    /// </summary>
    private Steps StartEventEndedFlow()
    {
        if (isOver) yield break;
        if (Jigsaw.UnopenedPacks > 0) yield return Start(ShowPacks());
        isOver = true;
        whenClosed = () => Notice.Show(Text.LiveOps("event_ended"), Jigsaw.Icon);
        foreach (var question in All<Node>().OfType<ISmallQuestion>().ToArray()) question.Refuse();
        if (Data.piecesForPlacement.Count > 0)
        {
            yield return Start(AutoPlacePieces());
            yield break;
        }
        Jigsaw.EndEvent();
        yield return Wait.Seconds(1.5f);
        Close();
    }
}
