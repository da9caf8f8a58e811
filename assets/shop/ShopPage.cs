using Zorvik.Assets.Screens;
using Zorvik.Assets.Ui;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Shop;
using Zorvik.Kivo.Shop.UI;
using Zorvik.Kivo.Shop.UI.Tile;
using Zorvik.UI;

namespace Zorvik.Assets.Shop;

/// <summary>The shop: three pages side by side, and tabs with their names above them.</summary>
internal sealed class ShopPage : IMenuArea
{
    private const float NamesTop = MenuHeader.Height + 22f;
    private const float NamesHeight = 62f;
    private const float NameWidth = 300f;
    private const float Top = NamesTop + NamesHeight + 28f;
    private const float Bottom = PageBar.Height + 22f;
    private const float Gap = 20f;

    private static readonly string[] _names = ["SHOP_OFFERS", "SHOP_TEAMS", "SHOP_MONEY"];

    public static void AddTo(MenuParts menu)
    {
        UiRect box = UiKit.Box(menu.Menu, "Shop").Fill();
        var panel = box.SceneObject.AddComponent<ShopMenuPanel>();
        menu.Menu._shopPanel = panel;
        UiKit.Shape(box, null, UiStyle.Ink.WithAlpha(0.72f), "Shade").Fill(top: MenuHeader.Height);
        AddNames(box, panel);
        HorizontalLayout pages = AddPages(box, panel);
        panel._tabs = [AddOffers(pages, panel), AddTeams(pages, panel), AddMoney(pages, panel)];

        Image locker = UiKit.Shape(box, null, UiStyle.Ink.WithAlpha(0.6f), "Lock").Fill(top: MenuHeader.Height);
        locker.BlocksPointers = true;
        UiKit.Spinner(locker).At(UiAnchor.MiddleCenter, 0f, 0f, 90f, 90f);
        panel._shopLockerText = UiKit
            .Text(locker, UiStyle.Heading, "", alignment: UiAnchor.MiddleCenter)
            .At(UiAnchor.MiddleCenter, 0f, -110f, 1400f, 60f);
        panel._shopLockerObject = locker.SceneObject;
        panel._shopLockerObject.SetActive(false);
        box.SceneObject.SetActive(false);
        var news = menu.Menu.SceneObject.AddComponent<ShopNotificationsManager>();
        menu.AddPage(MenuParts.Shop, MainMenuPage.Shop, "SHOP_PAGE", panel, [], button =>
        {
            news._freePackNotification = AddFreeMark(button);
            button.SceneObject.AddComponent<KivoShopButtonInfo>();
        });
    }

    /// <summary>Adds a mark to the shop's button in the menu. It is shown while today's free pack is available.</summary>
    private static SceneObject AddFreeMark(MainMenuNavigatorButton button)
    {
        Image mark = UiKit.Panel(button, UiStyle.Gold, UiStyle.Slant, name: "Free").At(UiAnchor.TopLeft, 6f, 20f, 84f, 28f).OutsideLayout();
        UiKit.Fit(UiKit.Text(mark, UiStyle.Small, "", UiStyle.Ink, UiAnchor.MiddleCenter)).Fill(8f, 0f, 8f).WithText("PURCHASE_FREE");
        mark.SceneObject.SetActive(false);
        return mark.SceneObject;
    }

    private static void AddNames(UiRect box, ShopMenuPanel panel)
    {
        HorizontalLayout row = UiKit.Row(box, 14f).At(UiAnchor.TopLeft, UiStyle.Margin, -NamesTop, 3f * NameWidth + 28f, NamesHeight);
        // The bar colours its tabs when it is activated, so the tabs must exist first.
        row.SceneObject.SetActive(false);
        var bar = row.SceneObject.AddComponent<ShopTabsColorManager>();
        bar._colors = new ShopTabColors
        {
            _textSelected = UiStyle.Text,
            _textUnselected = UiStyle.Muted,
            _textDisabled = UiStyle.Line,
            _backgroundSelected = UiStyle.Accent,
            _backgroundUnselected = UiStyle.Raised,
        };
        panel._sectionTabs = new ShopSectionTab[_names.Length];
        bar._tabs = new ShopTabButtonColorSwap[_names.Length];
        for (int i = 0; i < _names.Length; i++)
        {
            Image face = UiKit.Panel(row, UiStyle.Raised, UiStyle.Slant, name: _names[i]).Sized(NameWidth, NamesHeight);
            ShopSectionTab tab = panel._sectionTabs[i] = UiKit.Control<ShopSectionTab>(face);
            tab._shop = panel;
            tab._section = (ShopSectionCategory)i;
            tab.Navigation = ShopTiles.Free;
            ShopTabButtonColorSwap look = bar._tabs[i] = face.SceneObject.AddComponent<ShopTabButtonColorSwap>();
            look._tabState = tab;
            look._buttonImage = face;
            look._buttonText = UiKit
                .Text(face, UiStyle.Action, "", alignment: UiAnchor.MiddleCenter)
                .Fill(UiStyle.Gap, 0f, UiStyle.Gap)
                .WithText(_names[i]);
        }
        row.SceneObject.SetActive(true);
    }

    /// <summary>Adds the scrolling view of all pages.</summary>
    private static HorizontalLayout AddPages(UiRect box, ShopMenuPanel panel)
    {
        UiRect place = UiKit.Box(box, "Pages").Fill(0f, Bottom, 0f, Top);
        var view = place.SceneObject.AddComponent<ScrollView>();
        view.Horizontal = true;
        view.Vertical = false;
        UiRect window = UiKit.Box(place, "Window");
        window.Set(Vector2.Zero, new Vector2(0f, 1f), new Vector2(UiStyle.Width * 0.5f, 0f), new Vector2(UiStyle.Width, 0f));
        window.SceneObject.AddComponent<RectMask>();
        UiKit.Shape(window, null, Color.Clear, "Catcher").Fill().BlocksPointers = true;
        HorizontalLayout pages = UiKit.Row(window, 0f);
        pages.ExpandsHeight = true;
        pages.UiRect.Pivot = new Vector2(0f, 0.5f);
        pages.UiRect.Set(Vector2.Zero, new Vector2(0f, 1f), Vector2.Zero, new Vector2(_names.Length * UiStyle.Width, 0f));
        view.Viewport = window;
        view.Content = pages.UiRect;
        panel._scrollRectStepped = place.SceneObject.AddComponent<UIScrollRectStepped>();
        return pages;
    }

    private static OffersShopTab AddOffers(HorizontalLayout pages, ShopMenuPanel panel)
    {
        OffersShopTab tab = AddTab<OffersShopTab>(pages, panel, ShopSectionCategory.OfferTab, [1, 1, 1, 1]);
        tab._topOffersTileTemplatePath = ShopTiles.Offers;
        tab._vipBoxTileTemplatePath = ShopTiles.VIPBox;
        tab._freeBoxTileTemplatePath = ShopTiles.FreeBox;
        tab._dailyPartTileTemplatePath = ShopTiles.DailyPart;
        tab._smallSizePartPackTileTemplatePath = ShopTiles.SmallPack;
        tab._fullSizePartPackTileTemplatePath = ShopTiles.LargePack;
        Component[] columns = [Column(tab), Column(tab), Column(tab), Column(tab)];
        tab._shopTileSlots =
        [
            Slot<ShopTileSlot>(columns[0], 0f, 1f),
            Slot<ShopMultiTileSlot>(columns[1], 0.5f, 1f),
            Slot<ShopTileSlot>(columns[1], 0f, 0.5f),
            Slot<ShopTileSlot>(columns[2], 0.5f, 1f),
            Slot<ShopTileSlot>(columns[2], 0f, 0.5f),
            Slot<ShopTileSlot>(columns[3], 0f, 1f),
        ];
        return tab;
    }

    private static OfficialShopTab AddTeams(HorizontalLayout pages, ShopMenuPanel panel)
    {
        OfficialShopTab tab = AddTab<OfficialShopTab>(pages, panel, ShopSectionCategory.TeamTab, [2, 1, 1]);
        tab._topTeamTilePath = ShopTiles.Teams;
        tab._shopTileSlots = [.. Enumerable.Range(0, 3).Select(_ => Slot<ShopTileSlot>(Column(tab), 0f, 1f))];
        return tab;
    }

    /// <summary>Adds the tab with the ticket packs on the left and the point packs on the right.</summary>
    private static ConsumableShopTab AddMoney(HorizontalLayout pages, ShopMenuPanel panel)
    {
        const int columns = 4;
        ConsumableShopTab tab = AddTab<ConsumableShopTab>(
            pages,
            panel,
            ShopSectionCategory.CurrencyTab,
            [.. Enumerable.Repeat(1, columns)]
        );
        tab._smallSizeConsumablePackTileTemplatePath = ShopTiles.Money;
        tab._shopTileSlots = Enumerable
            .Range(0, columns)
            .Select(_ => Column(tab))
            .SelectMany(static column => (IShopTileSlot[])[Slot<ShopTileSlot>(column, 0.5f, 1f), Slot<ShopTileSlot>(column, 0f, 0.5f)])
            .ToArray();
        return tab;
    }

    private static T AddTab<T>(HorizontalLayout pages, ShopMenuPanel panel, ShopSectionCategory category, int[] columns)
        where T : IShopTab, new()
    {
        UiRect page = UiKit.Box(pages, $"{category}").Sized(UiStyle.Width);
        page.SceneObject.AddComponent<CanvasGroup>();
        var tab = page.SceneObject.AddComponent<T>();
        HorizontalLayout row = tab._tilesParentHorizontalLayoutGroup = UiKit.Row(page, Gap).Fill(UiStyle.Margin, 0f, UiStyle.Margin);
        row.ExpandsHeight = true;
        tab._category = category;
        tab._columnsWidth = columns;
        tab._scrollRectStepped = panel._scrollRectStepped;
        tab._tabParentLayoutRectangle = (UiRect)panel.Transform;
        tab._leftRightPadding = 2f * UiStyle.Margin;
        tab._separatorWidth = 0f;
        return tab;
    }

    private static UiRect Column(IShopTab tab)
    {
        UiRect column = UiKit.Box(tab._tilesParentHorizontalLayoutGroup, "Column");
        column.SceneObject.AddComponent<LayoutElement>();
        return column;
    }

    /// <summary>Adds a slot between two heights of the column, where 0 is the bottom and 1 the top.</summary>
    private static T Slot<T>(Component column, float from, float to)
        where T : IShopTileSlot, new()
    {
        UiRect place = UiKit.Box(column, "Slot");
        float below = from > 0f ? Gap * 0.5f : 0f;
        float above = to < 1f ? Gap * 0.5f : 0f;
        place.Set(new Vector2(0f, from), new Vector2(1f, to), new Vector2(0f, (below - above) * 0.5f), new Vector2(0f, -below - above));
        var slot = place.SceneObject.AddComponent<T>();
        slot._slotTransform = place;
        return slot;
    }
}
