/*
 * Clones the settings widget on the first Show and reuses that instance afterwards. Each Show
 * deactivates the listed objects and subscribes to the widget's HidePopupEvent, whose handler
 * activates them again and unsubscribes.
 */
namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>Creates the settings when the player first opens them. Hides other objects while the settings are shown.</summary>
public sealed class SettingsWidgetWrapper : Component
{
    [Authored]
    internal SettingsWidget _settingsWidgetTemplate = null!;

    [Authored]
    internal Transform _parentCanvas = null!;

    /// <summary>Indexes of pages that aren't available here.</summary>
    [Authored]
    internal List<int> _pagesIndexToDisable = [2, 3];

    [Authored]
    internal List<SceneObject> _toDisableDuringDisplay = [];

    private SettingsWidget? _widget;

    public void Show()
    {
        if (_widget == null)
        {
            _widget = Clone(_settingsWidgetTemplate, _parentCanvas);
            _widget.SceneObject.SetActive(true);
            // Comes after the activation because SlideShowPrefilled.OnWake restores all pages;
            // waking later would undo the removal.
            _widget.RemoveSlides(_pagesIndexToDisable);
        }
        SetOthersActive(false);
        _widget.Show();
        _widget.HidePopupEvent += OnHide;
    }

    public void Hide()
    {
        if (_widget != null)
            _widget.Hide();
    }

    private void OnHide()
    {
        // The widget is kept after closing and Show subscribes anew, so handlers left in place
        // would add up.
        _widget!.HidePopupEvent -= OnHide;
        SetOthersActive(true);
    }

    private void SetOthersActive(bool areActive)
    {
        foreach (SceneObject other in _toDisableDuringDisplay)
            if (other != null)
                other.SetActive(areActive);
    }
}
