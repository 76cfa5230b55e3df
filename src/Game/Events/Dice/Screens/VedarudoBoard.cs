namespace Zimoweave;

/// <summary>
/// The board with everybody's token and the player's points. It shows throws whose results are already recorded.
/// </summary>
public sealed class VedarudoBoard : Camera
{
    private const int MaxFlyingGems = 30;
    private const float SpaceForHops = 80;

    private readonly Dictionary<string, DiceToken> tokens = [];
    /// <summary>The tile on which each of the other players stands, by player ID.</summary>
    private Dictionary<string, int> tileOfPlayer = [];
    private readonly DiceBoard board;
    private readonly DiceToken myToken;
    private readonly Label points = new() { FontSize = 56, Weight = 800, Colour = new(0xFF7A3A1E) };
    private int shownScore;
    /// <summary>
    /// The tile whose points the player has just taken. Its number stays hidden until the token leaves.
    /// </summary>
    private DiceTile? takenTile;
    private Routine? othersWalk;

    private static VedarudoController Dice => EventsManager.VedarudoController;
    private static AudioManager Audio => AudioManager.Instance;

    /// <param name="lostRun">The run that a lost level has ended, if the player hasn't seen that yet.</param>
    public VedarudoBoard(VedarudoTileManager tiles, LostRun? lostRun)
    {
        Tiles = tiles;
        Size = Length.Fill;
        FitArea = Rect.Create(-8, -8, DiceBoard.FullWidth + 16, DiceBoard.FullHeight + 24);
        // After a lost run, the old numbers stay until the token is back at the start.
        if (lostRun is { Tile: > 0 }) tiles.UpdateTilesForNewLap(lostRun.Lap);
        var tileLooks = tiles.Tiles.Select((tile, i) => (VedarudoTileManager.KindOf(i), tile.BaseScore));
        board = Add(new DiceBoard([.. tileLooks]) { Anchor = Place.TopLeft });
        ThrowGesture = board.Add(new DieThrowGesture(board.Die));
        board.Add(
            new DieArrow(() => CanThrow() && Vector2.Distance(board.Die.Translation, DiceBoard.DieRestPoint) < 1));
        points.Anchor = Place.Top;
        points.Offset = V(0, DiceBoard.FrameWidth + DiceBoard.StepY + 30 + GemPouch.FullHeight + 6);
        board.Add(points);
        myToken = new DiceToken(Player.PlayerAvatar, isMe: true);
        board.AddToken(myToken, lostRun?.Tile ?? Dice.PlayerData.CurrentTileIndex);
        UpdateScoreText(lostRun?.Points ?? Dice.PlayerData.CurrentScore);
    }

    public DieThrowGesture ThrowGesture { get; }
    /// <summary>True if the player may throw now: then an arrow points at the die.</summary>
    public Func<bool> CanThrow = () => false;
    public VedarudoTileManager Tiles { get; }

    /// <summary>
    /// Puts the rivals at the left of the board and widens the view, so that both are seen and the board stays in the
    /// middle.
    /// </summary>
    public void PlaceRivalsBeside(DiceRivals rivals)
    {
        float side = rivals.Width.Value + 24;
        FitArea = new Rect(FitArea.Left - side, FitArea.Top, FitArea.Right + side, FitArea.Bottom);
        rivals.Anchor = Place.TopLeft;
        rivals.Offset = V(-side, (DiceBoard.FullHeight - rivals.Height.Value) / 2);
        Add(rivals);
    }

    /// <summary>
    /// Leaves space above the board, so that tokens on its upper edge stay on the screen when they hop.
    /// </summary>
    public void LeaveSpaceForHops() =>
        FitArea = new Rect(FitArea.Left, FitArea.Top - SpaceForHops, FitArea.Right, FitArea.Bottom);

    protected override void OnEnter() => Listen(board.Die.Knocked, PlayKnock);

    private static void PlayKnock(float force)
    {
        int sound = force switch { > .9f => 0, > .5f => 1, _ => 2 };
        Audio.PlaySoundWithIndex(AudioType.Dice_Knock, sound);
    }

    private void UpdateScoreText(int score)
    {
        shownScore = score;
        points.Text = Text.LiveOps("vedarudo_total_score", ("NUMBER", Numbers.Format(score)));
    }

    /// <summary>
    /// Shows the other players where the server says they stand. Tokens that were already seen on another tile walk to
    /// the new one.
    /// </summary>
    public void ShowOthers(IEnumerable<VedarudoLeaderboardEntry> players)
    {
        tileOfPlayer = players.Where(player => !player.me).ToDictionary(player => player.ID, TileOf);
        foreach (string id in tokens.Keys.Except(tileOfPlayer.Keys).ToArray())
            if (tokens.Remove(id, out var token)) board.RemoveToken(token);
        foreach (var player in players.Where(player => !player.me && !tokens.ContainsKey(player.ID)))
        {
            var token = new DiceToken(player.avatar, isMe: false);
            tokens[player.ID] = token;
            board.AddToken(token, tileOfPlayer[player.ID]);
        }
        if (!othersWalk.IsRunning) othersWalk = Start(WalkOthers());

        static int TileOf(VedarudoLeaderboardEntry player) =>
            player.boardPosition is >= 0 and < DiceBoard.TileCount ? player.boardPosition : 0;
    }

    private Steps WalkOthers()
    {
        while (tokens.Keys.FirstOrDefault(id => StepsLeft(id) > 0) is { } next)
            yield return board.Start(board.Move(tokens[next], StepsLeft(next)));

        int StepsLeft(string id) =>
            (tileOfPlayer[id] - board.TileOf(tokens[id]) + DiceBoard.TileCount) % DiceBoard.TileCount;
    }

    /// <summary>Shows a throw: the die, the hops, and the points of the last tile.</summary>
    public Steps MovePlayerStepByStep(DiceMove move, Vector2 from, Vector2 speed)
    {
        yield return board.Start(board.Die.Throw(move.roll, from, speed, DiceBoard.DieRestPoint));
        takenTile?.IsTaken = false;
        int firstHops = Math.Min(move.roll, move.toStart);
        yield return board.Start(board.Move(myToken, firstHops, Count));
        if (move.toStart <= move.roll)
        {
            yield return Start(FlipTiles());
            if (firstHops < move.roll)
                yield return board.Start(board.Move(myToken, move.roll - firstHops, i => Count(firstHops + i)));
        }
        int tile = board.TileOf(myToken);
        takenTile = VedarudoTileManager.KindOf(tile) == DiceTileKind.Plain ? board.Tiles[tile] : null;
        takenTile?.IsTaken = true;
        yield return Start(SpamDiamonds(move.points));

        // Lets the player hear the count: each hop has a sound of its own.
        static void Count(int hop) => Audio.PlaySoundWithIndex(AudioType.Dice_Hop, hop - 1);
    }

    private Steps FlipTiles()
    {
        Audio.PlaySound(AudioType.Dice_Flip);
        board.Flip([.. Tiles.Tiles.Select(tile => tile.BaseScore)]);
        yield return Wait.Seconds(1.6f);
    }

    /// <summary>
    /// Lets gems fly from the tile into the pouch. For a large amount each gem counts for several points.
    /// </summary>
    private Steps SpamDiamonds(int amount)
    {
        if (amount == 0) yield break;
        int scoreBefore = shownScore, landed = 0, flying = Math.Min(amount, MaxFlyingGems);
        new IconFlyAnimation(board.Pouch, VedarudoController.PointsIcon, 70)
        {
            maxFlyers = MaxFlyingGems, stagger = MathF.Min(.08f, .9f / flying), landPunch = .08f,
        }.Fly(board.Tiles[board.TileOf(myToken)], amount, (count, total) =>
        {
            landed = count;
            Audio.PlaySoundWithIndex(AudioType.Dice_Gem, count % 5);
            UpdateScoreText(scoreBefore + amount * count / total);
        });
        yield return Wait.Until(() => landed == flying);
    }

    /// <summary>
    /// Shows the end of a run, banked or lost: the token leaps to the start. If it stands there already, the tiles keep
    /// their numbers.
    /// </summary>
    public Steps MovePlayerToStart()
    {
        int scoreBefore = shownScore;
        Tween(.6f, t => UpdateScoreText((int)MathF.Round(scoreBefore * (1 - t))));
        if (board.TileOf(myToken) == 0) yield break;
        Tiles.UpdateTilesForNewLap(1);
        Audio.PlaySound(AudioType.Dice_Home);
        yield return board.Start(board.Leap(myToken, 0));
        yield return Start(FlipTiles());
    }

    /// <summary>Hides the die, because the prize opens at its place.</summary>
    public void PutDieAway() => board.Die.FadeOut(.2f);

    private sealed class DieArrow : Icon
    {
        private readonly Func<bool> isShown;

        public DieArrow(Func<bool> isShown) : base("right-arrow", 104)
        {
            this.isShown = isShown;
            Anchor = Place.TopLeft;
            Pivot = Place.Center;
            Touchable = false;
            Opacity = 0;
            Offset = DiceBoard.DieRestPoint - V(206, 0);
            Order = 100;
        }

        protected override bool IsAmbient => true;
        protected override void Update(float delta)
        {
            Opacity = isShown() ? 1 : 0;
            if (Opacity > 0) Translation = V(16 * (float)Math.Sin(App.Current.Time * 5), 0);
        }
    }
}
