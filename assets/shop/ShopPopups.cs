using Zorvik.Assets.Ui;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Shop;
using Zorvik.Kivo.Shop.UI;
using Zorvik.UI;

namespace Zorvik.Assets.Shop;

/// <summary>The window that tells more about an offer of the shop.</summary>
internal static class ShopPopups
{
    private const float Width = 1240f, Height = 800f, RoomHeight = 480f;

    public static void Add(UiRect popups)
    {
        UiRect root = UiKit.Box(popups, "Offer").Fill();
        root.SceneObject.AddComponent<CanvasGroup>();
        PopupWidget window = root.SceneObject.AddComponent<PopupWidget>();
        (window._showCommonUI, window._type) = (true, PopupType.Shop);
        UiRect room = UiKit.Box(root, "Window").Fill();
        (window._modalPanel = room.SceneObject).SetActive(false);
        var popup = root.SceneObject.AddComponent<ShopPopup>();
        popup._window = window;
        var frame = new WindowFrame(room, "", popup.Hide, Width, Height);
        popup._title = frame.Title;
        UiRect contents = UiKit.Box(frame.Content, "About").Sized(height: RoomHeight);
        popup._contents = new IShopPopupContent?[(int)ShopContentType.Count];
        popup._contents[(int)ShopContentType.SeasonPass] = AddPass(contents);
        popup._contents[(int)ShopContentType.PerformancePartsPack] = AddParts(contents);
        popup._noThanksButton = frame.Answer(popup.Hide).Says("SHOP_NO_THANKS").SceneObject;
        popup._freeButtonObject = frame.Answer(popup.OnFreeButtonClicked, isMain: true).Says("SHOP_TAKE").SceneObject;
        ButtonClassic buy = frame.Answer(popup.OnButtonClicked, isMain: true);
        popup._price = buy.Words();
        (popup._buyButtonObject, window._defaultSelectable) = (buy.SceneObject, buy.SceneObject);
    }

    private static ShopPopupSeasonPassContent AddPass(UiRect contents)
    {
        UiRect place = UiKit.Box(contents, "Season pass").Fill();
        var pass = place.SceneObject.AddComponent<ShopPopupSeasonPassContent>();
        pass._logoEvent = ShopTiles.Picture(place, 330f, 140f).At(UiAnchor.TopRight, 0f, 0f, 330f, 140f);
        pass._endRewardFactorImageText = UiKit.Text(place, new TypeStyle(UiStyle.Digits, 150f), "", UiStyle.Gold, UiAnchor.MiddleCenter).At(UiAnchor.MiddleRight, 0f, -50f, 330f, 190f);
        pass._eventTitle = UiKit.Fit(UiKit.Text(place, UiStyle.Heading, "", UiStyle.Gold)).At(UiAnchor.TopLeft, 0f, 0f, 740f, 56f);
        (pass._firstBulletText, pass._firstBulletSubText) = Line(0, "GP_PASS_NOW");
        (pass._unlockAllGpText, pass._unlockAllGpSubText) = Line(1, "GP_PASS_ALL");
        (pass._endRewardFactorText, pass._endRewardFactorSubText) = Line(2, "GP_PASS_END");
        pass._timerText = UiKit.Text(place, UiStyle.Plain, "", UiStyle.Quiet).At(UiAnchor.BottomLeft, 0f, 0f, 900f, 40f).Says("SHOP_PASS_ENDS").Localized();
        place.SceneObject.SetActive(false);
        return pass;

        (LocalizedRichText Text, LocalizedRichText More) Line(int row, string text)
        {
            Image ground = UiKit.Panel(place, UiStyle.Ink.WithAlpha(0.5f), UiStyle.Slant, name: text).At(UiAnchor.TopLeft, 10f, -72f - row * 118f, 760f, 104f);
            return (UiKit.Fit(UiKit.Text(ground, UiStyle.Action, "")).At(UiAnchor.TopLeft, 34f, -10f, 690f, 44f).Says(text).Localized(),
                UiKit.Fit(UiKit.Text(ground, UiStyle.Small, "", UiStyle.Quiet)).At(UiAnchor.BottomLeft, 34f, 12f, 690f, 34f).Says(text + "_MORE").Localized());
        }
    }

    private static ShopPopupPerfPartsPackContent AddParts(UiRect contents)
    {
        UiRect place = UiKit.Box(contents, "Parts").Fill();
        var parts = place.SceneObject.AddComponent<ShopPopupPerfPartsPackContent>();
        parts._icon = ShopTiles.Picture(place, 360f, 248f).At(UiAnchor.TopCenter, 0f, 0f, 360f, 248f);
        parts._cards = ShopTiles.Cards(place, 108f, 144f).At(UiAnchor.BottomCenter, 0f, 24f, 900f, 150f);
        parts._cards.GetComponent<HorizontalLayout>()!.ChildAlignment = UiAnchor.MiddleCenter;
        place.SceneObject.SetActive(false);
        return parts;
    }
}
