namespace Zimoweave;

/// <summary>For whom a letter is meant. The server has chosen by it already.</summary>
public sealed class PlayerSelection
{
    public bool isPayer;
    public string? platform;
    public int daysSinceInstall;
    public string? version;
    public DateTime startDate, endDate;
    public Language language;
    public string? country;
    /// <summary>It was written to this one player.</summary>
    public bool isIdSpecific;
}

/// <summary>A letter to the player, perhaps with something in it.</summary>
public sealed class MessageData
{
    public string Message { get; set; } = "";
    public List<Reward>? Rewards { get; set; }
    public string Title { get; set; } = "";
    public string MessageId { get; set; } = "";
    public PlayerSelection? CustomConditions { get; set; }
    /// <summary>The icon of who sends it; Zimo, if it isn't named.</summary>
    public string? Sender { get; set; }
}

/// <summary>What the player has done with a letter.</summary>
public sealed class MessageDataSave
{
    public bool HasRead { get; set; }
    public string MsgId { get; set; } = "";
}
