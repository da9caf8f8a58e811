using Zorvik.Assets.Ui;
using Zorvik.Kivo.Elite.UI;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>The popup that explains elite seasons and their tiers.</summary>
internal sealed class ChampionWindow : IMenuArea
{
    public static void AddTo(MenuParts menu) => Add(menu.Popups);

    public static PopupWidget Add(Component popups)
    {
        UiRect root = UiKit.Box(popups, "Champion of the month").Fill();
        root.SceneObject.AddComponent<CanvasGroup>();
        // Keep the object inactive until all fields are set, because EsportsExplanationPopup needs them when it is activated.
        root.SceneObject.SetActive(false);
        var widget = root.SceneObject.AddComponent<PopupWidget>();
        widget._type = PopupType.Esport2020Explanation;
        var popup = root.SceneObject.AddComponent<EsportsExplanationPopup>();
        popup._popupWidget = widget;
        UiRect place = UiKit.Box(root, "Window").Fill();
        widget._modalPanel = place.SceneObject;
        widget._modalPanel.SetActive(false);
        var dialog = new DialogFrame(place, 1100f);
        popup._popupTitleLocalized = dialog.Title.WithText("ELITE_CHAMPION").Localized();
        popup._popupDescription = dialog.Body;
        popup._viewMissionButton = dialog.AddAnswer().WithText("ELITE_CHAMPION_MISSIONS");
        popup._viewMissionLocalizedText = popup._viewMissionButton.Localized();
        popup._closeButton = dialog.AddAnswer(isMain: true).WithText("COMMON_BACK");
        popup._popupTitleText = EliteSeasonWindow.Text("ELITE_CHAMPION");
        popup._viewMissionButtonText = EliteSeasonWindow.Text("ELITE_CHAMPION_MISSIONS");
        popup._popupDescriptionPart1Text = EliteSeasonWindow.Text("ELITE_CHAMPION_SEASON");
        popup._popupDescriptionPart2Text = EliteSeasonWindow.Text("ELITE_CHAMPION_TIERS");
        popup._popupDescriptionPart3Text = EliteSeasonWindow.Text("ELITE_CHAMPION_HELP");
        root.SceneObject.SetActive(true);
        return widget;
    }
}
