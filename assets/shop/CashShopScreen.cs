/*
 * Builds the shop's menu as a tree of UI objects and bundles it under CashShopManager.MenuPath.
 * Build creates the window with a row of tabs above one shared room, then calls AddPanel for each
 * category. AddPanel makes the tab, its content box in the room and a scrolling row with one
 * sample card, which Fill equips unless the category is for special offers. The texts of prices
 * and packs stay empty here, as only their look and place are set.
 */
using Zorvik.Assets.Ui;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Assets.Shop;

/// <summary>The shop for currencies and special offers. It can open above any other screen.</summary>
internal sealed class CashShopScreen : ContentPiece
{
    private const float Width = 1560f;
    private const float Height = 800f;
    private const float TabHeight = 68f;
    /// <summary>
    /// Four tabs take 1320 of the window's 1560 units before any gaps. A fifth of this width would
    /// need 1650 and no longer fit.
    /// </summary>
    private const float TabWidth = 330f;
    private const float CardWidth = 334f;
    private const float CardHeight = 470f;
    /// <summary>
    /// Used twice in Fill, for the card's own scale and for the font size of its content, so that
    /// both stay in step.
    /// </summary>
    private const float TextScale = 0.42f;

    public override void Build(ContentOutput content)
    {
        var menu = UiKit.Root<UICashShopMenu>("Cash shop");
        menu._defaultBehaviourOnEnable = MenuEnableBehaviour.Hide;
        menu._fadeDuration = UiStyle.FadeSeconds;
        var window = new WindowFrame(menu, "CASHSHOP_TITLE", menu.OnBackPressed, Width, Height);
        HorizontalLayout tabs = UiKit.Row(window.Content, 14f).Sized(height: TabHeight);
        UiRect room = UiKit.Box(window.Content, "Packs").Sized(height: CardHeight + 60f);
        (CashShopCategory Category, string Name, Color Color)[] categories =
        [
            (CashShopCategory.KivoTicket, "CASHSHOP_CONTENT_KIVOCREDITS", Color.FromHex(0xB9761A)),
            (CashShopCategory.ResourcePoint, "CASHSHOP_CONTENT_RESOURCEPOINTS", Color.FromHex(0x1C7FAE)),
            (CashShopCategory.Item, "CASHSHOP_ITEMS", UiStyle.Accent),
            (CashShopCategory.SpecialOffer, "SHOP_OFFERS", UiStyle.Accent),
        ];
        menu._tabSelectedSprite = UiShapes.Round;
        // Both unselected variants get the same sprite, so those tabs look alike whichever one the
        // menu uses.
        menu._tabUnselectedLeftSprite = UiShapes.Outline;
        menu._tabUnselectedUncutSprite = UiShapes.Outline;
        // The order of the categories is the order of the tabs and of this array. AddPanel also
        // creates the objects, so it must run exactly once per category.
        menu._cashShopPanels = [.. categories.Select(category => AddPanel(tabs, room, category.Category, category.Name, category.Color))];
        content.Bundle(CashShopManager.MenuPath, menu.SceneObject);
    }

    private static CashShopPanel AddPanel(HorizontalLayout tabs, UiRect room, CashShopCategory category, string name, Color color)
    {
        ButtonClassic tab = UiKit.Button(tabs, "").Sized(TabWidth, TabHeight).WithText(name);
        // The panel component sits on the tab, while its content lies in the room. The two are
        // only linked through _panelContent below.
        var panel = tab.SceneObject.AddComponent<CashShopPanel>();
        tab.OnClick(panel.OnTabPressed).Navigation = ShopTiles.Free;
        panel._mainColor = color;
        panel._tabCategory = category;
        panel._tabImage = UiKit.Panel(tab, color, UiStyle.Slant, name: "Look").Fill();
        // The tab's text was created earlier, so the coloured shape has to move to the front of
        // the sibling list to be drawn behind it.
        panel._tabImage.Transform.SetAsFirstSibling();
        // During holidays, an icon is shown at the tab's corner.
        panel._tabIcon = UiKit.Shape(tab, null, Color.White, "Mark").At(UiAnchor.TopRight, 4f, 14f, 60f, 60f).AsTemplate();
        // Each category's box fills the same room, so the boxes lie on top of each other.
        UiRect place = UiKit.Box(room, $"{category}").Fill();
        panel._panelContent = place.SceneObject;
        // Offers have their own card type and width, and also need a template for the panel with
        // their details. The other categories share ItemPack and differ only in colour.
        if (category == CashShopCategory.SpecialOffer)
        {
            panel._gridLayout = place.LongRow(out DiscountPack offer, DiscountScreens.Width, CardHeight);
            offer.OnClick(offer.OnCellPressed);
            offer._discountPanelTemplate = DiscountScreens.AddPanel(offer);
        }
        else
        {
            panel._gridLayout = place.LongRow(out ItemPack card, CardWidth, CardHeight);
            Fill(card, color);
        }
        // The scroll area and its horizontal bar must already exist here and below, so LongRow has
        // to run first.
        panel._gridLayout._scrollRect!.Fill();
        panel._gridLayout._padding = new Padding(10, 10, 0, 0);
        Label nothing = UiKit.Text(place, UiStyle.Heading, "", UiStyle.Muted, UiAnchor.MiddleCenter).Fill().WithText("SHOP_NOTHING");
        panel._noPackDisclaimer = nothing.SceneObject;
        // Starts hidden, so the notice about an empty shop doesn't show until the object is
        // activated.
        panel._noPackDisclaimer.SetActive(false);
        panel._scrollbar = panel._gridLayout._scrollRect!.HorizontalBar!.SceneObject;
        return panel;
    }

    /// <summary>Adds the card's content. The whole card is the button.</summary>
    private static void Fill(ItemPack card, Color color)
    {
        card.OnClick(card.OnPurchaseButtonPressed);
        card._textScale = TextScale;
        ((Image)card.TargetGraphic!).Slant = 0f;
        card._background = UiKit.Shape(card, UiShapes.Fade, color.WithAlpha(0.5f), "Light").Fill(4f, 4f, 4f, 4f);
        card._packName = UiKit
            .Fit(UiKit.Text(card, UiStyle.Action, "", alignment: UiAnchor.MiddleCenter))
            .At(UiAnchor.TopCenter, 0f, -20f, CardWidth - 40f, 44f);
        card._baseImage = UiKit.Shape(card, null, Color.White, "Picture").At(UiAnchor.TopCenter, 0f, -84f, 250f, 172f);
        card._packContent = UiKit
            .Text(card, new TypeStyle(UiStyle.Digits, ItemPack.MAX_SIZE_FONT_PACK * TextScale), "", alignment: UiAnchor.MiddleCenter)
            .At(UiAnchor.BottomCenter, 0f, 112f, CardWidth - 60f, 84f);
        Image price = UiKit
            .Panel(card, UiStyle.Accent, UiStyle.Slant, name: "Price")
            .At(UiAnchor.BottomCenter, 0f, 22f, CardWidth - 60f, 70f);
        card._packPrice = UiKit
            .Fit(UiKit.Text(price, new TypeStyle(UiStyle.Digits, 40f), "", alignment: UiAnchor.MiddleCenter))
            .Fill(20f, 0f, 20f);
        card._soldOut = new LocalizedString("SHOP_SOLD_OUT");
        // Holds two texts side by side: 160 for the content and 120 for the percentage make 280 of
        // the 294 units available.
        card._discountPackContainer = UiKit.Box(card, "More").At(UiAnchor.BottomCenter, 0f, 176f, CardWidth - 40f, 56f);
        card._discountPackPercent = UiKit
            .Text(card._discountPackContainer, UiStyle.Action, "", UiStyle.Good, UiAnchor.MiddleLeft)
            .At(UiAnchor.MiddleRight, 0f, 0f, 120f, 50f);
        card._discountPackContent = UiKit
            .Text(card._discountPackContainer, new TypeStyle(UiStyle.Digits, 42f), "", alignment: UiAnchor.MiddleRight)
            .At(UiAnchor.MiddleLeft, 0f, 0f, 160f, 50f);
        // Hiding the container hides both texts at once, so a card without a discount needs no
        // further change.
        card._discountPackContainer.SceneObject.SetActive(false);
    }
}
