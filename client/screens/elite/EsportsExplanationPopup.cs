/*
 * Fills and wires the popup that explains the elite seasons. OnWake ties SetupUI to the popup's
 * show event and ResetUI to its hide event, so the buttons have listeners only while the popup is
 * shown. Both buttons end by hiding the popup widget, and the mission button first moves the main
 * menu to the challenges page.
 */
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Kivo.Elite.UI;

/// <summary>Explains how elite seasons and their tiers work, and has a button that opens the missions.</summary>
public sealed class EsportsExplanationPopup : Component
{
    [Authored]
    internal PopupWidget _popupWidget = null!;

    [Authored]
    internal Button _closeButton = null!;

    [Authored]
    internal Button _viewMissionButton = null!;

    [Authored]
    internal LocalizedRichText _viewMissionLocalizedText = null!;

    [Authored]
    internal LocalizedRichText _popupTitleLocalized = null!;

    [Authored]
    internal Label _popupDescription = null!;

    [Authored]
    internal LocalizedString _popupTitleText = new();

    [Authored]
    internal LocalizedString _viewMissionButtonText = new();

    [Authored]
    internal LocalizedString _popupDescriptionPart1Text = new();

    [Authored]
    internal LocalizedString _popupDescriptionPart2Text = new();

    [Authored]
    internal LocalizedString _popupDescriptionPart3Text = new();

    public void SetupUI()
    {
        // Makes the setup repeatable: after two show events without a hide between them, a press
        // still runs its handler once.
        ResetUI();
        // The button and the title get the identifier of their text, while the description is
        // composed from three texts and so is written as a finished string.
        _viewMissionLocalizedText.SetUniqueId(_viewMissionButtonText.Identifier);
        _viewMissionButton.Clicked.AddListener(OpenMissionMenu);
        _closeButton.Clicked.AddListener(ClosePopup);
        _popupTitleLocalized.SetUniqueId(_popupTitleText.Identifier);
        SetupPopupDescription();
    }

    /// <summary>
    /// Reads the three texts at the time of the call and separates them with blank lines. The
    /// result stays until the next call, which comes with the next show event.
    /// </summary>
    public void SetupPopupDescription() =>
        _popupDescription.Text =
            $"{_popupDescriptionPart1Text.Text}\n\n{_popupDescriptionPart2Text.Text}\n\n{_popupDescriptionPart3Text.Text}\n\n";

    public void ResetUI()
    {
        _viewMissionButton.Clicked.RemoveListener(OpenMissionMenu);
        _closeButton.Clicked.RemoveListener(ClosePopup);
    }

    public void OpenMissionMenu()
    {
        // If there is no navigator, the page doesn't change but the popup still closes.
        MainMenuNavigator.TryGetInstance?.SwapNavigatorFocus(MainMenuPage.Challenges);
        _popupWidget.Hide();
    }

    public void ClosePopup() => _popupWidget.Hide();

    protected override void OnWake()
    {
        // These subscriptions last as long as the component, unlike the button listeners, and
        // OnDestroy undoes them.
        _popupWidget.ShowPopupEvent += SetupUI;
        _popupWidget.HidePopupEvent += ResetUI;
    }

    protected override void OnDestroy()
    {
        // The widget may be missing or already destroyed at this point, and then there is nothing
        // to unsubscribe from.
        if (_popupWidget == null)
            return;
        _popupWidget.ShowPopupEvent -= SetupUI;
        _popupWidget.HidePopupEvent -= ResetUI;
    }
}
