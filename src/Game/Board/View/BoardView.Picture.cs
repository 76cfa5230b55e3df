namespace Zimoweave;

/// <summary>The picture that appears when the level is won.</summary>
public sealed partial class BoardView
{
    /// <summary>The notes that rise while the picture unfolds.</summary>
    private const int Notes = 8;
    private const float BloomSeconds = .85f;

    /// <summary>
    /// The cells take their colours, from the last one played outward, and close up into one picture.
    /// </summary>
    private Steps Bloom(Vector2Int from)
    {
        if (PictureAt(default) == null) yield break;
        foreach (var clue in clues) clue.GiveWay();
        yield return Wait.Seconds(.15f);
        if (Parent is Camera camera) ComeCloser(camera, GridArea);
        Routine? real = null;
        if (board.StockPicture is { } stock) real = Start(TurnReal(stock, after: .5f));
        else if (!Game.IsTutorial)
            real = Start(TurnReal(LevelIcons.Of(board.LoadedLevel.levelName), after: BloomSeconds));
        float far = cells.Max(cell => cell.DistanceTo(from));
        int played = Game.IsTutorial ? Notes : 0;        // a lesson has its own music for this
        yield return Tween(BloomSeconds, t =>
        {
            if (played < t * Notes)
                AudioManager.Instance.PlaySoundWithIndex(AudioType.GAMEPLAY_TileFilledCorrect, played++);
            foreach (var cell in cells) cell.Bloom = Math.Clamp(t * 2.2f - cell.DistanceTo(from) / far * 1.2f, 0, 1);
        }, Ease.Linear);
        yield return real;
    }

    /// <summary>
    /// What a cell becomes, by its place in the level file. A stock picture stands before a clear sky.
    /// </summary>
    internal Color? PictureAt(Vector2Int place) => board.StockPicture != null
        ? Palette.SkyBit.Mix(Palette.Mist, (place.x + 1f) / board.GridSize.x)
        : board.LoadedLevel.levelImage?[place.x, place.y].WithAlpha(255);

    /// <summary>The cells become the thing itself.</summary>
    private Steps TurnReal(string picture, float after)
    {
        var area = GridArea;
        yield return Wait.Seconds(after);
        var icon = new Icon(picture, area.Width * .8f) { Scale = 0 };
        var thing = Add(new RealThing
        {
            Anchor = Place.TopLeft, Offset = new(area.Left, area.Top), Width = area.Width, Height = area.Height,
            Fill = new(new(0xFFBFE7FF), new(0xFFE9F7FF)), Radius = 40, Order = 2, Touchable = false,
            Children = [icon], ComesWhole = true, Opacity = 0,
        });
        do yield return null;
        while (thing is { IsComing: true, InTree: true });
        thing.FadeIn(.35f);
        yield return icon.Tween(.45f, t => icon.Scale = t, Ease.Back(1.8f));
    }

    /// <summary>What the cells have shown, before a clear sky. The next board of the level takes its place.</summary>
    private sealed class RealThing : Box;

    private static void ComeCloser(Camera camera, Rect to)
    {
        var from = camera.Fit;
        camera.Step = 0;                // while it moves, cells may be any number of pixels wide
        camera.Tween(.8f, t => camera.Fit = new Rect(
            from.Left + (to.Left - from.Left) * t, from.Top + (to.Top - from.Top) * t,
            from.Right + (to.Right - from.Right) * t, from.Bottom + (to.Bottom - from.Bottom) * t), Ease.InOut);
    }
}
