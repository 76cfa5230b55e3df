namespace Zimoweave;

/// <summary>The conditions for getting a letter. The server has already checked them.</summary>
public sealed class PlayerSelection
{
    public bool isPayer;
    public string? platform;
    public int daysSinceInstall;
    public string? version;
    public DateTime startDate, endDate;
    public Language language;
    public string? country;
    /// <summary>True if the letter was written to this player alone.</summary>
    public bool isIdSpecific;
}

/// <summary>A letter to the player, which may contain rewards.</summary>
public sealed class MessageData
{
    public string Message { get; set; } = "";
    public List<Reward>? Rewards { get; set; }
    public string Title { get; set; } = "";
    public string MessageId { get; set; } = "";
    public PlayerSelection? CustomConditions { get; set; }
    /// <summary>The icon of the sender. Null if the letter comes from Zimo.</summary>
    public string? Sender { get; set; }
}

/// <summary>Records whether the player has read a letter.</summary>
public sealed class MessageDataSave
{
    public bool HasRead { get; set; }
    public string MsgId { get; set; } = "";
}
