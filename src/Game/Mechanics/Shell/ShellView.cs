namespace Zimoweave;

/// <summary>Shows the shell on its block, and the water round it.</summary>
public sealed class ShellView : Node
{
    private const float SecondsPerCell = .04f, GleamTime = .5f;
    private static readonly Color water = new(0x5A45C3F0), awake = new(0xA02FB1EC), foam = new(0xB0FFFFFF),
        sand = new(0xFFFFE7BC);

    private readonly BoardView view;
    private readonly ShellBoardObject shell;
    private readonly Rect block;
    private readonly Clam clam;
    /// <summary>How many water cells have woken up, and how many have run dry.</summary>
    private int wokenCells, dryCells;
    private float alarmStrength;
    /// <summary>Seconds since a gleam began to run through the water; below 0 if there is none.</summary>
    private float gleamSeconds = -1;

    public ShellView(BoardView view, ShellBoardObject shell)
    {
        this.view = view;
        this.shell = shell;
        Anchor = Place.TopLeft;
        Touchable = false;
        var corners = shell.BlockCells.Select(view.TopLeftOf).ToArray();
        float left = corners.Min(corner => corner.X), top = corners.Min(corner => corner.Y);
        float right = corners.Max(corner => corner.X), bottom = corners.Max(corner => corner.Y);
        block = new Rect(left, top, right + BoardView.CellSize, bottom + BoardView.CellSize);
        Children =
        [
            clam = new Clam
            {
                Width = block.Width * .9f, Height = block.Height * .9f,
                Anchor = Place.TopLeft, Pivot = Place.Center, Offset = new(block.MidX, block.MidY),
            },
        ];
    }

    protected override void OnEnter()
    {
        Listen(shell.Triggered, () =>
        {
            clam.IsAwake = true;
            clam.HoldsHeart = shell.RewardIsLife;
            OpenTo(SolvedOpening);
            Start(WakeWater());
        });
        Listen(shell.WaterSolved, cell =>
        {
            Splash(cell);
            clam.Shake(.35f, angle: .14f, swings: 3);
            OpenTo(SolvedOpening);
            Redraw();
        });
        Listen(shell.Warned, () => Tween(1.2f, Warn, Ease.Linear));
        Listen(shell.Freed, Remove);
        Listen(shell.Finished, isOpened => Start(isOpened ? GiveReward() : ShowBreaking()));
        bool isResumed = SaveSystem.GetData<SnapshotSave>().RegularSnapshot is { snapshotUsed: true };
        if (!isResumed)
        {
            clam.Scale = 0;
            Listen(GameManager.OnEnterLevelAnimationFinished, PlayEntrance);
        }
        Start(LoopTiles());
    }

    protected override bool HasAmbientAnimation => gleamSeconds >= 0;

    /// <summary>
    /// Lets a gleam run through the water now and then, as a reminder. It is red if the next move without a water cell
    /// breaks the shell.
    /// </summary>
    private Steps LoopTiles()
    {
        float seconds = SecondsPerCell * shell.nearTiles.Count + GleamTime;
        while (true)
        {
            yield return Wait.LoopPause(7);
            if (!shell.shellTriggered || shell.shellFinished) continue;
            yield return Tween(seconds, t => { gleamSeconds = t < 1 ? t * seconds : -1; Redraw(); }, Ease.Linear);
        }
    }

    /// <summary>
    /// How far the shell is open: a little further with each solved water cell. It opens wide only at the end.
    /// </summary>
    private float SolvedOpening => .15f + .5f * shell.nearTiles.Count(view.IsSolved) / shell.nearTiles.Count;

    private void OpenTo(float opening)
    {
        float from = clam.Opening;
        clam.Tween(.35f, t => clam.Opening = from + (opening - from) * t, Ease.OutBack);
    }

    protected override void Update(float delta) => clam.Opacity = view.OpacityOf(shell.BlockCells);

    private void PlayEntrance()
    {
        AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_ShellAppear);
        clam.GrowIn(.5f);
    }

    private void Splash(Vector2Int cell) => view.Burst(cell, 8, SKColors.White, new(0xFF8FDCF8), new(0xFF45C3F0));

    /// <summary>Lets sand fly up where the shell disappears.</summary>
    private void RaiseSand()
    {
        foreach (var cell in shell.BlockCells) view.Burst(cell, 6, sand, Palette.Cream, Palette.Paper);
    }

    private Steps WakeWater()
    {
        foreach (var cell in shell.nearTiles)
        {
            wokenCells++;
            Redraw();
            if (view.IsSolved(cell)) continue;
            Splash(cell);
            yield return Wait.Seconds(.03f);
        }
    }

    /// <summary>Warns the player: the shell looks about, and its water flashes, less and less.</summary>
    private void Warn(float t)
    {
        clam.Gaze = new(MathF.Sin(t * 14) * (1 - t), 0);
        alarmStrength = MathF.Abs(MathF.Sin(t * MathF.PI * 3)) * (1 - t);
        Redraw();
    }

    private Steps GiveReward()
    {
        clam.IsEmpty = true;
        OpenTo(1);
        foreach (var cell in shell.BlockCells) view.Burst(cell, 8, Palette.Confetti);
        var pearl = Add(new Icon(shell.RewardIsLife ? "red-heart" : "coin", 90)
        {
            Anchor = Place.TopLeft, Pivot = Place.Center, Offset = clam.Offset,
        });
        yield return Tween(.55f, t =>
        {
            pearl.Translation = new Vector2(0, -70 * t);
            pearl.Scale = .4f + .8f * t;
            clam.Scale = 1 + .15f * t;
        }, Ease.OutBack);
        if (shell.RewardIsLife)
        {
            App.Current.Root.Find<LivesUiIndicator>()?.PlayLifeStrike(pearl);
            pearl.Opacity = 0;  // the heart has left the shell
        }
        else BonusElementUi.BonusElementEvent.Raise(pearl, null, LevelFeatures.Shell);
        RaiseSand();
        yield return Tween(.5f, t => Opacity = 1 - t, Ease.In);
    }

    /// <summary>Shows how the shell breaks: first the water runs dry, then the shell closes for good.</summary>
    private Steps ShowBreaking()
    {
        foreach (var cell in shell.nearTiles)
        {
            dryCells++;
            if (view.IsSolved(cell)) continue;
            Splash(cell);
            Redraw();
            yield return Wait.Seconds(SecondsPerCell);
        }
        AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_ShellFail);
        OpenTo(0);
        clam.IsAwake = false;
        yield return clam.Shake(.2f, angle: .2f, swings: 3);
        RaiseSand();
        yield return Tween(.25f, t =>
        {
            clam.Scale = 1 - .5f * t;
            Opacity = 1 - t * t;
        }, Ease.In);
    }

    protected override void Draw(Pen pen)
    {
        foreach (var (i, cell) in shell.nearTiles.Index())
            if (i >= dryCells && !view.IsSolved(cell)) DrawWater(pen, cell, i);
        pen.Box(block, 26, sand);
    }

    /// <summary>Draws a water cell with a wave, and the light that warns or reminds the player.</summary>
    /// <param name="index">The place of the cell in the ring round the shell.</param>
    private void DrawWater(Pen pen, Vector2Int cell, int index)
    {
        var corner = view.TopLeftOf(cell);
        var area = Rect.Create(corner.X + 2, corner.Y + 2, BoardView.CellSize - 4, BoardView.CellSize - 4);
        bool isAwake = index < wokenCells;
        var wave = isAwake ? foam : awake.WithAlpha(255);  // white could hardly be seen on the pale water
        pen.Box(area, 14, isAwake ? awake : water);
        Vector2 left = new(area.Left + 14, area.MidY + 6), right = new(area.Right - 14, area.MidY + 6);
        Vector2 middle = new(area.MidX, area.MidY - 4);
        pen.Line(left, middle, 5, wave);
        pen.Line(middle, right, 5, wave);
        if (alarmStrength > 0) pen.Box(area, 14, Palette.Coral.WithAlpha((byte)(alarmStrength * 150)));
        if (gleamSeconds < 0) return;
        float shine = 1 - MathF.Abs(2 * (gleamSeconds - index * SecondsPerCell) / GleamTime - 1);
        var gleam = shell.shellWarning ? Palette.Coral : Palette.Paper;
        if (shine > 0) pen.Box(area, 14, gleam.Fade(.55f * shine));
    }
}
