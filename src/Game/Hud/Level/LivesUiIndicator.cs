namespace Zimoweave;

/// <summary>
/// The hearts of the running level. When the last one goes, it asks whether the player wants to go on.
/// </summary>
public sealed class LivesUiIndicator : Box
{
    private const string Full = "red-heart", Empty = "grey-heart";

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
        livesImages = [.. Enumerable.Range(0, lives).Select(_ => Add(new Icon(Full, 70)))];
        Add(new TutorialObject(TutorialSceneObjectId.Life));
        Add(new TutorialObjectIdentifier(UiType.Lives));
        Listen(GameManager.OnLifeLost, (left, errorTile) => Start(OnLifeLost(left, errorTile)));
        Listen(GameManager.OnLifeLostWithoutAnimation, OnLifeLostWithoutAnimation);
    }

    private Icon? Heart(int index) => livesImages.ElementAtOrDefault(Math.Max(index, 0));

    /// <summary>
    /// The mistake flies to its heart. Nothing is played meanwhile, and after the last one nothing at all.
    /// </summary>
    private Steps OnLifeLost(int left, Vector2Int errorTile)
    {
        if (Heart(left) is not { } heart) yield break;
        var board = App.Current.Root.Find<BoardView>();
        using var block = BlockInput("lifeBullet" + left, left > 0 ? board : null);
        yield return Flights.Instance.Fly("broken-heart", board?.OnScreen(errorTile) ?? Center, heart);
        heart.Picture = Empty;
        heart.Tween(.5f, t => heart.Scale = 1 + .35f * t, Ease.Punch(3));
        if (left <= 0) OpenFailPopup(Game.GetPopupSpecInfo());
    }

    private void OnLifeLostWithoutAnimation(int left)
    {
        Heart(left)?.Picture = Empty;
        if (left <= 0) OpenFailPopup("");
    }

    /// <param name="spec">What analytics hears of the offer in it.</param>
    private void OpenFailPopup(string spec)
    {
        var popup = Game.IsTimedMode || !ConfigVariables.ShowNewLevelFailed
            ? PopupType.LevelFailed : PopupType.LevelFailedNew;
        PopupManager.Instance.ShowPopupNow(popup, new LevelFailedParam(Heart(0), OnGameRewind, Game.IsTimedMode),
            popupInfo: new(PopupGroup.Basic, PopupPlacement.Level, PopupPlacementType.Info, popup.ToString()),
            popup_spec: spec);
    }

    private void Revive(int index)
    {
        if (Heart(index) is not { } heart) return;
        heart.Picture = Full;
        heart.Tween(.5f, t => heart.Scale = 1 + .4f * t, Ease.Punch(1));
    }

    /// <summary>The life that was just given back flies to its place.</summary>
    public void PlayLifeStrike(Node from)
    {
        int index = Game.livesCount - 1;
        var block = BlockInput("life comes back");
        Flights.Instance.Send(Consumable.Life, from, Heart(index), () =>
        {
            block.End();
            Revive(index);
        });
    }

    /// <summary>The first heart comes back: the level goes on.</summary>
    public void OnGameRewind()
    {
        Revive(0);
        GameManager.OnLifeGained.Raise();
        Game.CheckForEndgame();
        if (Game.IsTimedMode) GameManager.OnTimedLevelLifeRewind.Raise();
    }

    /// <summary>After a win only those that are left stay.</summary>
    public void CleanEmptyHearts()
    {
        if (livesImages.Any(heart => heart.Picture != Full)) Start(Clean());
    }

    private Steps Clean()
    {
        yield return this.FadeOut(.2f);
        foreach (var heart in livesImages) heart.Active = heart.Picture == Full;
        yield return this.FadeIn(.2f);
    }

    /// <summary>A heart turns into coins.</summary>
    public void PopFX(int index)
    {
        if (Heart(index) is not { } heart) return;
        heart.Tween(.2f, t => heart.Scale = 1 - t, Ease.In);
        if (index == livesImages.Count(h => h.Picture == Full) - 1) this.FadeOut(.2f);
    }
}
