namespace Zimoweave;

/// <summary>Stores whether the server put an account into the new user cohort.</summary>
public sealed class NewUserCohortPlayerData(int version, bool isNewUserCohort)
{
    public int Version = version;
    public bool IsNewUserCohort = isNewUserCohort;
    /// <summary>The account about which the server answered.</summary>
    public string? UniqueId;

    public NewUserCohortPlayerData() : this(0, false) { }
}
