/*
 * Gives each sound a number as well as a name, and both matter. SoundsData.Read builds the clip
 * names from the member's name, so renaming a member changes which file is looked for. The number
 * decides the kind: values below SoundsData.FirstEffect loop at a steady volume as music, while
 * the rest vary a little and are decoded ahead by AudioManager.
 */
namespace Zimoweave;

/// <summary>
/// Every sound of the game. Its name is that of its file in assets/sounds; files that end in "-1", "-2" … are variants
/// of one sound.
/// </summary>
public enum AudioType
{
    /// <summary>
    /// SoundsData.Read returns null for this value, so playing it does nothing.
    /// </summary>
    None = 0,

    MUSIC_DefaultMusic = 1, MUSIC_Hard_Level, MUSIC_Map, MUSIC_NonStopZimo, MUSIC_NonStopZimoLow, MUSIC_Zimodoku,
    MUSIC_Ravudade, MUSIC_Ravudade_Dead,

    /// <summary>
    /// FirstEffect points to this member, so it has to stay the lowest of the effects.
    /// </summary>
    GAMEPLAY_TileFilledCorrect = 5000, GAMEPLAY_TileFilledIncorrect, GAMEPLAY_EndLevelFail, GAMEPLAY_EndLevelSuccess,
    GAMEPLAY_Booster_Shovel, GAMEPLAY_Booster_Rockets, GAMEPLAY_Booster_Rockets_Explosion, GAMEPLAY_Hedge_Tile,
    GAMEPLAY_Worm_Tile, GAMEPLAY_Worm_Tile_Done, GAMEPLAY_Bubble_Tile, GAMEPLAY_Bubble_Tile_Land, GAMEPLAY_Zimo,
    GAMEPLAY_Booster_Paint, LevelFailed_ExtraLife, PurchaseCompleted, PurchaseCompletedFinish, GAMEPLAY_ShellAppear,
    GAMEPLAY_ShellFail, GAMEPLAY_ShellFinished, GAMEPLAY_ShellOpen, GAMEPLAY_ShellWarning, GAMEPLAY_ShellWaterTile,
    ShopOpen, GAMEPLAY_TurboCharger, GAMEPLAY_FrostLayerSolved, GAMEPLAY_ZimoChat, GAMEPLAY_Slime, Play_button,
    GAMEPLAY_Bee_Move, NonStopZimo_TileFilledCorrect, NonStopZimo_RowColumnClear, NonStopZimo_EndLevelFail,
    NonStopZimo_UnderWater, NonStopZimo_GoingUnderWater, NonStopZimo_AboveWater, NonStopZimo_BoardSetup,
    GAMEPLAY_Hamster_Angry, GAMEPLAY_Hamster_Blink, GAMEPLAY_Hamster_Chew, GAMEPLAY_Hamster_Happy,
    GAMEPLAY_Hamster_Hungry, GAMEPLAY_Hamster_Sleep, GAMEPLAY_ZimodokuTileSolved, GAMEPLAY_ZimodokuTileEaten,
    GAMEPLAY_ZimodokuShapePickup, GAMEPLAY_ZimodokuShapePlaced, GAMEPLAY_LineSolved,

    UI_ButtonClick = 10000, HotStreak_Coin, HotStreak_MultiplierCoin, HotStreak_ProgressBarDeflating,
    HotStreak_Multiplier, HotStreak_NoMultiplier, HotStreak_ProgressBarFill, Ravudade_Pet_Dino, Ravudade_Pet_AlterDino,
    Ravudade_Pet_NoseMan, Ravudade_Pet_RhinoMan, Ravudade_Pet_RedBro,
    UI_SceneChange,

    /// <summary>
    /// Each group starts at its own number, so adding to the end of one leaves the others
    /// unchanged. It must not reach the next start, because two names would then share a value:
    /// Duel_Clash is 10160 and Duel_Lost 10167, which leaves 10168 and 10169 before Stamp_Thump.
    /// </summary>
    Dice_Knock = 10100, Dice_Hop, Dice_Flip, Dice_Gem, Dice_Home,
    Club_StubTorn = 10110, Club_Stamp,
    Jigsaw_PieceTaken = 10120, Jigsaw_PieceClick, Jigsaw_PackTorn, Jigsaw_PictureWakes,
    Pet_EggKnock = 10130,
    Advent_WindowOpens = 10140, Advent_HouseLightsUp,
    Gift_ParcelLands = 10150,
    Duel_Clash = 10160, Duel_MyTurn, Duel_RivalCell, Duel_Points, Duel_Tick, Duel_Towers, Duel_Leap, Duel_Lost,
    Stamp_Thump = 10170, Train_MovesOn, Train_Unlocks,
    Offer_GiftLands = 10180, Offer_LidLifts,
    Map_Success = 10190,
    Ice_Scoop = 10200,
}
