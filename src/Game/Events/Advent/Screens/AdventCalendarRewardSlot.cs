using static Zimoweave.AdventCalendarRewardSlotState;

namespace Zimoweave;

/// <summary>
/// The button over a window of the house. Its sign is a lock if the day hasn't come yet, or a coin if the window was
/// missed and can be bought.
/// </summary>
public sealed class AdventCalendarRewardSlot : ZimoButton
{
    private readonly Icon sign = new("coin", 62) { Anchor = Place.BottomRight, Offset = new(6, 2) };

    public AdventCalendarRewardSlot(int day, Action onTap)
    {
        Name = $"day {day}";
        Size = Length.Fill;
        Order = 2;
        Children = [sign];
        OnTap = onTap;
    }

    /// <param name="isForSale">True if the player can buy the window because it was missed.</param>
    public void Setup(AdventCalendarRewardSlotState state, bool isForSale)
    {
        IsDefault = state == AvailableToday;
        HasNoEffect = !IsDefault && !isForSale;
        sign.IconName = state == Locked ? "locked" : "coin";
        sign.Active = state == Locked || isForSale;
    }

    public void HideSign() => sign.Active = false;
}
