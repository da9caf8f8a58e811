using Zorvik.Assets.Ui;
using Zorvik.UI;

namespace Zorvik.Assets.WorldMap;

/// <summary>A strip along the map's lower edge, with hints for keys, and buttons for touch and mouse.</summary>
internal static class MapShortcuts
{
    public const float Height = 88f;

    private const float Size = 64f;
    private const float NameWidth = 190f;
    private const float Gap = 14f;

    public static UIMapShortcuts Add(Canvas screen)
    {
        // The strip stays when the shortcuts are hidden.
        Image strip = UiKit.Shape(screen, null, UiStyle.Ink.WithAlpha(0.9f), "Strip");
        strip.UiRect.Pivot = new Vector2(0.5f, 0f);
        strip.UiRect.Set(Vector2.Zero, new Vector2(1f, 0f), Vector2.Zero, new Vector2(0f, Height));
        strip.BlocksPointers = true;
        UiRect root = UiKit.Box(strip, "Shortcuts").Fill();
        root.SceneObject.SetActive(false);
        root.SceneObject.AddComponent<CanvasGroup>();
        var menu = root.SceneObject.AddComponent<UIMapShortcuts>();
        menu._defaultBehaviourOnEnable = MenuEnableBehaviour.Hide;
        menu._fadeDuration = UiStyle.FadeSeconds;
        HorizontalLayout row = UiKit.Row(root, UiStyle.Gap).At(UiAnchor.MiddleLeft, UiStyle.Margin, 0f, 800f, Height);
        menu._buttonLeague = Sign("League", MapPictures.League, menu.OnButtonLeaguePressed);
        menu._buttonDailyEvent = Sign("Event of the day", MapPictures.Secret, menu.OnButtonDailyEventPressed);
        menu._buttonShop = Sign("Shop", MapPictures.Reward, menu.OnButtonShopPressed);
        Beside(menu._buttonLeague).WithText("LEAGUE_TITLE");
        Label name = Beside(menu._buttonDailyEvent).WithText("MAP_DAILY_OPEN");

        var today = menu._buttonDailyEvent.SceneObject.AddComponent<UIMapShortCutFlashEvent>();
        Graphic face = menu._buttonDailyEvent.TargetGraphic!;
        today._button = menu._buttonDailyEvent;
        today._imageGameMode = UiKit.Shape(face, MapPictures.Kinds.Duel, Color.White, "Kind").Fill();
        today._imageLocked = UiKit.Shape(face, UiShapes.Lock, Color.White, "Lock").At(UiAnchor.BottomRight, 6f, -2f, 28f, 28f);
        today._imageWait = UiKit.Shape(face, MapPictures.Kinds.Cooldown, Color.White, "Rest").Fill();
        today._textCooldown = UiKit.Fit(UiKit.Text(name.Transform.Parent!, UiStyle.Small, "", UiStyle.Gold)).Sized(NameWidth, 26f);
        root.SceneObject.SetActive(true);
        return menu;

        // Keys don't select these buttons, because the shortcuts have keys of their own.
        Button Sign(string name, Sprite look, Action pressed)
        {
            Image place = UiKit.Shape(row, null, Color.Clear, name).Sized(Size + Gap + NameWidth, Height);
            place.BlocksPointers = true;
            var button = place.SceneObject.AddComponent<Button>();
            Image face = UiKit.Shape(place, look, Color.White, "Sign").At(UiAnchor.MiddleLeft, 0f, 0f, Size, Size);
            button._targetGraphic = face;
            button._transition = Transition.SpriteSwap;
            button._navigation = default;
            return button.OnClick(pressed);
        }

        static Label Beside(Button sign)
        {
            VerticalLayout lines = UiKit.Column(sign, 0f, UiAnchor.MiddleLeft).At(UiAnchor.MiddleLeft, Size + Gap, 0f, NameWidth, Height);
            return UiKit.Fit(UiKit.Text(lines, UiStyle.Action, "")).Sized(NameWidth, 36f);
        }
    }
}
