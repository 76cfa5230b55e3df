namespace Zimoweave;

/// <summary>The popup about a newer version. If the update is required, the popup can't be closed.</summary>
public sealed class ForcedUpdatePopup : PopupBase
{
    private static bool IsHard => ForcedUpdate.Demand == UpdateDemand.Hard;

    public ForcedUpdatePopup() => canBeClosed = !IsHard;

    protected override Node Build() => new PopupCard(Text.Misc("update_title"), closes: !IsHard)
    {
        Children =
        [
            new SceneryWindow(380, ZimoPose.Cheer),
            new PopupText(Text.Misc(IsHard ? "update_hard" : "update_soft")),
            new BigButton(Text.Misc("update"), OpenStore) { Name = "update" },
            .. When(!IsHard, () => new QuietButton(Text.Misc("later"), Close)),
        ],
    };

    public override void Open()
    {
        base.Open();
        ForcedUpdate.Instance.WasShown = true;
    }

    private static void OpenStore() => Util.OpenURL(GameConstants.urlStorePage);

    /// <summary>Ignores the back key, so that the player chooses one of the buttons.</summary>
    public override void BackButtonClose() { }
}
