namespace Zimoweave;

/// <summary>Selects and deselects boosters, and handles taps on clue strips.</summary>
public sealed partial class TileManager
{
    public static readonly Consumable[] Boosters =
        [Consumable.BoosterShovel, Consumable.BoosterRocket, Consumable.BoosterPaint];

    /// <summary>
    /// Selects a booster. If one is already selected, deselects it instead, whichever booster was asked for. Players
    /// who have none left are offered a pack. A tutorial keeps its booster selected, because it couldn't go on
    /// otherwise.
    /// </summary>
    public void ActivateBooster(Consumable booster)
    {
        if (booster != Consumable.None && InputBlockerController.IsInputBlocked(BlockerType.Board)) return;
        if (Game.IsTutorial && booster != Consumable.None && Game.boosterActive != Consumable.None) return;
        if (Game.boosterActive != Consumable.None)
        {
            SelectBooster(Consumable.None);
            return;
        }
        if (booster == Consumable.None) return;
        if (!Game.Mode.RefillsBoard) boosterClicked.Raise();
        if (Game.CanUseBooster(booster)) SelectBooster(booster);
        else OfferBooster(booster);
    }

    /// <summary>
    /// Deselects the booster after a click beside the board or with the other mouse button, so that no such click uses
    /// it up. Returns false if there is nothing to deselect.
    /// </summary>
    public bool DeselectBooster()
    {
        if (Game.boosterActive == Consumable.None || InputBlockerController.IsInputBlocked(BlockerType.Board))
            return false;
        if (!Game.IsPlayingTutorial) ActivateBooster(Consumable.None);
        return true;
    }

    private void SelectBooster(Consumable booster)
    {
        Game.boosterActive = booster;
        HighlightTargetLines(booster);
        BoosterActivated.Raise(booster);
        resetCrossMode.Raise(Game.inputMode);
    }

    /// <summary>Highlights the lines on which the paint roller can be used, while it is selected.</summary>
    private void HighlightTargetLines(Consumable booster)
    {
        foreach (var strip in pairHolders)
        {
            bool isTarget = booster == Consumable.BoosterPaint && GetTilesForPaintBooster(strip.AllTiles).Any();
            if (isTarget) strip.PlayHighlight(StripHighlight.PaintTarget);
            else strip.StopHightlight(StripHighlight.PaintTarget);
        }
    }

    private static void OfferBooster(Consumable booster)
    {
        if (ConfigVariables.IsContextualBoosterOfferEnabled)
            ShowOffer(PopupType.ContextualOffer, PopupPlacement.Level, PopupPlacementType.Event);
        else
            ShowOffer(PopupType.BuyBoosterInGame, PopupPlacement.Map, PopupPlacementType.Info);

        void ShowOffer(PopupType popup, PopupPlacement placement, PopupPlacementType type) =>
            PopupManager.Instance.ShowPopupNow(popup, new BoosterParam(booster),
                popupInfo: new(PopupGroup.Basic, placement, type, popup.ToString()));
    }

    /// <summary>Handles a tap on a clue strip: uses the selected paint roller on the line, or locks the line.</summary>
    public void OnPairHolderTapped(PairHolder strip)
    {
        if (InputBlockerController.IsInputBlocked(BlockerType.Board) || !strip.IsInteractable) return;
        if (Game.boosterActive == Consumable.BoosterPaint)
        {
            UsePaintBooster(strip.AllTiles, strip.IsRow);
        }
        else if (!boosterActive && IsLockAvailable)
        {
            pairHolderClick.Raise(strip);
            resetCrossMode.Raise(Game.inputMode);
        }
    }

    /// <summary>True if a tap on the cell would play it, or use the selected booster on it.</summary>
    public bool HandlesTap(Vector2Int cell) => !IsTileCompleted(cell) && Game.boosterActive switch
    {
        Consumable.None => tileSelection.CanMark(cell),
        Consumable.BoosterShovel => CanUseShovelOn(cell),
        Consumable.BoosterRocket => true,
        _ => false,
    };

    public bool HandlesTap(PairHolder strip)
    {
        if (!strip.IsInteractable) return false;
        if (Game.boosterActive == Consumable.BoosterPaint) return strip.IsHighlightedFor(StripHighlight.PaintTarget);
        return !boosterActive && IsLockAvailable && strip.OpenTiles.Count > 0;
    }

    /// <summary>True if the player can lock lines. This is unlocked at a certain level.</summary>
    public bool IsLockAvailable => Game.currentTutorial == TutorialType.Lock
        || (IsLineLockUnlocked
            && !Game.Mode.RefillsBoard
            && Game.currentTutorial is not (TutorialType.BoosterPaint or TutorialType.RadizIvadure));

    private static bool IsLineLockUnlocked => EloSystemController.Instance.IsServingLevels
        || Game.currentLevel + 1 >= ConfigVariables.OnboardingLockUnlock;

    private void ListenToBoostersAndLock()
    {
        Listen(BoosterStarted, (_, _) => HighlightTargetLines(Consumable.None));
        Listen(BoosterUsed, _ => ActivateBooster(Consumable.None));
        // Jelly may solve the last cells while a booster is still selected.
        Listen(PictogramRevealed, _ => ActivateBooster(Consumable.None));
        // Jelly may also solve a whole line while the paint roller is selected.
        Listen(moveEnded, () =>
        {
            if (Game.boosterActive == Consumable.BoosterPaint && !Game.boosterInUse)
                HighlightTargetLines(Consumable.BoosterPaint);
        });
        if (Game.Mode.RefillsBoard) Listen(GameManager.OnLifeLost, (_, _) => ActivateBooster(Consumable.None));
        Listen(pairHolderClick, lockController.LockTiles);
        Listen(boosterClicked, lockController.Reset);
        Listen(resetLock, lockController.LockedLineSolved);
        Listen(moveEnded, lockController.CheckLockedTiles);
    }
}

/// <summary>The parameter of popups about a booster.</summary>
public sealed record BoosterParam(Consumable booster);
