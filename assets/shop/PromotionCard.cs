using Zorvik.Assets.Screens;
using Zorvik.Assets.Ui;
using Zorvik.Kivo.Shop;
using Zorvik.UI;

namespace Zorvik.Assets.Shop;

/// <summary>A card on the menu's first page that shows the shop's temporary discounts, one after another.</summary>
internal sealed class PromotionCard : IMenuArea
{
    public static void AddTo(MenuParts menu)
    {
        UiRect place = UiKit.Box(DuelPages.FindNewsPlace(menu.Menu, 0), "Cheaper").Fill();
        var card = place.SceneObject.AddComponent<PromoTimerButton>();
        Image ground = UiKit.Panel(place, UiStyle.Panel.WithAlpha(0.92f), UiStyle.Slant, name: "Card").Fill();
        card._mainContainer = ground.SceneObject;
        ButtonClassic button = UiKit.Control<ButtonClassic>(ground).OnClick(card.OnPromoButtonClicked);
        card._promoButton = button;
        UiRect face = UiKit.Box(ground, "Face").Fill();
        card._transitionFader = face.SceneObject.AddComponent<CanvasGroup>();
        card._promoDisplayers = new SceneObject?[(int)ShopContentType.Count];
        Add(ShopContentType.PerformancePartsPack, "CASHSHOP_PARTBOX", "PARTBOX");
        Add(ShopContentType.ResourcePack, "CASHSHOP_CONTENT_RESOURCEPOINTS", "Points2");
        Add(ShopContentType.CreditPack, "CASHSHOP_CONTENT_KIVOCREDITS", "Tickets2");
        Add(ShopContentType.LeaguePack, "CASHSHOP_LEAGUEPACK", "PARTCRATE");
        Add(ShopContentType.CarPack, "PROMO_CARS", "PARTTRUCK");
        Add(ShopContentType.NewSeasonOffer, "SHOP_NEW_SEASON", "PARTCRATE");
        UiRect teams = UiKit.Box(face, "Team").Fill();
        card._carPromoImage = UiKit.Shape(teams, null, Color.White, "Car").At(UiAnchor.MiddleRight, -20f, 0f, 190f, 110f);
        card._carPromoImage.KeepsAspectRatio = true;
        card._carPromoText = Title(teams);
        card._promoDisplayers[(int)ShopContentType.TeamPack] = teams.SceneObject;
        Image less = UiKit.Panel(face, UiStyle.Gold, UiStyle.Slant, name: "Less").At(UiAnchor.BottomLeft, 26f, 18f, 104f, 48f);
        card._promoAmount = UiKit.Text(less, UiStyle.Action, "", UiStyle.Ink, UiAnchor.MiddleCenter).Fill();
        card._remainingTime = UiKit.Fit(UiKit.Text(face, UiStyle.Small, "")).At(UiAnchor.BottomLeft, 146f, 22f, 130f, 40f);
        card._alertTimeColor = UiStyle.AccentBright;
        ground.SceneObject.SetActive(false);
        UiRect drawer = UiKit.Box(place, "Drawer");
        drawer.SceneObject.SetActive(false);
        card._newSeasonPopup = SeasonPopups.MakeCarConversion(drawer);

        void Add(ShopContentType type, string text, string picture)
        {
            UiRect display = UiKit.Box(face, $"{type}").Fill();
            ShopTiles.Still(display, ShopPictures.PathOf(picture)).At(UiAnchor.MiddleRight, -20f, 0f, 150f, 104f);
            Title(display).WithText(text);
            card._promoDisplayers[(int)type] = display.SceneObject;
            display.SceneObject.SetActive(false);
        }

        static Label Title(Component parent) =>
            UiKit.Fit(UiKit.Text(parent, UiStyle.Action, "")).At(UiAnchor.TopLeft, 34f, -18f, 220f, 50f);
    }
}
