namespace Zimoweave;

/// <summary>An action of the player, with its time on the device's clock.</summary>
public struct HistoryLogModel(string actionName, DateTime actionDate)
{
    public string ActionName = actionName;
    public DateTime ActionDate = actionDate;
}

/// <summary>What the player exchanged in the last week, such as coins for energy.</summary>
public sealed class CustomUserHistorySave : SaveData<CustomUserHistorySave>
{
    public List<HistoryLogModel>? CurrencyExchangeDailyLogs;

    /// <summary>Called at the start. Removes entries that are older than a week.</summary>
    public void Init()
    {
        CurrencyExchangeDailyLogs ??= [];
        var limit = Util.DateNow.Date.AddDays(-7);
        CurrencyExchangeDailyLogs.RemoveAll(log => log.ActionDate < limit);
    }

    public void RecordExchange(string actionName)
    {
        (CurrencyExchangeDailyLogs ??= []).Add(new(actionName, Util.DateNow));
        Save();
    }

    public int GetCurrencyExchangeTodayLogCount(string actionName)
    {
        var midnight = Util.DateNow.Date;
        return CurrencyExchangeDailyLogs?.Count(log => log.ActionName == actionName && log.ActionDate > midnight) ?? 0;
    }
}
