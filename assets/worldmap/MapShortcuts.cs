using Zorvik.Assets.Ui;
using Zorvik.UI;

namespace Zorvik.Assets.WorldMap;

/// <summary>At the map's lower edge, for fingers and the mouse: signs that lead to the league and to the event of the day.</summary>
internal static class MapShortcuts
{
    private const float Size = 108f, Gap = 92f, Edge = 64f, TextWidth = 220f;

    public static UIMapShortcuts Add(Canvas screen)
    {
        UiRect root = UiKit.Box(screen, "Shortcuts").Fill();
        root.SceneObject.SetActive(false);
        root.SceneObject.AddComponent<CanvasGroup>();
        var menu = root.SceneObject.AddComponent<UIMapShortcuts>();
        (menu._defaultBehaviourOnEnable, menu._fadeDuration) = (MenuEnableBehaviour.Hide, UiStyle.FadeSeconds);
        HorizontalLayout row = UiKit.Row(root, Gap).At(UiAnchor.BottomLeft, UiStyle.Margin + 20f, Edge, 800f, Size);
        (menu._buttonLeague, menu._buttonDailyEvent, menu._buttonShop) = (Sign("League", MapPictures.League, menu.OnButtonLeaguePressed),
            Sign("Event of the day", MapPictures.Secret, menu.OnButtonDailyEventPressed), Sign("Shop", MapPictures.Reward, menu.OnButtonShopPressed));
        Below(menu._buttonLeague).Says("LEAGUE_TITLE");
        Below(menu._buttonDailyEvent).Says("MAP_DAILY_OPEN");

        var today = menu._buttonDailyEvent.SceneObject.AddComponent<UIMapShortCutFlashEvent>();
        today._button = menu._buttonDailyEvent;
        today._imageGameMode = UiKit.Shape(today, MapPictures.Kinds.Duel, Color.White, "Kind").Fill();
        today._imageLocked = UiKit.Shape(today, UiShapes.Lock, Color.White, "Lock").At(UiAnchor.BottomRight, 6f, -2f, 44f, 44f);
        today._imageWait = UiKit.Shape(today, MapPictures.Kinds.Cooldown, Color.White, "Rest").Fill();
        today._textCooldown = UiKit.Text(today, UiStyle.Small, "", UiStyle.Gold, UiAnchor.MiddleCenter).At(UiAnchor.MiddleCenter, 0f, Size * 0.5f + 18f, TextWidth, 30f).Shadowed();
        root.SceneObject.SetActive(true);
        return menu;

        // Keys have ways of their own to both.
        Button Sign(string name, Sprite look, Action pressed)
        {
            Image face = UiKit.Shape(row, look, Color.White, name).Sized(Size, Size);
            face.CatchesPointers = true;
            var button = face.SceneObject.AddComponent<Button>();
            (button._targetGraphic, button._transition, button._navigation) = (face, Transition.SpriteSwap, default);
            return button.Calls(pressed);
        }

        static Label Below(Button sign) => MapIcons.AddPlate(sign, Size * 0.5f, UiStyle.Small);
    }
}
