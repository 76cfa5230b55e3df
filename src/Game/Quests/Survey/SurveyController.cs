using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>
/// A survey by the game's developers on a web page. Each version is offered until the player has opened it.
/// </summary>
/// <param name="links">The address for each language.</param>
/// <param name="levelCondition">The least number of levels that the player has passed.</param>
/// <param name="daysFromInstallCondition">The least number of days since the installation.</param>
public sealed record Survey(bool active, int version, Dictionary<string, string>? links,
    [JsonConverter(typeof(UtcConverter))] DateTime startTime, [JsonConverter(typeof(UtcConverter))] DateTime endTime,
    int levelCondition, int daysFromInstallCondition);

/// <summary>Tells whether there is a survey for the player now.</summary>
public sealed class SurveyController : PersistentSingleton<SurveyController>
{
    public Survey? survey { get; private set; }

    /// <summary>The version of the last survey that the player has opened, whether or not they finished it.</summary>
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
        if (JsonConvert.DeserializeObject<Survey>(text) is not { active: true } newSurvey) return;
        bool isOpen = newSurvey.endTime > Util.DateUtcNow && newSurvey.version > LastSurveyCompleted;
        if (isOpen && LinkOf(newSurvey) != null) survey = newSurvey;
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

    /// <summary>True if there is a survey that this player may take now.</summary>
    public bool CheckActive()
    {
        if (survey is not { } current || !Util.IsInternetEnabled) return false;
        if (current.startTime > Util.DateUtcNow || LinkOf(current) == null) return false;
        if (Game.currentLevel < current.levelCondition) return false;
        return (Util.DateNow - Player.InstallDateTime).TotalDays >= current.daysFromInstallCondition;
    }

    public void StartSurvey()
    {
        if (survey is not { } current || LinkOf(current) is not { } link) return;
        Util.OpenURL(link);
        LastSurveyCompleted = current.version;
        survey = null;
        var server = WebServiceController.Instance;
        server.Request(server.SavePlayerSettings(nameof(MyPlayerSave.lastSurveyCompleted)));
    }
}
