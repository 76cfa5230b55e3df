using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>
/// The player's mailbox: the letters that are waiting, and those that were opened or withdrawn. An opened letter never
/// comes back.
/// </summary>
public sealed class MessagePlayerData : SaveData<MessagePlayerData>
{
    public List<MessageDataSave> ActiveMessages { get; set; } = [];
    public List<MessageDataSave> ArchivedMessages { get; set; } = [];

    private static WebServiceController Web => WebServiceController.Instance;
    /// <summary>The letters as the server last sent them, so that they can be read without a network.</summary>
    private static List<MessageData> Letters => Player.Settings.CurrentMessages ??= [];

    /// <summary>The unopened letters, in the order in which they came.</summary>
    [JsonIgnore] public IEnumerable<MessageData> GetActiveMessages => ActiveMessages
        .Select(entry => Letters.Find(letter => letter.MessageId == entry.MsgId)).OfType<MessageData>();

    /// <summary>Takes over the letters from the server.</summary>
    /// <param name="isWhole">True if all letters could be read. Then a letter that is missing was withdrawn.</param>
    public void ReloadMessages(List<MessageData> letters, bool isWhole)
    {
        if (isWhole) Letters.Clear();
        Letters.RemoveAll(old => letters.Exists(letter => letter.MessageId == old.MessageId));
        Letters.AddRange(letters);
        Player.Settings.Save();
        foreach (var letter in letters)
        {
            bool isKnown = ContainsMessage(ArchivedMessages, letter.MessageId)
                || ContainsMessage(ActiveMessages, letter.MessageId);
            if (!isKnown) ActiveMessages.Add(new() { MsgId = letter.MessageId });
        }
        if (isWhole)
        {
            var withdrawn = ActiveMessages.FindAll(entry =>
                !letters.Exists(letter => letter.MessageId == entry.MsgId));
            withdrawn.ForEach(Archive);
        }
        SaveAndNotify();
    }

    /// <summary>Marks the letters as opened that were opened on another device.</summary>
    public void LoadMessages(MessagePlayerData other)
    {
        foreach (var entry in other.ArchivedMessages)
            if (!ContainsMessage(ArchivedMessages, entry.MsgId)) ArchivedMessages.Add(entry);
        ActiveMessages.RemoveAll(entry => ContainsMessage(ArchivedMessages, entry.MsgId));
        Save();
    }

    /// <summary>Opens a letter. The player owns its rewards at once, whatever happens to the game afterwards.</summary>
    public void ClaimMessageReward(MessageData letter)
    {
        var entry = ActiveMessages.Find(active => active.MsgId == letter.MessageId);
        if (entry == null) return;
        using (SaveSystem.DelaySaving(Web, "a letter's rewards"))
        {
            entry.HasRead = true;
            if (letter.Rewards is { Count: > 0 } rewards) Player.Currencies.Increase(rewards, "msg", "popup");
            Archive(entry);
            SaveAndNotify();
        }
        if (letter.CustomConditions?.isIdSpecific == true) Web.Request(Web.DeletePlayerMessage(letter.MessageId));
    }

    private void Archive(MessageDataSave entry)
    {
        ActiveMessages.Remove(entry);
        ArchivedMessages.Add(entry);
    }

    private void SaveAndNotify()
    {
        Save();
        Web.Request(Web.SavePlayerSettings("messageDataSave"));
        GameManager.MessageActionHappend.Raise();
    }

    private static bool ContainsMessage(List<MessageDataSave> entries, string id) =>
        entries.Exists(entry => entry.MsgId == id);
}

public sealed partial class MyPlayer
{
    public MessagePlayerData MessagePlayerSave => SaveSystem.GetData<MessagePlayerData>();
}
