namespace Zimoweave;

/// <summary>
/// Shows the lives of the running level as hearts. When the last heart is lost, opens the popup that offers to
/// continue.
/// </summary>
public sealed class LivesUiIndicator : Box
{
    private const string FullHeart = "red-heart", EmptyHeart = "grey-heart";

    public IReadOnlyList<Icon> livesImages { get; private set; } = [];
    public UiPopupInteraction PopupInteraction { get; private set; } = null!;

    public LivesUiIndicator()
    {
        this.MakePill(96);
        Padding = (24, 0);
        Layout = Layout.Row(8);
    }

    protected override void OnEnter()
    {
        PopupInteraction = new UiPopupInteraction(this, exeptions:
            [PopupType.PlayNextLevel, PopupType.LevelFailed, PopupType.LevelFailedNew, PopupType.LevelFailedConfirm]);
        int lives = Math.Max(0, Game.livesCount);
        livesImages = [.. Enumerable.Range(0, lives).Select(_ => Add(new Icon(FullHeart, 70)))];
        Add(new TutorialObject(TutorialSceneObjectId.Life));
        Add(new TutorialObjectIdentifier(UiType.Lives));
        Listen(GameManager.OnLifeLost, (livesLeft, errorTile) => Start(OnLifeLost(livesLeft, errorTile)));
        Listen(GameManager.OnLifeLostWithoutAnimation, OnLifeLostWithoutAnimation);
    }

    private Icon? HeartAt(int index) => livesImages.ElementAtOrDefault(Math.Max(index, 0));

    /// <summary>
    /// Lets a broken heart fly from the mistake to the heart that is lost. The board takes no input meanwhile; after
    /// the last heart, the whole screen takes none.
    /// </summary>
    private Steps OnLifeLost(int livesLeft, Vector2Int errorTile)
    {
        if (HeartAt(livesLeft) is not { } heart) yield break;
        var board = App.Current.Root.Find<BoardView>();
        using var block = BlockInput("lifeBullet" + livesLeft, livesLeft > 0 ? board : null);
        yield return WalletFlights.Instance.Fly("broken-heart", board?.CellToScreen(errorTile) ?? Center, heart);
        heart.IconName = EmptyHeart;
        heart.Pulse(.5f, growth: .35f, swings: 3);
        if (livesLeft <= 0) OpenFailPopup(Game.GetPopupSpecInfo());
    }

    private void OnLifeLostWithoutAnimation(int livesLeft)
    {
        HeartAt(livesLeft)?.IconName = EmptyHeart;
        if (livesLeft <= 0) OpenFailPopup("");
    }

    /// <param name="spec">Describes the popup's offer in analytics.</param>
    private void OpenFailPopup(string spec)
    {
        var popup = Game.IsTimedMode || !ConfigVariables.ShowNewLevelFailed
            ? PopupType.LevelFailed : PopupType.LevelFailedNew;
        PopupManager.Instance.ShowPopupNow(popup, new LevelFailedParam(HeartAt(0), OnGameRewind, Game.IsTimedMode),
            popupInfo: new(PopupGroup.Basic, PopupPlacement.Level, PopupPlacementType.Info, popup.ToString()),
            popup_spec: spec);
    }

    private void FillHeart(int index)
    {
        if (HeartAt(index) is not { } heart) return;
        heart.IconName = FullHeart;
        heart.Pulse(.5f, growth: .4f);
    }

    /// <summary>
    /// Lets a life that the player has just got back fly from a node to its heart, and fills that heart.
    /// </summary>
    public void PlayLifeStrike(Node from)
    {
        int index = Game.livesCount - 1;
        var block = BlockInput("life comes back");
        WalletFlights.Instance.Send(Consumable.Life, from, HeartAt(index), () =>
        {
            block.End();
            FillHeart(index);
        });
    }

    /// <summary>Fills the first heart again when the player continues a level that was lost.</summary>
    public void OnGameRewind()
    {
        FillHeart(0);
        GameManager.OnLifeGained.Raise();
        // The board may be complete already, but without lives that didn't count as a win.
        Game.CheckForEndgame();
        if (Game.IsTimedMode) GameManager.OnTimedLevelLifeRewind.Raise();
    }

    /// <summary>Hides the empty hearts after a win, so that only the remaining lives are seen.</summary>
    public void CleanEmptyHearts()
    {
        if (livesImages.Any(heart => heart.IconName != FullHeart)) Start(HideEmptyHearts());
    }

    private Steps HideEmptyHearts()
    {
        yield return FadeOut(.2f);
        foreach (var heart in livesImages) heart.Active = heart.IconName == FullHeart;
        yield return FadeIn(.2f);
    }

    /// <summary>
    /// Shrinks a heart that is paid out in coins after a win. With the last full heart the whole indicator fades out.
    /// </summary>
    public void PopFX(int index)
    {
        if (HeartAt(index) is not { } heart) return;
        heart.Tween(.2f, t => heart.Scale = 1 - t, Ease.In);
        if (index == livesImages.Count(h => h.IconName == FullHeart) - 1) FadeOut(.2f);
    }
}
