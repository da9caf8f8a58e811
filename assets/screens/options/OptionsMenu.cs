using Zorvik.Assets.Social;
using Zorvik.Assets.Ui;
using Zorvik.UI;
using SocialPanel = SocialGameplay.SocialPanel;

namespace Zorvik.Assets.Screens;

/// <summary>The options menu that opens from the header of scenes such as the world map.</summary>
internal sealed class OptionsMenu : ContentPiece
{
    private const float HalfWidth = (SideFrame.Width - UiStyle.Gap) * 0.5f;
    private const float LineHeight = 6f;
    private const float FlagsLeft = 900f;
    private const float FlagsWidth = 960f;

    public override void Build(ContentOutput content)
    {
        var menu = UiKit.Root<UIOptionMenu>("Options");
        menu._defaultBehaviourOnEnable = MenuEnableBehaviour.Hide;
        menu._fadeDuration = UiStyle.FadeSeconds;
        var side = new SideFrame(menu, "PAUSE_PARAMETERS");
        HorizontalLayout tabs = UiKit.Row(side.Column).Sized(height: UiStyle.ButtonHeight);
        menu._panels = [SettingsMenu.AddRace(AddPage(UiAnchor.MiddleLeft)), SoundSettings.Add(AddPage(UiAnchor.MiddleRight))];
        string[] names = ["OPTIONS_VIEW", "OPTIONS_SOUND"];
        for (int i = 0; i < names.Length; i++)
        {
            menu._panels[i]._tab = UiKit
                .Button(tabs, "")
                .Sized(HalfWidth, UiStyle.ButtonHeight)
                .OnClick(menu.OnTabPressed, i)
                .WithText(names[i]);
        }
        // The flags have a parent of their own, because a menu activates its direct children.
        FlagsPanel flags = FlagsPage.Add(UiKit.Box(menu, "Beside").Fill(left: FlagsLeft), FlagsWidth);
        flags.SceneObject.SetActive(false);
        menu._panels.Add(flags);
        side.Button("PROFILE_FLAG", menu.ShowFlags);
        // At the bottom, because most players have no club.
        ButtonClassic clubTab = side.Button("SETTINGS_CLUB", menu.ShowClub);
        SocialPanel club = FriendsScreens.AddOptions(UiKit.Column(side.Column, UiStyle.Gap));
        club._tab = clubTab;
        menu._panels.Add(club);
        side.Button("COMMON_BACK", menu.OnBackPressed, isMain: true);
        menu._panelNavigationOrder = [.. menu._panels.Select(static panel => panel.Category)];
        content.Bundle(UIHeaderMenu.OptionMenuPath, menu.SceneObject);

        // The line below the tab is only visible with its page.
        VerticalLayout AddPage(UiAnchor tab)
        {
            VerticalLayout page = UiKit.Column(side.Column, UiStyle.Gap);
            UiKit.Shape(UiKit.Box(page, "Mark").Sized(height: LineHeight), null, UiStyle.Accent).At(tab, 0f, 0f, HalfWidth, LineHeight);
            return page;
        }
    }
}
