/*
 * Turns tab presses into inventory filters and colours the tabs to match. The Show methods pass
 * their filter to ToggleFilter, which has the panel apply it; when the panel raises
 * FilterChangedEvent, OnFilterChanged repaints the tabs from the panel's CurrentFilter. The
 * selection isn't stored here, so the tabs also follow filters that are applied from elsewhere,
 * such as when the menu opens the inventory.
 */
namespace Zorvik.Kivo.ResearchAndDevelopment.UI;

/// <summary>Tabs that sort the inventory. A second press on a tab restores the default order.</summary>
public sealed class RnDInventoryTabs : RnDUIComponent
{
    [Storable]
    public sealed class Tab
    {
        [Authored]
        internal Image _background = null!;

        [Authored]
        internal Label _text = null!;
    }

    /// <summary>Indexed by <see cref="RnDInventoryFilter"/>.</summary>
    [Authored]
    internal Tab[] _tabs = [];

    [Authored]
    internal Color _backgroundColorNormal = Color.Grey;

    [Authored]
    internal Color _foregroundColorNormal = Color.White;

    [Authored]
    internal Color _backgroundColorSelected = Color.Grey;

    [Authored]
    internal Color _foregroundColorSelected = Color.White;

    [Authored]
    internal RndInventoryPanel _inventoryPanel = null!;

    // Bound to the tabs.

    public void ShowPower() => ToggleFilter(RnDInventoryFilter.Power);

    public void ShowAero() => ToggleFilter(RnDInventoryFilter.Aero);

    public void ShowLightweight() => ToggleFilter(RnDInventoryFilter.Lightweight);

    public void ShowHandling() => ToggleFilter(RnDInventoryFilter.Handling);

    public void ShowBraking() => ToggleFilter(RnDInventoryFilter.Braking);

    public void ShowCost() => ToggleFilter(RnDInventoryFilter.Cost);

    protected override void OnEnable()
    {
        _inventoryPanel.FilterChangedEvent += OnFilterChanged;
        // Changes made while the tabs were disabled raised no call here, so the colours are
        // brought up to date at once.
        OnFilterChanged();
    }

    protected override void OnDisable() => _inventoryPanel.FilterChangedEvent -= OnFilterChanged;

    private void ToggleFilter(RnDInventoryFilter filter)
    {
        // Ignores presses during a drag, so that a tab can't re-sort the inventory while a card is
        // in the player's hand.
        if (PerformancePartUIManager.TryGetInstance is { IsPartBeingDragged: true })
            return;
        // With Power active, pressing Power applies None, while pressing Aero switches straight to
        // Aero.
        _inventoryPanel.ApplyFilter(_inventoryPanel.CurrentFilter == filter ? RnDInventoryFilter.None : filter);
    }

    private void OnFilterChanged()
    {
        for (int i = 0; i < _tabs.Length; i++)
        {
            // Compares the array position with the filter's numeric value, so reordering either
            // the tabs or the enum breaks the match. A filter without a tab leaves them all in
            // normal colours.
            bool isSelected = i == (int)_inventoryPanel.CurrentFilter;
            _tabs[i]._background.Color = isSelected ? _backgroundColorSelected : _backgroundColorNormal;
            _tabs[i]._text.Color = isSelected ? _foregroundColorSelected : _foregroundColorNormal;
        }
    }
}
