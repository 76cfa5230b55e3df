/*
 * Adds two developer rows that grant a look by its id or an avatar by its number, through the
 * CosmeticsSave methods that also mark it as new, report it and save it online.
 */
namespace Zimoweave;

/// <summary>Buttons for testers that give looks to the player.</summary>
public sealed class CosmeticDebugRows : DebugRows
{
    private const string DebugSource = "dev";

    private static CosmeticsSave Cosmetics => Player.CosmeticsSave;

    public override void Fill(DebugPages pages)
    {
        pages.Dev.Text(10, "THEME", id =>
        {
            // The loader answers an unknown id with the default look, so only a returned id equal
            // to the typed one proves a match. One id can name both a theme and a tile set.
            bool isTheme = CosmeticLoader.GetThemePreview(id).id == id;
            bool isTiles = CosmeticLoader.GetThemeTiles(id).id == id;
            if (!isTheme && !isTiles) throw new ArgumentException("There is no look " + id);
            if (isTheme) Give(Consumable.CosmeticBackground, id);
            if (isTiles) Give(Consumable.CosmeticTile, id);
        }, stays: true);
        pages.Dev.Number(11, "SET AVATAR (id)", id =>
        {
            var avatar = AvatarConfig.Find((AvatarType)id)
                ?? throw new DebugRowException($"SET AVATAR: no avatar {id} in AvatarList", Log.Warn);
            // An avatar that is already owned is skipped here, but the next line still equips it.
            Cosmetics.AddAvatars([avatar], eventId: 0, DebugSource, DebugSource);
            Player.PlayerAvatar = id;
            App.Current.Root.Find<ProfileImageButtonUi>()?.Refresh();
            Log.Info($"SET AVATAR: equipped {avatar.avatarName} ({id})");
        }, ignores: IsNotNumber);
    }

    private static void Give(Consumable type, string id) =>
        Cosmetics.AddCosmetic(type, new(type, id), eventId: 0, DebugSource, DebugSource);
}
