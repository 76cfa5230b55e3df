namespace Zimoweave;

public sealed class RemoveAdsPopup : PopupBase
{
    public static PopupPlacement Where =>
        ZimoSceneManager.Instance.IsOutOfGameScenes() ? PopupPlacement.Map : PopupPlacement.Level;
    protected override Node Build() => new PopupCard(Text.Misc("remove_ads"));
}
