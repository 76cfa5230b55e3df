using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>
/// A survey by the game's developers on a web page. Each version is offered until the player has opened it.
/// </summary>
public sealed record Survey(bool active, int version, Dictionary<string, string>? links,
    [JsonConverter(typeof(UtcConverter))] DateTime startTime, [JsonConverter(typeof(UtcConverter))] DateTime endTime,
    int levelCondition, int daysFromInstallCondition);

/// <summary>Tells whether there is a survey for the player now.</summary>
public sealed class SurveyController : PersistentSingleton<SurveyController>
{
    public Survey? survey { get; private set; }

    public int LastSurveyCompleted
    {
        get => Player.Settings.lastSurveyCompleted;
        private set
        {
            Player.Settings.lastSurveyCompleted = value;
            Player.Settings.Save();
        }
    }

    /// <summary>Takes over the server's survey, if the player can still take part.</summary>
    public void Load(string text)
    {
        if (JsonConvert.DeserializeObject<Survey>(text) is not { active: true } sent) return;
        bool isOpen = sent.endTime > Util.DateUtcNow && sent.version > LastSurveyCompleted;
        if (isOpen && LinkOf(sent) != null) survey = sent;
    }

    /// <summary>
    /// Returns the link for the player's language. The player's id is filled in only if the connection is encrypted.
    /// </summary>
    private static string? LinkOf(Survey survey)
    {
        string? link = survey.links?.GetValueOrDefault(Player.SelectedLanguage ?? "");
        bool isSafe = link?.StartsWith("https://", StringComparison.Ordinal) == true;
        return link?.Replace("{USER_ID}", isSafe ? Player.UniqueID : "");
    }

    public bool CheckActive() => survey is { } now && Util.IsInternetEnabled && now.startTime <= Util.DateUtcNow
        && LinkOf(now) != null && Game.currentLevel >= now.levelCondition
        && (Util.DateNow - Player.InstallDateTime).TotalDays >= now.daysFromInstallCondition;

    public void StartSurvey()
    {
        if (survey is not { } taken || LinkOf(taken) is not { } link) return;
        Util.OpenURL(link);
        LastSurveyCompleted = taken.version;
        survey = null;
        var server = WebServiceController.Instance;
        server.Request(server.SavePlayerSettings(nameof(MyPlayerSave.lastSurveyCompleted)));
    }
}
