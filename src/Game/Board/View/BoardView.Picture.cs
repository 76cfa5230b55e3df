namespace Zimoweave;

/// <summary>Shows the picture when the level is won.</summary>
public sealed partial class BoardView
{
    /// <summary>The number of notes that sound while the picture unfolds.</summary>
    private const int NoteCount = 8;
    private const float RevealTime = .85f;

    /// <summary>
    /// Gives the cells the colours of the picture, from the last one played outward, and closes the gaps between them.
    /// </summary>
    private Steps RevealPicture(Vector2Int startCell)
    {
        if (PictureColourAt(default) == null) yield break;
        foreach (var clue in clues) clue.HideForPicture();
        yield return Wait.Seconds(.15f);
        if (Parent is Camera camera) ZoomTo(camera, GridArea);
        Routine? detailedPicture = null;
        if (board.StockPicture is { } icon) detailedPicture = Start(ShowDetailedPicture(icon, delay: .5f));
        else if (!Game.IsTutorial)
            detailedPicture = Start(ShowDetailedPicture(LevelIcons.Of(board.LoadedLevel.levelName), delay: RevealTime));
        float maxDistance = cells.Max(cell => cell.DistanceTo(startCell));
        int playedNotes = Game.IsTutorial ? NoteCount : 0;  // a tutorial has its own music for this
        yield return Tween(RevealTime, t =>
        {
            if (playedNotes < t * NoteCount)
            {
                AudioManager.Instance.PlaySoundWithIndex(AudioType.GAMEPLAY_TileFilledCorrect, playedNotes);
                playedNotes++;
            }
            foreach (var cell in cells)
                cell.PictureProgress = Math.Clamp(t * 2.2f - cell.DistanceTo(startCell) / maxDistance * 1.2f, 0, 1);
        }, Ease.Linear);
        yield return detailedPicture;
    }

    /// <summary>
    /// Returns the colour of a cell in the picture, by its row and column in the level file. With a stock picture the
    /// cells turn into a clear sky.
    /// </summary>
    internal Color? PictureColourAt(Vector2Int position)
    {
        if (board.StockPicture != null)
            return Palette.PaleBlue.Mix(Palette.Mist, (position.x + 1f) / board.GridSize.x);
        return board.LoadedLevel.levelImage?[position.x, position.y].WithAlpha(255);
    }

    /// <summary>Replaces the coloured cells with a detailed picture of the same thing, on a clear sky.</summary>
    private Steps ShowDetailedPicture(string iconName, float delay)
    {
        var area = GridArea;
        yield return Wait.Seconds(delay);
        var icon = new Icon(iconName, area.Width * .8f) { Scale = 0 };
        var detailedPicture = AddForLevel(new Box
        {
            Anchor = Place.TopLeft, Offset = new(area.Left, area.Top), Width = area.Width, Height = area.Height,
            Fill = new(new(0xFFBFE7FF), new(0xFFE9F7FF)), Radius = 40, Order = 2, Touchable = false,
            Children = [icon], AppearsWhenPainted = true, Opacity = 0,
        });
        do
        {
            yield return null;
        }
        while (detailedPicture is { IsPreparing: true, IsInTree: true });
        detailedPicture.FadeIn(.35f);
        yield return icon.GrowIn(.45f, overshoot: 1.8f);
    }

    private static void ZoomTo(Camera camera, Rect target)
    {
        var start = camera.FitArea;
        camera.GridSpacing = 0;  // during the animation, cells needn't be a whole number of pixels wide
        camera.Tween(.8f, t => camera.FitArea = new Rect(
            start.Left + (target.Left - start.Left) * t,
            start.Top + (target.Top - start.Top) * t,
            start.Right + (target.Right - start.Right) * t,
            start.Bottom + (target.Bottom - start.Bottom) * t), Ease.InOut);
    }
}
