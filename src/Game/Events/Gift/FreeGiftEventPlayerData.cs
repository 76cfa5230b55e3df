namespace Zimoweave;

/// <summary>The player's record of the present; the event has ended when it was taken.</summary>
[Stored("FreeGift")]
public sealed class FreeGiftEventPlayerData : PlayerEventData;
