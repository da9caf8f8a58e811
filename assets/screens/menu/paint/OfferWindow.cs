using Zorvik.Assets.Shop;
using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.Kivo.Customization.UI;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Shop;
using Zorvik.Kivo.Shop.UI;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>The window in which the player accepts or declines an offer.</summary>
internal sealed class OfferWindow : IMenuArea, IScreenTexts
{
    private const float Width = 900f;
    private const float PictureHeight = 190f;

    public static GameText[] Texts =>
        [
            new("OFFER_LIVERY", "New livery", "Nouvelle livrée", "Neues Design", "Nueva decoración", "Nuova livrea"),
            new("OFFER_STICKER", "New sticker", "Nouvel autocollant", "Neuer Aufkleber", "Nueva pegatina", "Nuovo adesivo"),
            new("OFFER_SKIP", "Skip mission", "Passer la mission", "Mission überspringen", "Saltar la misión", "Salta la missione"),
            new(
                "OFFER_SKIP_ABOUT",
                "You get another daily mission right away. Your progress in this one is lost.",
                "Une autre mission du jour la remplace tout de suite. Votre progression dans celle-ci est perdue.",
                "Sofort kommt eine andere Mission des Tages an ihre Stelle. Dein Fortschritt in dieser geht verloren.",
                "Otra misión del día ocupa su lugar al instante. Lo que llevas hecho en esta se pierde.",
                "Un'altra missione del giorno prende subito il suo posto. I progressi fatti in questa vanno persi."
            ),
            new("OFFER_BUY", "Buy", "Acheter", "Kaufen", "Comprar", "Compra"),
            new("OFFER_FREE", "Get it", "Récupérer", "Annehmen", "Recibir", "Ricevi"),
            new("OFFER_OWNED", "You already own this.", "Déjà à vous.", "Gehört dir schon.", "Ya es tuyo.", "È già tuo."),
        ];

    public static void AddTo(MenuParts menu)
    {
        UiRect root = UiKit.Box(menu.Popups, "Offer").Fill();
        root.SceneObject.AddComponent<CanvasGroup>();
        var window = root.SceneObject.AddComponent<PopupWidget>();
        var popup = root.SceneObject.AddComponent<ShopPopup>();
        UiRect stage = UiKit.Box(root, "Window").Fill();
        window._modalPanel = stage.SceneObject;
        window._modalPanel.SetActive(false);
        window._type = PopupType.Shop;
        window._showCommonUI = true;
        popup._window = window;
        popup._liveryPurchaseTitle = new LocalizedString("OFFER_LIVERY");
        popup._stickerPurchaseTitle = new LocalizedString("OFFER_STICKER");
        popup._missionSkipPurchaseTitle = new LocalizedString("OFFER_SKIP");
        popup._helmetPurchaseTitle = new LocalizedString("PROFILE_HELMET");

        UiRect single = UiKit.Box(stage, "One offer").Fill();
        popup._singlePackLayer = single.SceneObject;
        var dialog = new DialogFrame(single, Width);
        popup._title = dialog.Title;
        dialog.AddAnswer(popup.Hide, isMain: true).WithText("COMMON_BACK");
        ButtonClassic buy = dialog.AddAnswer(popup.OnButtonClicked).WithText("OFFER_BUY");
        ButtonClassic free = dialog.AddAnswer(popup.OnFreeButtonClicked).WithText("OFFER_FREE");
        popup._buyButtonObject = buy.SceneObject;
        popup._freeButtonObject = free.SceneObject;
        dialog.Cross(popup.Hide);
        popup._contents = new IShopPopupContent?[(int)ShopContentType.Count];
        popup._contents[(int)ShopContentType.Livery] = AddContent<LiveryPackContent>(dialog, "Livery", buy);
        popup._contents[(int)ShopContentType.Sticker] = AddContent<StickerPackContent>(dialog, "Sticker", buy);
        ShopPopups.Add(popup, dialog.Content, stage);
        popup._price = UiKit
            .Text(dialog.Content, UiStyle.Heading, "", UiStyle.Gold, UiAnchor.MiddleCenter)
            .Sized(height: 56f)
            .WithText("GPEVENTS_UNLOCK_FOR")
            .Localized();
        ((ShopPopupLeaguePackContent)popup._contents[(int)ShopContentType.LeaguePack]!)._priceLabel = popup._price.GetComponent<Label>();
    }

    private static T AddContent<T>(DialogFrame dialog, string name, Button buy)
        where T : ICustoPackContent, new()
    {
        VerticalLayout column = UiKit.Column(dialog.Content);
        column.SceneObject.Name = name;
        T content = column.SceneObject.AddComponent<T>();
        Image ground = UiKit.Panel(column, Color.FromHex(0x5A6893), UiStyle.Slant, name: "Ground").Sized(height: PictureHeight);
        content._stickerPreview = UiKit.Shape(ground, null, Color.White, "Picture").Fill(30f, 16f, 30f, 16f);
        content._stickerPreview.KeepsAspectRatio = true;
        content._name = UiKit.Text(column, UiStyle.WindowTitle, "", alignment: UiAnchor.MiddleCenter).Sized(height: 76f);
        content._buyButton = buy.SceneObject;
        content._ownedText = UiKit
            .Text(column, UiStyle.Plain, "", UiStyle.Good, UiAnchor.MiddleCenter)
            .Sized(height: 40f)
            .WithText("OFFER_OWNED")
            .SceneObject;
        column.SceneObject.SetActive(false);
        return content;
    }
}
