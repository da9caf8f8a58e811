using Zorvik.Assets.Screens;
using Zorvik.Assets.Ui;
using Zorvik.UI;
using Zorvik.UI.Animation;

namespace Zorvik.Assets.Shop;

/// <summary>The screens that announce temporary discounts: full-screen messages, a panel in the cash shop and a banner.</summary>
internal sealed class DiscountScreens : ContentPiece
{
    public const string SinglePack = "GUI/Prefabs/Common/FullscreenMessages/SinglePack";
    public const string MultiplePacks = "GUI/Prefabs/Common/FullscreenMessages/MultiplePacks";
    public const float Width = 1180f;
    public const float Height = 440f;

    private const float PictureWidth = 470f;
    private const float Left = PictureWidth + 50f;
    private const float Right = Width - Left - 50f;
    private const float BannerWidth = 330f;
    private const float BannerHeight = 96f;

    public override void Build(ContentOutput content)
    {
        content.Bundle(SinglePack, MakeMessage().SceneObject);
        content.Bundle(MultiplePacks, MakeMessageOfSeveral().SceneObject);
        content.Bundle(UIDiscountBanner.Path, MakeBanner().SceneObject);
    }

    /// <summary>Adds a template, which each discount clones.</summary>
    public static DiscountPanel AddPanel(Component parent)
    {
        Image ground = UiKit
            .Panel(parent, UiStyle.Panel.WithAlpha(1f), throwsShadow: true, name: "Discount")
            .At(UiAnchor.MiddleCenter, 0f, 0f, Width, Height);
        ground.SceneObject.SetActive(false);
        var panel = ground.SceneObject.AddComponent<DiscountPanel>();
        UiKit.Shape(ground, UiShapes.Fade, UiStyle.Gold.WithAlpha(0.2f), "Light").Fill(0f, 0f, Width - PictureWidth, 0f);
        panel._mainImage = UiKit.Shape(ground, null, Color.White, "Picture").At(UiAnchor.MiddleLeft, 28f, -10f, PictureWidth - 30f, 300f);
        panel._mainImage.KeepsAspectRatio = true;
        panel._title = UiKit
            .Fit(UiKit.Text(ground, UiStyle.WindowTitle, "", UiStyle.Gold))
            .At(UiAnchor.TopLeft, Left, -26f, Right - 60f, 76f)
            .Localized();

        HorizontalLayout row = UiKit.Row(ground, 20f).At(UiAnchor.TopLeft, Left, -112f, Right, 120f);
        UiRect main = UiKit.Box(row, "Main").Sized(280f, 120f);
        panel._mainImagePanel = main.GetComponent<LayoutElement>()!;
        panel._mainImageIcon = UiKit.Shape(main, null, Color.White, "Icon").At(UiAnchor.TopLeft, 0f, 0f, 90f, 62f);
        panel._mainImageIcon.KeepsAspectRatio = true;
        panel._mainImageDescription = UiKit.Fit(UiKit.Text(main, UiStyle.Action, "")).At(UiAnchor.BottomLeft, 0f, 0f, 280f, 52f);
        panel._mainImageTextCounterAnimation = AddFlight(panel._mainImageDescription);
        panel._contentAnchor = UiKit.Row(row, 16f).UiRect;
        panel._contentItemTemplate = AddItem(panel._contentAnchor);

        UiKit.Text(ground, UiStyle.Action, TextIcon.TIME, UiStyle.Muted).At(UiAnchor.BottomLeft, Left, 128f, 44f, 44f);
        panel._timeLeft = UiKit.Text(ground, UiStyle.Action, "", UiStyle.Muted).At(UiAnchor.BottomLeft, Left + 48f, 128f, 300f, 44f);
        panel._oldPrice = UiKit
            .Fit(UiKit.Text(ground, new TypeStyle(UiStyle.Digits, 36f), "", UiStyle.Muted))
            .At(UiAnchor.BottomLeft, Left, 34f, 190f, 72f);
        panel._oldPriceTransitionImage = UiKit
            .Shape(ground, UiShapes.Next, UiStyle.Gold, "Now")
            .At(UiAnchor.BottomLeft, Left + 204f, 48f, 44f, 44f)
            .SceneObject;
        Image buy = UiKit.Panel(ground, UiStyle.Accent, UiStyle.Slant, name: "Buy").At(UiAnchor.BottomRight, -50f, 30f, 320f, 80f);
        panel._price = UiKit
            .Fit(UiKit.Text(buy, new TypeStyle(UiStyle.Digits, 42f), "", alignment: UiAnchor.MiddleCenter))
            .Fill(20f, 0f, 20f);
        panel._buyButton = UiKit.Control<ButtonClassic>(buy).OnClick(panel.OnPurchaseDiscountButtonPressed);
        Image ribbon = UiKit.Panel(ground, UiStyle.Gold, UiStyle.Slant, name: "Less").At(UiAnchor.TopLeft, 26f, -24f, 130f, 62f);
        UiKit.Text(ribbon, UiStyle.Heading, "-", UiStyle.Ink, UiAnchor.MiddleCenter).At(UiAnchor.MiddleLeft, 8f, 0f, 28f, 62f);
        panel._percentage = UiKit.Text(ribbon, UiStyle.Heading, "", UiStyle.Ink, UiAnchor.MiddleCenter).Fill(24f);
        panel._discountRibbon = ribbon.SceneObject;
        panel._closeButton = UiKit.CloseCross(ground, panel.OnCloseButtonPressed);
        return panel;
    }

    private static PromotionalSinglePackContent MakeMessage()
    {
        var message = UiKit.Root<PromotionalSinglePackContent>("Discount");
        message._defaultBehaviourOnEnable = MenuEnableBehaviour.Show;
        message._contextLess = true;
        UiKit.Shape(message, null, UiStyle.Ink.WithAlpha(UiStyle.DialogShade), "Shade").Fill().BlocksPointers = true;
        // A menu activates its direct children. Inside this box, the template stays inactive.
        message._discountPanelTemplate = AddPanel(UiKit.Box(message, "Template").Fill());
        return message;
    }

    private static PromotionalMultiplePacksContent MakeMessageOfSeveral()
    {
        var message = UiKit.Root<PromotionalMultiplePacksContent>("Discounts");
        message._defaultBehaviourOnEnable = MenuEnableBehaviour.Show;
        message._contextLess = true;
        var dialog = new DialogFrame(message, width: 1000f);
        dialog.Title.WithText("DISCOUNT_SEVERAL");
        HorizontalLayout pictures = UiKit.Row(dialog.Content, 20f, UiAnchor.MiddleCenter).Sized(height: 180f);
        string[] paths = [ShopPictures.PathOf("PARTCRATE"), ShopPictures.TicketsOf(3), ShopPictures.PointsOf(3)];
        foreach (string picture in paths)
            ShopTiles.Still(pictures, picture).Sized(240f, 165f);
        dialog.Body.WithText("DISCOUNT_SEVERAL_TEXT");
        dialog.AddAnswer(message.OnCloseButtonPressed).WithText("MESSAGE_CLOSE");
        dialog.AddAnswer(message.OnLookButtonPressed, isMain: true).WithText("SHOP_LOOK");
        return message;
    }

    private static UIDiscountBanner MakeBanner()
    {
        var banner = UiKit.Root<UIDiscountBanner>("Discount");
        banner._defaultBehaviourOnEnable = MenuEnableBehaviour.Hide;
        banner._fadeDuration = UiStyle.FadeSeconds;
        banner._contextLess = true;
        Image ground = UiKit
            .Panel(banner, UiStyle.Panel, UiStyle.Slant, name: "Banner")
            .At(UiAnchor.TopRight, -UiStyle.Margin, -SceneHeader.Height - 16f, BannerWidth, BannerHeight);
        UiKit.Control<ButtonClassic>(ground).OnClick(banner.OnDiscountBannerPressed);
        banner._discountBannerBackground = UiKit.Shape(ground, null, Color.White, "Picture").At(UiAnchor.MiddleLeft, 16f, 0f, 120f, 82f);
        banner._discountBannerBackground.KeepsAspectRatio = true;
        banner._discountCountdown = UiKit.Text(ground, UiStyle.Action, "").At(UiAnchor.BottomLeft, 150f, 6f, 170f, 40f);
        Image spot = UiKit.Panel(ground, UiStyle.Gold, UiStyle.Slant, name: "Less").At(UiAnchor.TopLeft, 150f, -8f, 110f, 38f);
        UiKit.Text(spot, UiStyle.Action, "-", UiStyle.Ink, UiAnchor.MiddleCenter).At(UiAnchor.MiddleLeft, 10f, 0f, 18f, 38f);
        banner._discountPercent = UiKit.Text(spot, UiStyle.Action, "", UiStyle.Ink, UiAnchor.MiddleCenter).Fill(22f, 0f, 30f);
        UiKit.Text(spot, UiStyle.Action, "%", UiStyle.Ink, UiAnchor.MiddleCenter).At(UiAnchor.MiddleRight, -12f, 0f, 24f, 38f);
        banner._discountSpot = spot.SceneObject;
        return banner;
    }

    private static DiscountItem AddItem(Component row)
    {
        Image ground = UiKit.Panel(row, UiStyle.Ink.WithAlpha(0.5f), name: "Item").Sized(150f, 120f);
        ground.SceneObject.SetActive(false);
        var item = ground.SceneObject.AddComponent<DiscountItem>();
        item._image = UiKit.Shape(ground, null, Color.White, "Picture").At(UiAnchor.TopCenter, 0f, -8f, 100f, 64f);
        item._image.KeepsAspectRatio = true;
        item._value = UiKit
            .Fit(UiKit.Text(ground, UiStyle.Small, "", alignment: UiAnchor.MiddleCenter))
            .At(UiAnchor.BottomCenter, 0f, 6f, 140f, 36f);
        item._textCounterAnimation = AddFlight(item._value);
        return item;
    }

    private static TextCounterTransfertAnimation AddFlight(Label text)
    {
        var counter = text.SceneObject.AddComponent<TextCounter>();
        counter._textLabel = text;
        counter.Enabled = false;
        TextCounterTransfertAnimation flight = text.AddTransfer(counter);
        flight.Enabled = false;
        return flight;
    }
}
