namespace Zimoweave;

/// <summary>The shell on its block, and the water round it.</summary>
public sealed class ShellView : Node
{
    private static readonly Color water = new(0x5A45C3F0), awake = new(0xA02FB1EC), foam = new(0xB0FFFFFF),
        sand = new(0xFFFFE7BC);

    private const float FromCellToCell = .04f, GleamTime = .5f;
    private readonly BoardView view;
    private readonly ShellBoardObject shell;
    private readonly Rect block;
    private readonly Clam picture;
    private float wake, alarm;
    /// <summary>Seconds since a gleam began to run through the water; below 0 there is none.</summary>
    private float gleam = -1;

    public ShellView(BoardView view, ShellBoardObject shell)
    {
        (this.view, this.shell, Anchor, Touchable) = (view, shell, Place.TopLeft, false);
        var corners = shell.Block.Select(view.PlaceOf).ToArray();
        block = new Rect(corners.Min(c => c.X), corners.Min(c => c.Y),
            corners.Max(c => c.X) + BoardView.Cell, corners.Max(c => c.Y) + BoardView.Cell);
        Children =
        [
            picture = new Clam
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
            picture.IsAwake = true;
            OpenTo(Solved);
            Tween(.5f, t => { wake = t; Redraw(); });
        });
        Listen(shell.WaterSolved, cell =>
        {
            view.Burst(cell, 8, SKColors.White, new(0xFF8FDCF8), new(0xFF45C3F0));
            picture.Tween(.35f, t => picture.Turn = .14f * t, Ease.Punch(3));
            OpenTo(Solved);
            Redraw();
        });
        Listen(shell.Warned, () => Tween(1.2f, Warn, Ease.Linear));
        Listen(shell.Freed, Remove);
        Listen(shell.Finished, isOpened => Start(isOpened ? GiveReward() : Shut()));
        picture.Tween(.5f, t => picture.Scale = t, Ease.Settle);
        bool isResumed = SaveSystem.GetData<SnapshotSave>().RegularSnapshot is { snapshotUsed: true };
        if (!isResumed) Listen(GameManager.OnEnterLevelAnimationFinished, ComeUp);
        Start(LoopTiles());
    }

    protected override bool PlaysByItself => gleam >= 0;

    /// <summary>Awake, the water reminds of itself; red, if the next move beside it breaks the shell.</summary>
    private Steps LoopTiles()
    {
        float seconds = FromCellToCell * shell.nearTiles.Count + GleamTime;
        while (true)
        {
            yield return Wait.Idle(7);
            if (!shell.shellTriggered || shell.shellFinished) continue;
            yield return Tween(seconds, t => { gleam = t < 1 ? t * seconds : -1; Redraw(); }, Ease.Linear);
        }
    }

    /// <summary>It opens with the water, and wide only at the end.</summary>
    private float Solved => .15f + .5f * shell.nearTiles.Count(view.IsSolved) / shell.nearTiles.Count;

    private void OpenTo(float width)
    {
        float from = picture.Open;
        picture.Tween(.35f, t => picture.Open = from + (width - from) * t, Ease.Settle);
    }

    protected override void Update(float delta) => picture.Opacity = view.ClarityOf(shell.Block);

    private void ComeUp()
    {
        AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_ShellAppear);
        picture.Tween(.5f, t => picture.Scale = 1 + .2f * t, Ease.Punch(1));
    }

    /// <summary>It looks about, and its water flashes, less and less.</summary>
    private void Warn(float t)
    {
        picture.Gaze = new(MathF.Sin(t * 14) * (1 - t), 0);
        alarm = MathF.Abs(MathF.Sin(t * MathF.PI * 3)) * (1 - t);
        Redraw();
    }

    private Steps GiveReward()
    {
        OpenTo(1);
        var pearl = Add(new Icon(shell.RewardIsLife ? "red-heart" : "coin", 90)
        {
            Anchor = Place.TopLeft, Pivot = Place.Center, Offset = picture.Offset,
        });
        yield return Tween(.55f, t =>
        {
            (pearl.Shift, pearl.Scale) = (new Vector2(0, -70 * t), .4f + .8f * t);
            picture.Scale = 1 + .15f * t;
        }, Ease.Settle);
        if (shell.RewardIsLife) App.Current.Root.Find<LivesUiIndicator>()?.PlayLifeStrike(pearl);
        else BonusElementUi.BonusElementEvent.Raise(pearl, null, LevelFeatures.Shell);
        yield return Tween(.5f, t => Opacity = 1 - t, Ease.In);
    }

    private Steps Shut()
    {
        OpenTo(0);
        yield return Tween(.3f, t => picture.Turn = .2f * t, Ease.Punch(4));
        picture.IsAwake = false;
        yield return Tween(.7f, t => (picture.Scale, wake, Opacity) = (1 - .5f * t, 1 - t, 1 - t * t), Ease.In);
    }

    protected override void Draw(Pen pen)
    {
        foreach (var (i, cell) in shell.nearTiles.Index())
        {
            if (view.IsSolved(cell)) continue;
            var place = view.PlaceOf(cell);
            var all = Rect.Create(place.X + 2, place.Y + 2, BoardView.Cell - 4, BoardView.Cell - 4);
            byte depth = (byte)(water.Alpha + (awake.Alpha - water.Alpha) * wake);
            pen.Box(all, 14, wake > 0 ? awake.WithAlpha(depth) : water);
            Vector2 left = new(all.Left + 14, all.MidY + 6), right = new(all.Right - 14, all.MidY + 6);
            Vector2 middle = new(all.MidX, all.MidY - 4);
            pen.Line(left, middle, 5, foam);
            pen.Line(middle, right, 5, foam);
            if (alarm > 0) pen.Box(all, 14, Palette.Coral.WithAlpha((byte)(alarm * 150)));
            float shine = gleam < 0 ? 0 : 1 - MathF.Abs(2 * (gleam - i * FromCellToCell) / GleamTime - 1);
            if (shine > 0) pen.Box(all, 14, (shell.shellWarning ? Palette.Coral : Palette.Paper).Fade(.55f * shine));
        }
        pen.Box(block, 26, sand);
    }
}
