using Zorvik.Assets.Ui;
using Zorvik.Kivo.Shop;
using Zorvik.Kivo.Shop.UI;
using Zorvik.UI;

namespace Zorvik.Assets.Shop;

/// <summary>What the window with an offer says about passes and packs of the shop.</summary>
internal static class ShopPopups
{
    private const float PassHeight = 440f, PartsHeight = 400f, LineWidth = 540f, SideWidth = 210f;

    public static void Add(ShopPopup popup, Component window)
    {
        popup._contents[(int)ShopContentType.SeasonPass] = AddPass(window);
        popup._contents[(int)ShopContentType.PerformancePartsPack] = AddParts(window);
    }

    private static ShopPopupSeasonPassContent AddPass(Component window)
    {
        UiRect place = UiKit.Box(window, "Season pass").Sized(height: PassHeight);
        var pass = place.SceneObject.AddComponent<ShopPopupSeasonPassContent>();
        pass._logoEvent = ShopTiles.Picture(place, SideWidth, 120f).At(UiAnchor.TopRight, 0f, 0f, SideWidth, 120f);
        pass._endRewardFactorImageText = UiKit.Text(place, new TypeStyle(UiStyle.Digits, 120f), "", UiStyle.Gold, UiAnchor.MiddleCenter).At(UiAnchor.MiddleRight, 0f, -30f, SideWidth, 150f);
        pass._eventTitle = UiKit.Fit(UiKit.Text(place, UiStyle.Heading, "", UiStyle.Gold)).At(UiAnchor.TopLeft, 0f, 0f, LineWidth, 52f);
        (pass._firstBulletText, pass._firstBulletSubText) = Line(0, "GP_PASS_NOW");
        (pass._unlockAllGpText, pass._unlockAllGpSubText) = Line(1, "GP_PASS_ALL");
        (pass._endRewardFactorText, pass._endRewardFactorSubText) = Line(2, "GP_PASS_END");
        pass._timerText = UiKit.Text(place, UiStyle.Plain, "", UiStyle.Quiet).At(UiAnchor.BottomLeft, 0f, 0f, 760f, 36f).Says("SHOP_PASS_ENDS").Localized();
        place.SceneObject.SetActive(false);
        return pass;

        (LocalizedRichText Text, LocalizedRichText More) Line(int row, string text)
        {
            Image ground = UiKit.Panel(place, UiStyle.Ink.WithAlpha(0.5f), UiStyle.Slant, name: text).At(UiAnchor.TopLeft, 8f, -62f - row * 110f, LineWidth, 98f);
            return (UiKit.Fit(UiKit.Text(ground, UiStyle.Action, "")).At(UiAnchor.TopLeft, 30f, -8f, LineWidth - 60f, 42f).Says(text).Localized(),
                UiKit.Fit(UiKit.Text(ground, UiStyle.Small, "", UiStyle.Quiet)).At(UiAnchor.BottomLeft, 30f, 10f, LineWidth - 60f, 32f).Says(text + "_MORE").Localized());
        }
    }

    private static ShopPopupPerfPartsPackContent AddParts(Component window)
    {
        UiRect place = UiKit.Box(window, "Parts").Sized(height: PartsHeight);
        var parts = place.SceneObject.AddComponent<ShopPopupPerfPartsPackContent>();
        parts._icon = ShopTiles.Picture(place, 320f, 220f).At(UiAnchor.TopCenter, 0f, 0f, 320f, 220f);
        parts._cards = ShopTiles.Cards(place, 108f, 144f).At(UiAnchor.BottomCenter, 0f, 8f, 700f, 150f);
        parts._cards.GetComponent<HorizontalLayout>()!.ChildAlignment = UiAnchor.MiddleCenter;
        place.SceneObject.SetActive(false);
        return parts;
    }
}
