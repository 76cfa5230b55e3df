/*
 * Keeps a row of heart icons whose picture, full or empty, shows which lives are lost. OnEnter
 * creates the row from the current number of lives; after that, the events for a lost life empty
 * the heart at the index of the lives left. At zero the fail popup opens, and it receives
 * OnGameRewind as the callback that fills the first heart again.
 */
namespace Zimoweave;

/// <summary>The hearts of the running level. When the last one goes, it asks whether the player wants to go on.</summary>
public sealed class LivesUiIndicator : Box
{
    private const string Full = "red-heart", Empty = "grey-heart";

    public IReadOnlyList<Icon> livesImages { get; private set; } = [];
    public UiPopupInteraction PopupInteraction { get; private set; } = null!;

    public LivesUiIndicator() =>
        (Height, Radius, Fill, Shadow, Padding, Layout) = (96, 48, Palette.Glass, 16, (24, 0), Layout.Row(8));

    protected override void OnEnter()
    {
        PopupInteraction = new UiPopupInteraction(this, exeptions:
            [PopupType.PlayNextLevel, PopupType.LevelFailed, PopupType.LevelFailedNew, PopupType.LevelFailedConfirm]);
        // Enumerable.Range throws on a negative count, hence the lower limit of 0.
        livesImages = [.. Enumerable.Range(0, Math.Max(0, GameManager.Instance.livesCount)).Select(_ => Add(new Icon(Full, 70)))];
        Listen(GameManager.OnLifeLost, (left, _) => OnLifeLost(left));
        Listen(GameManager.OnLifeLostWithoutAnimation, left => { Lose(left); if (left <= 0) OpenFailPopup(); });
    }

    /// <summary>
    /// An index below 0 means the first heart, and one past the end gives null, so callers must
    /// expect null.
    /// </summary>
    private Icon? Heart(int index) => livesImages.ElementAtOrDefault(Math.Max(index, 0));

    private void OnLifeLost(int left)
    {
        Lose(left);
        if (Heart(left) is { } heart) heart.Tween(.5f, t => heart.Scale = 1 + .35f * t, Ease.Punch(3));
        if (left <= 0) Start(Fail());
    }

    /// <summary>
    /// With three hearts and 2 lives left, index 2 is the third heart, so the row empties from its
    /// end.
    /// </summary>
    private void Lose(int left) => Heart(left)?.Picture = Empty;

    private Steps Fail()
    {
        // The block is held until these steps end, so it covers the wait and the opening of the
        // popup.
        using var quiet = BlockInput("all_lives_lost_animation");
        yield return Wait.Seconds(.7f);
        OpenFailPopup();
    }

    private void OpenFailPopup()
    {
        var game = GameManager.Instance;
        // A timed level gets LevelFailed even if the new popup is switched on.
        var popup = game.IsTimedMode || !ConfigVariables.ShowNewLevelFailed ? PopupType.LevelFailed : PopupType.LevelFailedNew;
        PopupManager.Instance.ShowPopupNow(popup, new LevelFailedParam(Heart(0), OnGameRewind, game.IsTimedMode),
            popupInfo: new(PopupGroup.Basic, PopupPlacement.Level, PopupPlacementType.Info, popup.ToString()));
    }

    /// <summary>The first heart comes back: the level goes on.</summary>
    public void OnGameRewind()
    {
        if (Heart(0) is { } heart)
        {
            heart.Picture = Full;
            heart.Tween(.5f, t => heart.Scale = 1 + .4f * t, Ease.Punch(1));
        }
        GameManager.OnLifeGained.Raise();
        GameManager.Instance.CheckForEndgame();
    }

    /// <summary>A heart turns into coins.</summary>
    public void PopFX(int index)
    {
        if (Heart(index) is { } heart) heart.Tween(.2f, t => heart.Scale = 1 - t, Ease.In);
    }

    /// <summary>Only the hearts that were saved stay.</summary>
    public void CleanEmptyHearts()
    {
        // Hidden hearts stay in the list, so the indexes of the others don't shift.
        foreach (var heart in livesImages) if (heart.Picture == Empty) heart.Active = false;
    }
}
