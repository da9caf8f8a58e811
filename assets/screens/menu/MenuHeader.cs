using Zorvik.Assets.Ui;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Transition.UI;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>The strip on top of the main menu: the player on the left, settings and the way out on the right.</summary>
internal static class MenuHeader
{
    public const float Height = 92f;

    private const float ButtonWidth = 230f, ButtonHeight = 60f;

    public static HorizontalLayout Add(UIMainMenu menu, QuitGamePopup quit)
    {
        UiRect strip = UiKit.Box(menu, "Header");
        strip.Pivot = new Vector2(0.5f, 1f);
        strip.Set(new Vector2(0f, 1f), Vector2.One, Vector2.Zero, new Vector2(0f, Height));
        UiKit.Shape(strip, null, UiStyle.Ink.WithAlpha(0.82f), "Ground").Fill().CatchesPointers = true;
        menu._header = strip.SceneObject.AddComponent<MainMenuHeader>();
        menu._header._player = AddPlayer(strip);
        menu._header._researchPointsText = strip.Counter(Consumable.ResourcePoint).At(UiAnchor.MiddleRight, -725f, 0f, 170f, 46f);
        menu._header._ticketsNumberText = strip.Counter(Consumable.KivoTicket).At(UiAnchor.MiddleRight, -585f, 0f, 120f, 46f);

        HorizontalLayout buttons = UiKit.Row(strip, 16f, UiAnchor.MiddleRight).At(UiAnchor.MiddleRight, -UiStyle.Margin, 0f, 620f, ButtonHeight);
        var options = menu._menuOptionPanel = buttons.SceneObject.AddComponent<MainMenuOptions>();
        Button settings = UiKit.Button(buttons, "").Sized(ButtonWidth, ButtonHeight).Calls(options.OnSettingsButtonPressed).Says("PAUSE_PARAMETERS");
        (options._mainMenu, options._settingsButtonObject) = (menu, settings.SceneObject);
        UiKit.Button(buttons, "").Sized(ButtonWidth, ButtonHeight).Calls(quit.OnConfirm).Says("COMMON_QUIT");
        return buttons;
    }

    private static LoadingScreenPlayerPresentation AddPlayer(UiRect strip)
    {
        UiRect box = UiKit.Box(strip, "Player").At(UiAnchor.MiddleLeft, UiStyle.Margin, 0f, 1000f, Height);
        var player = box.SceneObject.AddComponent<LoadingScreenPlayerPresentation>();
        (player._safetyGoodColor, player._safetyMiddleColor, player._safetyBadColor) = (UiStyle.Good, UiStyle.Gold, UiStyle.Accent);
        player._safetyDarkTextColor = UiStyle.Ink;
        player._helmetImage = UiKit.Shape(box, null, Color.White.WithAlpha(0f), "Helmet").At(UiAnchor.MiddleLeft, 0f, 0f, 76f, 76f);
        player._racingNumberText = UiKit.Text(box, UiStyle.Heading, "", UiStyle.Gold, UiAnchor.MiddleCenter).At(UiAnchor.MiddleLeft, 88f, 0f, 74f, 52f);
        player._flagImage = UiKit.Shape(box, null, Color.White.WithAlpha(0f), "Flag").At(UiAnchor.MiddleLeft, 176f, 0f, 45f, 30f);
        player._playerNameText = UiKit.Fit(UiKit.Text(box, UiStyle.Heading, "")).At(UiAnchor.MiddleLeft, 240f, 0f, 330f, 52f);
        UiKit.Text(box, UiStyle.Small, "", UiStyle.Quiet).At(UiAnchor.MiddleLeft, 596f, 0f, 84f, 36f).Says("LOADING_CUPS");
        player._cupValueText = UiKit.Text(box, UiStyle.Action, "", UiStyle.Gold).At(UiAnchor.MiddleLeft, 688f, 0f, 90f, 38f);
        UiKit.Text(box, UiStyle.Small, "", UiStyle.Quiet).At(UiAnchor.MiddleLeft, 786f, 0f, 104f, 36f).Says("LOADING_SAFETY");
        player._safetyBG = UiKit.Panel(box, UiStyle.Quiet, UiStyle.Slant, name: "Safety").At(UiAnchor.MiddleLeft, 900f, 0f, 78f, 38f);
        player._safetyValueText = UiKit.Text(player._safetyBG, UiStyle.Action, "?", UiStyle.Ink, UiAnchor.MiddleCenter).Fill();
        return player;
    }
}
