namespace Zimoweave;

/// <summary>Taking a booster in the hand, and putting it down.</summary>
public sealed partial class TileManager
{
    public static readonly Consumable[] Boosters =
        [Consumable.BoosterShovel, Consumable.BoosterRocket, Consumable.BoosterPaint];

    /// <summary>
    /// Takes a booster in the hand; None, or any of them while one is held, puts it down.
    /// A player who has none left is offered a pack. In a lesson it stays in the hand, or nothing would lead on.
    /// </summary>
    public void ActivateBooster(Consumable booster)
    {
        if (booster != Consumable.None && InputBlockerController.IsInputBlocked(BlockerType.Board)) return;
        if (Game.IsTutorial && booster != Consumable.None && Game.boosterActive != Consumable.None) return;
        if (Game.boosterActive != Consumable.None) Hold(Consumable.None);
        else if (booster == Consumable.None) return;
        else
        {
            if (!Game.Mode.RefillsBoard) boosterClicked.Raise();
            if (Game.CanUseBooster(booster)) Hold(booster);
            else OfferBooster(booster);
        }
    }

    /// <summary>
    /// A touch beside the board, or of the other mouse button, never spends what is in the hand. False: nothing is.
    /// </summary>
    public bool PutBoosterDown()
    {
        if (Game.boosterActive == Consumable.None || InputBlockerController.IsInputBlocked(BlockerType.Board))
            return false;
        if (!Game.IsPlayingTutorial) ActivateBooster(Consumable.None);
        return true;
    }

    private void Hold(Consumable booster)
    {
        Game.boosterActive = booster;
        LightLines(booster);
        BoosterActivated.Raise(booster);
        resetCrossMode.Raise(Game.inputMode);
    }

    /// <summary>The lines that the roller could take, while it is in the hand.</summary>
    private void LightLines(Consumable booster)
    {
        foreach (var strip in pairHolders)
            if (booster == Consumable.BoosterPaint && GetTilesForPaintBooster(strip.MyLineTiles).Any())
                strip.PlayHighlight();
            else strip.StopHightlight();
    }

    private static void OfferBooster(Consumable booster)
    {
        var (popup, place, kind) = ConfigVariables.IsContextualBoosterOfferEnabled
            ? (PopupType.ContextualOffer, PopupPlacement.Level, PopupPlacementType.Event)
            : (PopupType.BuyBoosterInGame, PopupPlacement.Map, PopupPlacementType.Info);
        PopupManager.Instance.ShowPopupNow(popup, new BoosterParam(booster),
            popupInfo: new(PopupGroup.Basic, place, kind, popup.ToString()));
    }

    /// <summary>The player taps a clue strip: the roller takes the line, or the line lock does.</summary>
    public void OnPairHolderTapped(PairHolder strip)
    {
        if (InputBlockerController.IsInputBlocked(BlockerType.Board) || !strip.IsInteractable) return;
        if (Game.boosterActive == Consumable.BoosterPaint) UsePaintBooster(strip.MyLineTiles, strip.IsRow);
        else if (!boosterActive && IsLockAvailable)
        {
            pairHolderClick.Raise(strip);
            resetCrossMode.Raise(Game.inputMode);
        }
    }

    /// <summary>It can be played, or the booster in the hand does something there.</summary>
    public bool AnswersTap(Vector2Int cell) => !IsTileCompleted(cell) && Game.boosterActive switch
    {
        Consumable.None => tileSelection.TakesMark(cell),
        Consumable.BoosterShovel => CanBeDugOut(cell),
        Consumable.BoosterRocket => true,
        _ => false,
    };

    public bool AnswersTap(PairHolder strip) => strip.IsInteractable
        && (Game.boosterActive == Consumable.BoosterPaint ? strip.isHighlighted
            : !boosterActive && IsLockAvailable && strip.LineTiles.Count > 0);

    /// <summary>The line lock comes with experience.</summary>
    public bool IsLockAvailable => Game.currentTutorial == TutorialType.Lock
        || (IsLockUnlocked
            && !Game.Mode.RefillsBoard
            && Game.currentTutorial is not (TutorialType.BoosterPaint or TutorialType.RadizIvadure));

    private static bool IsLockUnlocked => EloSystemController.Instance.IsServingLevels
        || Game.currentLevel + 1 >= ConfigVariables.OnboardingLockUnlock;

    private void ListenForTools()
    {
        Listen(BoosterStarted, (_, _) => LightLines(Consumable.None));
        Listen(BoosterUsed, _ => ActivateBooster(Consumable.None));
        Listen(PictogramRevealed, _ => ActivateBooster(Consumable.None));       // jelly may have found the last cells
        if (Game.Mode.RefillsBoard) Listen(GameManager.OnLifeLost, (_, _) => ActivateBooster(Consumable.None));
        Listen(pairHolderClick, lockController.LockTiles);
        Listen(boosterClicked, lockController.Reset);
        Listen(resetLock, lockController.LockedLineSolved);
        Listen(moveEnded, lockController.CheckLockedTiles);
    }
}

/// <summary>The booster that a popup is about.</summary>
public sealed record BoosterParam(Consumable booster);
