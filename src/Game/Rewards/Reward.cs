namespace Zimoweave;

/// <summary>
/// An amount of one thing, given to the player. Some kinds say more in a text, such as a cosmetic's id.
/// </summary>
public struct Reward(Consumable type, int amount, string dData) : IReward<Reward, Consumable>, IEquatable<Reward>
{
    public Consumable type = type;
    public int amount = amount;
    // A reward made without a constructor has no text yet.
    public string descriptionData { readonly get => field ?? ""; set; } = dData;

    public Reward(Consumable type, int amount) : this(type, amount, "") { }

    public readonly Reward Constructor(Consumable type, int value) => new(type, value);
    public new readonly Consumable GetType() => type;
    public readonly int GetAmount() => amount;
    /// <summary>
    /// True if amounts of this kind can be added up. Avatars can't, because their amount is the avatar's number.
    /// </summary>
    public readonly bool ShouldConsolidate() => type != Consumable.Avatar;

    // The text isn't compared, because event screens look for rewards by type and amount.
    public readonly bool Equals(Reward other) => type == other.type && amount == other.amount;
    public override readonly bool Equals(object? other) => other is Reward reward && Equals(reward);
    public override readonly int GetHashCode() => HashCode.Combine(type, amount);
    public static bool operator ==(Reward a, Reward b) => a.Equals(b);
    public static bool operator !=(Reward a, Reward b) => !a.Equals(b);

    public override readonly string ToString() => $"{amount}x {type}";
}
