using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Research;
using Zorvik.Assets.Ui;
using Zorvik.Kivo.Shop.UI;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Assets.Shop;

/// <summary>The cars and helmets of all teams, one team at a time.</summary>
internal static class TeamWindow
{
    private const float Width = 1640f;
    private const float Height = 880f;
    private const float SlideWidth = 1500f;
    private const float SlideHeight = 640f;
    private const float CarWidth = 900f;
    private const float HelmetHeight = 310f;
    private const float ButtonHeight = 70f;
    private const float PartWidth = 180f;
    private const float PartHeight = 205f;
    private const float LargePart = 2.4f;

    public static ShopPopupTeamSection Add(ShopPopup popup, Component stage)
    {
        UiRect layer = UiKit.Box(stage, "Teams").Fill();
        popup._sectionLayer = layer.SceneObject;
        var window = new WindowFrame(layer, "", popup.Hide, Width, Height);
        UiRect place = UiKit.Box(window.Content, "Teams").Sized(height: SlideHeight);
        var section = place.SceneObject.AddComponent<ShopPopupTeamSection>();
        section._palette = ResearchLook.Palette;
        section._overrideTitle = window.Title;
        section._localizedTitle = new LocalizedString("SHOP_TEAMS");

        UiRect view = UiKit.Box(place, "View").At(UiAnchor.MiddleCenter, 0f, 0f, SlideWidth, SlideHeight);
        var scroll = view.SceneObject.AddComponent<ScrollView>();
        scroll.Horizontal = true;
        scroll.Vertical = false;
        view.SceneObject.AddComponent<RectMask>();
        UiKit.Shape(view, null, Color.Clear, "Catcher").Fill().BlocksPointers = true;
        HorizontalLayout slides = UiKit.Row(view, 0f);
        slides.UiRect.Pivot = new Vector2(0f, 0.5f);
        slides.UiRect.Set(Vector2.Zero, new Vector2(0f, 1f), Vector2.Zero, Vector2.Zero);
        slides.SceneObject.AddComponent<ContentFitter>().Horizontal = FitMode.Preferred;
        scroll.Viewport = view;
        scroll.Content = slides.UiRect;
        section._scrollRectStepped = view.SceneObject.AddComponent<UIScrollRectStepped>();
        section._parentTransform = slides.Transform;
        section._slideTemplate = AddSlide(place);
        section._teamSeparatorTemplate = UiKit
            .Shape(place, null, UiStyle.Line, "Edge")
            .At(UiAnchor.MiddleRight, 1f, 0f, 3f, SlideHeight - 120f)
            .AsTemplate();
        UiKit
            .Arrow(UiKit.Box(place, "Back").At(UiAnchor.MiddleLeft, -44f, 0f, 60f, 60f), isForward: false, section.OnPreviousPressed)
            .Navigation = ShopTiles.Free;
        Button next = UiKit.Arrow(
            UiKit.Box(place, "On").At(UiAnchor.MiddleRight, 44f, 0f, 60f, 60f),
            isForward: true,
            section.OnNextPressed
        );
        next.Navigation = ShopTiles.Free;
        // The arrow is selected first, so that players don't accept a free car by accident.
        window.SelectFirst(next);
        Image loading = UiKit.Panel(place, UiStyle.Panel.WithAlpha(1f), name: "Loading").Fill();
        UiKit.Spinner(loading, UiStyle.Muted).At(UiAnchor.MiddleCenter, 0f, 0f, 80f, 80f);
        section._loadingLayer = loading.SceneObject;
        AddLargePart(place, section);
        return section;
    }

    /// <summary>Adds a part's enlarged card, which covers everything until it is pressed.</summary>
    private static void AddLargePart(Component place, ShopPopupTeamSection section)
    {
        Image shade = UiKit.Shape(place, null, UiStyle.Ink.WithAlpha(0.8f), "Part").Fill(-40f, -20f, -40f, -20f);
        shade.BlocksPointers = true;
        UiKit.Control<ButtonClassic>(shade).OnClick(section.OnBigCardPressed).Navigation = new Navigation { Mode = NavigationMode.None };
        UiRect middle = UiKit.Box(shade, "Middle").At(UiAnchor.MiddleCenter, 0f, 0f, 0f, 0f);
        section._performancePartBigCard = PartCards.Small(middle).At(UiAnchor.MiddleCenter, 0f, 0f, PartWidth, PartHeight);
        middle.LocalScale = new Vector3(LargePart, LargePart, 1f);
        section._performancePartBigCardGo = shade.SceneObject;
        section._performancePartBigCardGo.SetActive(false);
    }

    private static TeamShopSlide AddSlide(Component parent)
    {
        UiRect place = UiKit.Box(parent, "Team").Sized(SlideWidth, SlideHeight);
        place.SizeDelta = new Vector2(SlideWidth, SlideHeight);
        // Keeps keyboard navigation away from hidden teams. `ShopPopupTeamSection` makes the visible team selectable.
        place.SceneObject.AddComponent<CanvasGroup>().Interactable = false;
        var slide = place.SceneObject.AddComponent<TeamShopSlide>();
        slide._carPack = AddCar(place, slide);
        slide._helmet1Pack = AddHelmet(place, 0f);
        slide._helmet2Pack = AddHelmet(place, -HelmetHeight - 20f);
        place.SceneObject.SetActive(false);
        return slide;
    }

    private static ShopCarPack AddCar(Component parent, TeamShopSlide slide)
    {
        Image ground = Ground(parent, out Image colour).At(UiAnchor.TopLeft, 0f, 0f, CarWidth, SlideHeight);
        var car = ground.SceneObject.AddComponent<ShopCarPack>();
        car._palette = ResearchLook.Palette;
        car._background = colour;
        car._logo = ShopTiles.Picture(ground, 100f, 100f).At(UiAnchor.TopLeft, 36f, -26f, 100f, 100f);
        car._title = UiKit.Fit(UiKit.Text(ground, UiStyle.WindowTitle, "")).At(UiAnchor.TopLeft, 160f, -22f, 460f, 70f);
        car._model = UiKit.Text(ground, UiStyle.Plain, "", UiStyle.Muted).At(UiAnchor.TopLeft, 162f, -90f, 460f, 36f);
        car._promoPanel = ShopPopups.Promo(ground).At(UiAnchor.TopRight, -24f, -24f, 340f, 46f);
        car._carPreview = ShopTiles.Picture(ground, 680f, 340f).At(UiAnchor.MiddleLeft, 4f, -6f, 680f, 340f);
        UiRect area = UiKit.Box(ground, "Part").At(UiAnchor.MiddleRight, -24f, 4f, PartWidth, PartHeight + 40f);
        car._cardArea = area.SceneObject;
        car._partCard = PartCards.Small(area).At(UiAnchor.BottomCenter, 0f, 0f, PartWidth, PartHeight);
        UiKit.Control<ButtonClassic>(car._partCard.GetComponent<Image>()!).OnClick(slide.ShowInitializeBigPart).Navigation = ShopTiles.Free;
        car._epicPartText = UiKit
            .Fit(UiKit.Text(area, UiStyle.Small, "", UiStyle.Muted, UiAnchor.MiddleCenter))
            .At(UiAnchor.TopCenter, 0f, 4f, PartWidth + 30f, 30f)
            .WithText("SHOP_WITH_PART")
            .Localized();
        car._realValue = UiKit
            .Text(ground, UiStyle.Plain, "", UiStyle.Muted, UiAnchor.MiddleRight)
            .At(UiAnchor.BottomLeft, 40f, 40f, 140f, 44f);
        car._oldPrice = UiKit
            .Text(ground, UiStyle.Plain, "", UiStyle.Muted, UiAnchor.MiddleRight)
            .At(UiAnchor.BottomLeft, 40f, 40f, 140f, 44f);
        car._price = UiKit.Text(ground, new TypeStyle(UiStyle.Digits, 48f), "", UiStyle.Gold).At(UiAnchor.BottomLeft, 200f, 30f, 220f, 64f);
        car._infoButton = Small(ground, "i", car.OnInfoButtonClicked).At(UiAnchor.BottomRight, -360f, 34f, 56f, 56f).SceneObject;
        (car._buyButton, car._freeButton, car._ownedText) = Buttons(ground, car, 300f);
        return car;
    }

    private static ShopHelmetPack AddHelmet(Component parent, float y)
    {
        Image ground = Ground(parent, out Image colour).At(UiAnchor.TopRight, 0f, y, SlideWidth - CarWidth - 20f, HelmetHeight);
        var helmet = ground.SceneObject.AddComponent<ShopHelmetPack>();
        helmet._palette = ResearchLook.Palette;
        helmet._background = colour;
        helmet._helmet = ShopTiles.Picture(ground, 200f, 200f).At(UiAnchor.MiddleLeft, 24f, 24f, 200f, 200f);
        helmet._title = UiKit.Fit(UiKit.Text(ground, UiStyle.Heading, "")).At(UiAnchor.TopLeft, 244f, -28f, 250f, 56f);
        helmet._flagImage = ShopTiles.Picture(ground, 54f, 36f).At(UiAnchor.TopLeft, 244f, -126f, 54f, 36f);
        helmet._teamLabel = UiKit.Fit(UiKit.Text(ground, UiStyle.Small, "", UiStyle.Muted)).At(UiAnchor.TopLeft, 244f, -86f, 310f, 32f);
        helmet._countryLabel = UiKit.Fit(UiKit.Text(ground, UiStyle.Small, "", UiStyle.Muted)).At(UiAnchor.TopLeft, 310f, -126f, 240f, 36f);
        helmet._price = UiKit
            .Text(ground, new TypeStyle(UiStyle.Digits, 40f), "", UiStyle.Gold)
            .At(UiAnchor.BottomLeft, 60f, 22f, 170f, 56f);
        helmet._infoButton = Small(ground, "i", helmet.OnInfoButtonClicked).At(UiAnchor.TopRight, -20f, -22f, 44f, 44f).SceneObject;
        (helmet._buyButton, helmet._freeButton, helmet._ownedText) = Buttons(ground, helmet, 290f);
        helmet._newSeasonOfferChooseButton = AddButton(ground, helmet.NewSeasonOfferChooseButtonClicked, "SHOP_CHOOSE", 290f).SceneObject;
        return helmet;
    }

    /// <summary>Adds a background in the team's colour.</summary>
    private static Image Ground(Component parent, out Image colour)
    {
        Image ground = UiKit.Panel(parent, UiStyle.Raised, name: "Pack");
        colour = UiKit.Shape(ground, UiShapes.Fade, Color.White, "Colour").Fill(4f, 4f, 4f, 4f);
        UiKit.Shape(ground, null, UiStyle.Ink.WithAlpha(0.4f), "Shade").Fill(4f, 4f, 4f, 4f);
        return ground;
    }

    private static ButtonClassic Small(Component parent, string sign, Action pressed)
    {
        Image ring = UiKit.Shape(parent, UiShapes.Ring, UiStyle.Muted, "About");
        UiKit.Text(ring, UiStyle.Action, sign, UiStyle.Text, UiAnchor.MiddleCenter).Fill();
        ButtonClassic button = UiKit.Control<ButtonClassic>(ring).OnClick(pressed).WithTouchArea();
        button.Navigation = ShopTiles.Free;
        return button;
    }

    /// <summary>Adds two buttons and a label in the same place. A pack shows only one of them at a time.</summary>
    private static (SceneObject Buy, SceneObject Free, SceneObject Owned) Buttons(Component ground, IShopPack pack, float width)
    {
        ButtonClassic buy = AddButton(ground, pack.OnBuyButtonClicked, "OFFER_BUY", width);
        ButtonClassic free = AddButton(ground, pack.OnFreeButtonClicked, "OFFER_FREE", width);
        Label owned = UiKit
            .Text(ground, UiStyle.Action, "", UiStyle.Good, UiAnchor.MiddleCenter)
            .At(UiAnchor.BottomRight, -24f, 24f, width, ButtonHeight)
            .WithText("CASHSHOP_CAR_OWNED");
        return (buy.SceneObject, free.SceneObject, owned.SceneObject);
    }

    private static ButtonClassic AddButton(Component ground, Action pressed, string text, float width)
    {
        ButtonClassic button = UiKit
            .Button(ground, "", isMain: true)
            .At(UiAnchor.BottomRight, -24f, 24f, width, ButtonHeight)
            .OnClick(pressed)
            .WithText(text);
        button.Navigation = ShopTiles.Free;
        return button;
    }
}
