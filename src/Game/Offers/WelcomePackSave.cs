namespace Zimoweave;

/// <summary>The pack with which a new player is welcomed.</summary>
public sealed partial class WelcomePackSave : SaveData<WelcomePackSave>
{
    /// <summary>The place in its list of the one that the player got last.</summary>
    public int SegmentationLevel;
}
