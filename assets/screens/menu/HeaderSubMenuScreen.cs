using Zorvik.Assets.Ui;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>A menu with the functions of the header, for players who use keys or a gamepad.</summary>
internal sealed class HeaderSubMenuScreen : ContentPiece
{
    public override void Build(ContentOutput content)
    {
        var menu = UiKit.Root<UIHeaderSubMenu>("Header's menu");
        menu._defaultBehaviourOnEnable = MenuEnableBehaviour.Hide;
        menu._fadeDuration = UiStyle.FadeSeconds;
        var side = new SideFrame(menu, "MAP_TITLE");
        menu._socialButton = side.Button("FRIENDS_TITLE", menu.OnSocialButtonPressed);
        menu._achievementsButton = side.Button("ACHIEVEMENTS", menu.OnAchievementsButtonPressed);
        menu._buttons =
        [
            menu._socialButton,
            menu._achievementsButton,
            side.Button("SHOP_PAGE", menu.OnAddGoldButtonPressed),
            side.Button("PAUSE_PARAMETERS", menu.OnParametersButtonPressed),
            side.Button("PAUSE_MAIN_MENU", menu.OnTitleScreenButtonPressed, isMain: true),
        ];
        content.Bundle(UIHeaderMenu.SubMenuPath, menu.SceneObject);
    }
}
