using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>
/// The player's mailbox: which letters wait, and which were opened or taken back. An opened one never returns.
/// </summary>
public sealed class MessagePlayerData : SaveData<MessagePlayerData>
{
    public List<MessageDataSave> ActiveMessages { get; set; } = [];
    public List<MessageDataSave> ArchivedMessages { get; set; } = [];

    private static WebServiceController Web => WebServiceController.Instance;
    /// <summary>The letters as they last came: without a network they can be read all the same.</summary>
    private static List<MessageData> Letters => Player.Settings.CurrentMessages ??= [];

    /// <summary>What waits to be opened, in the order in which it came.</summary>
    [JsonIgnore] public IEnumerable<MessageData> GetActiveMessages => ActiveMessages
        .Select(entry => Letters.Find(letter => letter.MessageId == entry.MsgId)).OfType<MessageData>();

    /// <summary>Takes the letters that the server has.</summary>
    /// <param name="isWhole">All of them could be read: one that is missing was taken back.</param>
    public void ReloadMessages(List<MessageData> letters, bool isWhole)
    {
        if (isWhole) Letters.Clear();
        Letters.RemoveAll(old => letters.Exists(letter => letter.MessageId == old.MessageId));
        Letters.AddRange(letters);
        Player.Settings.Save();
        foreach (var letter in letters)
            if (!Has(ArchivedMessages, letter.MessageId) && !Has(ActiveMessages, letter.MessageId))
                ActiveMessages.Add(new() { MsgId = letter.MessageId });
        if (isWhole)
            foreach (var entry in ActiveMessages.ToArray())
                if (!letters.Exists(letter => letter.MessageId == entry.MsgId)) Archive(entry);
        Tell();
    }

    /// <summary>What was opened on another device is opened here, too.</summary>
    public void LoadMessages(MessagePlayerData other)
    {
        foreach (var entry in other.ArchivedMessages)
            if (!Has(ArchivedMessages, entry.MsgId)) ArchivedMessages.Add(entry);
        ActiveMessages.RemoveAll(entry => Has(ArchivedMessages, entry.MsgId));
        Save();
    }

    /// <summary>Opens a letter: what is in it is the player's at once, whatever happens to the game.</summary>
    public void ClaimMessageReward(MessageData letter)
    {
        if (ActiveMessages.Find(one => one.MsgId == letter.MessageId) is not { } entry) return;
        using (SaveSystem.Hold(Web, "a letter's rewards"))
        {
            entry.HasRead = true;
            if (letter.Rewards is { Count: > 0 } rewards) Player.Currencies.Increase(rewards, "msg", "popup");
            Archive(entry);
            Tell();
        }
        if (letter.CustomConditions?.isIdSpecific == true) Web.Request(Web.DeletePlayerMessage(letter.MessageId));
    }

    private void Archive(MessageDataSave entry)
    {
        ActiveMessages.Remove(entry);
        ArchivedMessages.Add(entry);
    }

    private void Tell()
    {
        Save();
        Web.Request(Web.SavePlayerSettings("messageDataSave"));
        GameManager.MessageActionHappend.Raise();
    }

    private static bool Has(List<MessageDataSave> entries, string id) => entries.Exists(entry => entry.MsgId == id);
}

public sealed partial class MyPlayer
{
    public MessagePlayerData MessagePlayerSave => SaveSystem.GetData<MessagePlayerData>();
}
