namespace Zimoweave;

/// <summary>Does the server count this account among its new players?</summary>
public sealed class NewUserCohortPlayerData(int version, bool isNewUserCohort)
{
    public int Version = version;
    public bool IsNewUserCohort = isNewUserCohort;
    public string? UniqueId;

    public NewUserCohortPlayerData() : this(0, false) { }
}
