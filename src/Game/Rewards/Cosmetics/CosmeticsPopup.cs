/*
 * Builds a popup with three tabbed pages of looks and a preview, and records each choice as soon
 * as a card is tapped. Build calls AddPage for each kind of look, which stores the tab, page and
 * row count in the shared dictionary that sizing and tab switching then read. A tap marks the
 * card, writes the choice to the player's record and redraws the preview from that record. Looks
 * that running events offer follow the owned ones as locked cards, which can't be chosen.
 */
namespace Zimoweave;

public enum CosmeticPopupState { Avatars = 0, Themes = 1, Tiles = 2 }

/// <summary>Lets the player choose an avatar, a theme and a tile set. A preview at the top shows the result.</summary>
public sealed class CosmeticsPopup : PopupBase
{
    private const float Gap = 40, PagePadding = 24;

    private readonly Node background = new() { Size = Length.Fill };
    private readonly Node preview = new() { Size = Length.Fill };
    /// <summary>
    /// AddPage fills this. The row count is kept because FitPages needs it again whenever the
    /// heights are recalculated.
    /// </summary>
    private readonly Dictionary<CosmeticPopupState, (Tab Tab, Scroll Page, int Rows)> tabs = [];
    private CosmeticPopupState popupState;

    private static CosmeticsSave Owned => Player.CosmeticsSave;

    protected override void AfterOnSnow(object? param)
    {
        // Replaces an empty theme or tile choice with the default and drops looks listed twice. It
        // saves online only if something changed.
        Owned.CheckHandlers();
        // The player has now seen what is new, wherever the popup was opened.
        Owned.UserReceivedNewCosmetics = false;
        Owned.UserClickedIndicator = true;
        Owned.Save();
        Game.AttentionIndicatorSpawner.RemoveIndicator(AttentionIndicatorType.Cosmetics);
        // Only a CosmeticPopupState selects the tab. With null or a parameter of another type the
        // current tab stays, which is Avatars at first.
        popupState = param as CosmeticPopupState? ?? popupState;
    }

    protected override Node Build()
    {
        // Avatar cards use the name of the type as their id, so the stored number is turned into
        // that name to find the chosen card.
        AddPage(CosmeticPopupState.Avatars, "panda", "avatars",
            ((AvatarType)Player.PlayerAvatar).ToString(), OnAvatarSelected,
            Owned.OwnedAvatars.Select(CosmeticItem.MakeAvatar));
        AddPage(CosmeticPopupState.Themes, "framed-picture", "places", Owned.cosmeticTheme, OnThemeSelected,
            OwnedIds(Consumable.CosmeticBackground).Select(CosmeticItem.MakeTheme),
            MakeLockedItems(Consumable.CosmeticBackground, CosmeticItem.MakeTheme));
        AddPage(CosmeticPopupState.Tiles, "puzzle-piece", "tiles", Owned.cosmeticTile, OnTileSelected,
            OwnedIds(Consumable.CosmeticTile).Select(CosmeticItem.MakeTiles),
            MakeLockedItems(Consumable.CosmeticTile, CosmeticItem.MakeTiles));
        // These calls need all three pages: FitPages loops over them, and SetPopupScreenState
        // looks its page up by key.
        FitPages();
        SetPopupScreenState(popupState);
        ShowPreview();
        return new PopupCard(Text.Misc("my_style"))
        {
            Width = 940, Padding = new(40, 132, 40, 36), Layout = Layout.Column(22),
            Children =
            [
                new PictureWindow(new(860, 440), 48, background, preview) { CoveredHeight = 60 },
                new Tray
                {
                    Height = 124, Padding = 12, Layout = Layout.Row(8), Children = [.. tabs.Values.Select(t => t.Tab)],
                },
                new Node
                {
                    Width = Length.Fill, Layout = Layout.Pages, Children = [.. tabs.Values.Select(t => t.Page)],
                },
            ],
        };
    }

    private static IEnumerable<string> OwnedIds(Consumable type) =>
        Owned.cosmeticsSave.Where(c => c.type == type).Select(c => c.id);

    /// <summary>Returns the looks that can still be won in running events. They are shown as locked.</summary>
    private static CosmeticItem[] MakeLockedItems(Consumable type, Func<string, CosmeticItem> make)
    {
        string hint = Text.LiveOps(type == Consumable.CosmeticTile ? "tile_locked" : "theme_locked");
        var items = new List<CosmeticItem>();
        // A borrowed look isn't in the owned list, so it still appears here as locked if an active
        // event offers it.
        foreach (var liveEvent in EventsManager.Instance.All.Where(liveEvent => liveEvent.isEventActive))
            foreach (var reward in liveEvent.PossibleRewards)
                if (reward.type == type && !OwnedIds(type).Contains(reward.descriptionData))
                    items.Add(make(reward.descriptionData).Lock(hint));
        return [.. items];
    }

    private void AddPage(CosmeticPopupState state, string icon, string key, string chosenId, Action<string> onSelected,
        IEnumerable<CosmeticItem> ownedItems, params CosmeticItem[] lockedItems)
    {
        // The query is turned into an array once, because each pass over it would create new
        // cards. The handlers, the badge and the page must all refer to the same ones.
        CosmeticItem[] items = [.. ownedItems];
        var tab = new Tab(icon, Text.Misc(key), () => SetPopupScreenState(state));
        var newBadge = tab.Add(new Badge("!") { Active = items.Any(item => item.IsNew), Offset = new(-8, 6) });
        foreach (var item in items)
        {
            // The order matters: the choice is stored before ShowPreview reads it, and the card is
            // marked as seen before the badge counts what is left. With two new looks, the first
            // tap on one keeps the badge and the tap on the other removes it.
            item.SetOnClickEvent(() =>
            {
                foreach (var other in items) other.IsChosen = other == item;
                onSelected(item.id);
                item.MarkAsSeen();
                newBadge.Active = items.Any(look => look.IsNew);
                ShowPreview();
            });
            item.IsChosen = item.id == chosenId;
        }
        // Both settings fill the same width: three avatars take 3 × 236 + 2 × 40 = 788, and two of
        // the wider cards take 2 × 374 + 40 = 788.
        int maxColumns = state == CosmeticPopupState.Avatars ? 3 : 2;
        // Locked cards join only the page, not the array above, so they keep the tap handler that
        // shows their hint and never affect the badge.
        var (page, rows) = MakePage([.. items, .. lockedItems], maxColumns);
        tabs[state] = (tab, page, rows);
    }

    /// <summary>
    /// Creates a page with looks, and returns the number of its rows. If there is only one look, a text promises more.
    /// </summary>
    private static (Scroll Page, int Rows) MakePage(CosmeticItem[] items, int maxColumns)
    {
        bool isOnlyOne = items.Length == 1;
        // The lower bound of 1 keeps the division below valid for an empty page, which then has 0
        // rows.
        int columns = Math.Clamp(items.Length, 1, maxColumns);
        // Rounds up: 7 avatars in 3 columns give (7 + 2) / 3 = 3 rows. A single look counts as 2
        // rows, because the text takes the cell below it.
        int rows = isOnlyOne ? 2 : (items.Length + columns - 1) / columns;
        var grid = new Node
        {
            Anchor = Place.Top, Layout = Layout.Grid(columns, Gap),
            Children =
            [
                .. items,
                .. When(isOnlyOne, () => new PopupText(Text.LiveOps("looks_to_come"))
                {
                    Anchor = Place.Top, Colour = Palette.Soft,
                }),
            ],
        };
        var page = new Scroll
        {
            Anchor = isOnlyOne ? Place.Center : Place.Top, Width = Length.Fill,
            Children = [new Node { Width = Length.Fill, Padding = (0, PagePadding), Children = [grid] }],
        };
        return (page, rows);
    }

    /// <summary>
    /// The row limit depends on IsWide, so the heights set in Build are worked out again here.
    /// </summary>
    protected override void OnArranged() => FitPages();

    /// <summary>
    /// Sets the height of the pages. A long page ends with half a row, which shows that there is more.
    /// </summary>
    private void FitPages()
    {
        float maxRows = IsWide ? 3.5f : 2.5f;
        // The last row has no gap below it, hence the subtraction. Two rows give 2 × 276 - 40 + 48
        // = 560; five rows are cut to 2.5 and give 698, or to 3.5 and 974 when wide.
        foreach (var (_, page, rows) in tabs.Values)
            page.Height = MathF.Min(rows, maxRows) * (CosmeticItem.SideLength + Gap) - Gap + 2 * PagePadding;
    }

    /// <summary>
    /// Leaves exactly one page active and its tab chosen. The state must have been added by
    /// AddPage, or the lookup at the end throws.
    /// </summary>
    public void SetPopupScreenState(CosmeticPopupState state)
    {
        popupState = state;
        foreach (var (pageState, (tab, page, _)) in tabs)
        {
            page.Active = pageState == state;
            tab.IsChosen = pageState == state;
        }
        Start(ScrollToNew(tabs[state].Page));
    }

    /// <summary>Scrolls to a new look, which may be further down.</summary>
    private static Steps ScrollToNew(Scroll page)
    {
        // Scrolling needs the positions of the cards, so it waits for the layout of the page that
        // has just been activated.
        yield return Wait.Layout;
        // Takes the last new card on the page. Locked cards have their sign switched off, so they
        // are never the target, and without a new card the page stays where it is.
        if (page.All<CosmeticItem>().LastOrDefault(item => item.IsNew) is { } item) page.ScrollTo(item, seconds: 0);
    }

    /// <summary>Shows a part of the board with the chosen looks.</summary>
    private void ShowPreview()
    {
        // Uses the player's own selection, not the one for levels, so borrowed looks don't show up
        // here.
        background.ReplaceChildren(new PictureWindowLandscape(
            CosmeticLoader.SelectedTheme, new ThemePicture(Owned.cosmeticTheme, 1330, 1880)));
        // This method runs again after each choice; without clearing, hearts and portraits would
        // pile up.
        preview.ReplaceChildren();
        var heart = new TilePattern(CosmeticLoader.SelectedTiles, [".#.#.", "#####", "#####", ".###.", "..#.."], 66);
        preview.Add(new Card { Radius = 36, Padding = 16, Children = [heart] });
        preview.Add(new Portrait(Player.PlayerAvatar, Portrait.OwnColour, 180)
        {
            Anchor = Place.BottomRight, Offset = new(-26, -26),
        });
    }

    // ---- a choice takes effect at once

    private static void OnAvatarSelected(string id)
    {
        // The id is the type name set by MakeAvatar, and owned avatars come from AvatarConfig, so
        // the search finds one.
        var avatar = AvatarConfig.Find(Enum.Parse<AvatarType>(id))!;
        Player.PlayerAvatar = (int)avatar.avatarType;
        new CollectableChangeEvent(avatar.avatarName, "set", 0, CosmeticChangeEventGroup.Avatar, "settings").Send();
    }

    private static void OnThemeSelected(string id) =>
        Select(() => Owned.cosmeticTheme = id, id, CosmeticChangeEventGroup.Theme);
    private static void OnTileSelected(string id) =>
        Select(() => Owned.cosmeticTile = id, id, CosmeticChangeEventGroup.Tile);

    /// <summary>
    /// The new value must be set before SaveOnline, which uploads the record as it is at that
    /// moment.
    /// </summary>
    private static void Select(Action set, string id, CosmeticChangeEventGroup group)
    {
        set();
        Owned.SaveOnline();
        new CollectableChangeEvent(id, "set", 0, group, "settings").Send();
    }
}
