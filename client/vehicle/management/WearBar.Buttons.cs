/*
 * Holds the repair controls of the bar and reports their presses. Each press method invokes the
 * matching listener list, which other code fills through the public events. The show methods set
 * the visibility of the parts through one shared helper, which accepts a part that was left
 * unassigned. Nothing here repairs the car or changes the displayed wear.
 */
using Zorvik.UI;

// Buttons for repairing a car.
public abstract partial class WearBar
{
    [Authored]
    internal Button? _fastTrackButton;

    [Authored]
    internal Button? _quickRepairButton;

    [Authored]
    internal Label? _fastTrackCost;

    [Authored]
    internal Label? _quickRepairCost;

    [Authored]
    internal LocalizedRichText? _quickRepairLocalizedText;

    [Authored]
    internal Image? _informationPanel;

    private Listeners<Action> _fastTrackButtonPressed;
    private Listeners<Action> _watchAdsButtonPressed;
    private Listeners<Action> _quickRepairButtonPressed;

    public event Action FastTrackButtonPressedEvent
    {
        add => _fastTrackButtonPressed.Add(value);
        remove => _fastTrackButtonPressed.Remove(value);
    }

    public event Action WatchAdsButtonPressedEvent
    {
        add => _watchAdsButtonPressed.Add(value);
        remove => _watchAdsButtonPressed.Remove(value);
    }

    public event Action QuickRepairButtonPressedEvent
    {
        add => _quickRepairButtonPressed.Add(value);
        remove => _quickRepairButtonPressed.Remove(value);
    }

    public Button? FastTrackButton => _fastTrackButton;
    public Button? QuickRepairButton => _quickRepairButton;

    // Bound to the buttons.

    public void OnInstantRepairButtonPressed() => _fastTrackButtonPressed.Alive?.Invoke();

    public void OnWatchAdsButtonPressed() => _watchAdsButtonPressed.Alive?.Invoke();

    public void OnQuickRepairButtonPressed() => _quickRepairButtonPressed.Alive?.Invoke();

    public void ShowFastTrackButton(bool enabled) => Show(_fastTrackButton, enabled);

    /// <summary>Shows or hides the button for a quick repair. It stays hidden while the game doesn't allow repairs.</summary>
    public void ShowQuickRepairButton(bool enabled, bool forceHideInfoPanel)
    {
        // Without a GameManager the left side is null, and null == true is false, so the button is
        // hidden as if the permission were missing. The cost and the text below follow this
        // combined result, not the caller's argument.
        enabled &= GameManager.TryGetInstance?.HasPermissions(GamePermissionFlags.QuickRepairButtonWorks) == true;
        Show(_quickRepairButton, enabled);
        Show(_quickRepairCost, enabled);
        if (_quickRepairLocalizedText != null)
            _quickRepairLocalizedText.SetUniqueId(enabled ? RepairNeededLocalizedId : NoRepairNeededLocalizedId);
        // The panel depends on its own flag alone, so it can be visible while the button is
        // hidden.
        Show(_informationPanel, !forceHideInfoPanel);
    }

    private static void Show(Component? part, bool isShown)
    {
        // Compares the part's own flag first, so repeated calls with the same value don't touch
        // the object.
        if (part != null && part.SceneObject.ActiveSelf != isShown)
            part.SceneObject.SetActive(isShown);
    }
}
