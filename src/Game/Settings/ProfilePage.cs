/*
 * Builds the page on which players see their picture, change their name, open the choice of
 * pictures and themes, and copy their ID. The constructor creates all nodes once, and Refresh then
 * fills in what can change while the popup is open. A new name is stored in Player at once, but
 * only marked on the popup, which sends it to the server when it is left. Both ways to the
 * cosmetics go through OpenCosmetics, which checks the level at each tap.
 */
namespace Zimoweave;

/// <summary>The profile page of the settings: the player's picture, name and ID.</summary>
public sealed class ProfilePage : Node
{
    private const int MaxNameLength = 16;
    private const float PortraitSize = 400;

    private readonly SettingsPopup popup;
    private readonly Badge newsBadge;
    private readonly Node portraitPlace;
    private readonly TextBox nameInput;
    private readonly RoundButton copyButton;

    /// <summary>The player's picture. A tap leads to the choice of another one.</summary>
    public readonly ZimoButton Avatar = new() { Size = PortraitSize, Radius = PortraitSize * .31f };

    /// <summary>
    /// With LevelsBeforeAvatars at 10, a currentLevel of 9 is locked and 10 is open. The bubble
    /// adds 1 and so names level 11 for it.
    /// </summary>
    private static bool IsLocked => Game.currentLevel < ConfigVariables.LevelsBeforeAvatars;

    public ProfilePage(SettingsPopup popup)
    {
        this.popup = popup;
        Width = Length.Fill;
        Anchor = Place.Top;
        Layout = Layout.Column(34);
        Avatar.SetOnClickEvent(() => OpenCosmetics(Avatar, CosmeticPopupState.Avatars));
        // The portrait has a node of its own, so that Refresh can replace it without removing the
        // badge, which is another child of the button.
        portraitPlace = Avatar.Add(new Node { Size = PortraitSize });
        newsBadge = Avatar.Add(new Badge("!") { Offset = new(-24, 24) });
        Children =
        [
            // with the row for notifications the settings page is higher, and this page must be as high
            new SceneryWindow(NotificationController.IsAvailable ? 780 : 640, Avatar) { StaysSmall = true },
            new Node
            {
                Width = Length.Fill, Layout = Layout.Row(20),
                Children =
                [
                    nameInput = new TextBox(placeholder: Text.Misc("me"))
                    {
                        Width = Length.Fill, MaxLength = MaxNameLength, OnDone = Rename,
                    },
                    new RoundButton("pencil", () => nameInput!.Focus()),
                ],
            },
            MakeCosmeticsButton(),
            new Tray
            {
                Active = Player.UniqueID is { Length: > 0 },
                Height = 116, Padding = new(36, 0, 14, 0), Layout = Layout.Row(20),
                Children =
                [
                    new Label(Text.Misc("player_id")) { FontSize = 38, Colour = Palette.Soft },
                    new Label(MyPlayer.ShortenId(Player.UniqueID))
                        { Width = Length.Fill, FontSize = 38, IsPlainText = true },
                    copyButton = new RoundButton("clipboard", CopyID, 88),
                ],
            },
        ];
        // This must come after Children, where nameInput gets its value, because Refresh reads it.
        Refresh();
    }

    /// <summary>Shows picture and name again, because another popup may have changed them.</summary>
    public void Refresh()
    {
        portraitPlace.ReplaceChildren(new Portrait(Player.PlayerAvatar, Portrait.OwnColour, PortraitSize));
        newsBadge.Active = Player.CosmeticsSave.HasNewLooks;
        // While the player is typing, the text stays as it is; otherwise a refresh would overwrite
        // the unfinished name.
        if (!nameInput.IsFocused) nameInput.Text = Player.SafePlayerName("");
    }

    private void Rename(string name)
    {
        // An unchanged name ends here, so that it causes no request to the server.
        if (name == Player.SafePlayerName("")) return;
        // The checks apply to the cleaned name, because that is what gets stored. If nothing is
        // left of it or the filter objects, the field goes back to the stored name and the popup
        // isn't marked as changed.
        name = NameLabel.Clean(name);
        if (name == "" || ProfanityFilter.Instance.ContainsProfanity(name))
            nameInput.Text = Player.SafePlayerName("");
        else
        {
            Player.PlayerName = name;
            nameInput.Text = name;
            popup.settingsChanged = true;
        }
    }

    private void CopyID()
    {
        // The whole ID is copied, although the label shows a shortened one.
        App.Current.Clipboard.Text = Player.UniqueID ?? "";
        var buttonArea = copyButton.Bounds;
        ToolTipBubble.ShowToolTip(Text.Misc("copied"), new(buttonArea.MidX, buttonArea.Top));
    }

    /// <summary>
    /// Opens the choice of pictures or themes. Until that is unlocked, tells at which level it will be.
    /// </summary>
    private static void OpenCosmetics(ZimoButton button, CosmeticPopupState page)
    {
        if (IsLocked) ShowLockBubble(button);
        else SettingsPopup.Show(PopupType.Cosmetics, page);
    }

    private static void ShowLockBubble(ZimoButton button)
    {
        // The button stays disabled until the bubble calls back, so repeated taps can't open more
        // bubbles.
        button.IsEnabled = false;
        string text = Text.Misc("unlocks_at_level_number", ("NUMBER", ConfigVariables.LevelsBeforeAvatars + 1));
        ToolTipBubble.ShowToolTip(text, new(button.Center.X, button.Bounds.Top), () => button.IsEnabled = true);
    }

    private static BigButton MakeCosmeticsButton()
    {
        // The icon is chosen once, when the page is built, while a tap checks the lock again.
        var button = new BigButton(Text.Misc("themes"), icon: IsLocked ? "locked" : "artist-palette")
        {
            Height = 148, Tone = Tone.Blue, buttonText = { FontSize = 54 },
        };
        // The handler is set after the button exists, because it passes that same button on as the
        // place for the bubble.
        button.SetOnClickEvent(() => OpenCosmetics(button, CosmeticPopupState.Themes));
        return button;
    }
}
