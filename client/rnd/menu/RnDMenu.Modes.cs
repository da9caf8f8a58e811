/*
 * Switches the page between its main panel and the inventory, and between preview and full use.
 * _currentMode tells which panel is open, and _isEntered tells whether the page has hidden the
 * navigation bar and registered for the back button. OpenInventory also leaves the preview, and
 * CloseInventory returns to the main panel and then to the preview, which uploads the decks.
 * Guards on the two fields make a repeated call to open, close or leave the preview return early.
 */
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;
using Zorvik.Network;

namespace Zorvik.Kivo.ResearchAndDevelopment.UI;

// Opens and closes the page and the inventory.
public sealed partial class RnDMenu
{
    /// <summary>Shows the navigation bar again and keeps the page open as a preview. Uploads the decks if necessary.</summary>
    public void EnterPreviewMode()
    {
        ParentMenu?.ShowNavigator();
        BackButton.TryGetInstance?.UnregisterUser(this);
        // Puts a picked card back before the upload below, so the decks aren't sent while a card
        // is still held.
        PerformancePartUIManager.TryGetInstance?.ReturnPickedPart();
        // Entering the preview again while already in it uploads nothing.
        if (_isEntered)
            UploadDecks();
        _isEntered = false;
        ParentMenu?.KeepSelection();
    }

    /// <summary>
    /// Does nothing without a profile, since the badges need one; _isEntered then stays false, so a
    /// later call can still succeed.
    /// </summary>
    public void LeavePreviewMode()
    {
        if (_isEntered || _profile is not { } profile)
            return;
        _isEntered = true;
        ParentMenu?.HideNavigator();
        BackButton.TryGetInstance?.RegisterUser(this);
        foreach (RnDNotification badge in _notifications)
            badge.Init(profile);
    }

    public void OpenInventory(RnDInventoryFilter filter)
    {
        if (_currentMode == Mode.Inventory)
            return;
        // Set before the calls below, so that code they trigger sees the new mode and a nested
        // OpenInventory returns at the guard.
        _currentMode = Mode.Inventory;
        LeavePreviewMode();
        _mainPanel.SetActive(false);
        _deck.OnInventoryOpened();
        _inventoryPanel.RemoveOutdatedCards();
        _inventoryPanel.SceneObject.SetActive(true);
        _inventoryPanel.ApplyFilter(filter);
        // Raised after the filter is applied, so listeners find the inventory open and sorted.
        _inventoryTabOpenedEvent.Alive?.Invoke(filter);
        ParentMenu?.RefreshSelection();
    }

    // Bound to buttons.

    public void OpenPowerInventory() => OpenInventory(RnDInventoryFilter.Power);

    public void OpenAeroInventory() => OpenInventory(RnDInventoryFilter.Aero);

    public void OpenLightweightInventory() => OpenInventory(RnDInventoryFilter.Lightweight);

    public void OpenHandlingInventory() => OpenInventory(RnDInventoryFilter.Handling);

    public void OpenBraking() => OpenInventory(RnDInventoryFilter.Braking);

    public void OpenCostInventory() => OpenInventory(RnDInventoryFilter.Cost);

    public void OpenNoFilterInventory() => OpenInventory(RnDInventoryFilter.None);

    public void CloseInventory()
    {
        if (_currentMode != Mode.Inventory)
            return;
        ResearchManagerUI.TryGetInstance?.RefreshNewParts();
        // Raised while the mode is still Inventory and the panel is still open; the next call
        // changes both.
        _inventoryTabClosedEvent.Alive?.Invoke();
        OpenMainRDPanel();
        EnterPreviewMode();
        UpdateStats();
        _sendAnalytics = true;
    }

    /// <summary>
    /// Leaves the inventory but doesn't enter the preview, so the navigation bar stays hidden.
    /// CloseInventory does both.
    /// </summary>
    public void OpenMainRDPanel()
    {
        if (_currentMode != Mode.Inventory)
            return;
        _currentMode = Mode.Main;
        _mainPanel.SetActive(true);
        _inventoryPanel.Close();
        _inventoryPanel.SceneObject.SetActive(false);
        if (_profile is { } profile)
            foreach (RnDNotification badge in _notifications)
                badge.Init(profile);
        Refresh();
    }

    // For tutorials.

    /// <summary>Restricts the deck to its first slot.</summary>
    public void LockResearchScreen()
    {
        RnDBigCardPanel.TryGetInstance?.LockBigCard();
        // With 10 sockets, this locks the last 9 and leaves the first one usable.
        foreach (PerformancePartSocketUI socket in _deck.Sockets.Skip(1))
            socket.EnableSilentLock(true);
    }

    public void UnlockResearchScreen()
    {
        RnDBigCardPanel.TryGetInstance?.UnLockBigCard();
        // Covers the first socket too, although LockResearchScreen skips it.
        foreach (PerformancePartSocketUI socket in _deck.Sockets)
            socket.EnableSilentLock(false);
    }

    /// <summary>Uploads the decks if any part was moved or marked as seen since the game was started.</summary>
    /// <param name="isAnswered">If false, the response is ignored, because the menu is being destroyed.</param>
    private void UploadDecks(bool isAnswered = true)
    {
        // Skips the upload if nothing has changed, no player is loaded or GSManager has no
        // instance.
        if (_profile is not { IsDirty: true } || KivoPlayerProfile.Current is not { } player || !GSManager.HasInstance)
            return;
        RnDHelpers.UpdateDeck(player, isAnswered ? OnDecksUploaded : null);
    }

    /// <summary>
    /// Static, so a pending upload doesn't keep the menu alive through this callback. The returned
    /// profile isn't used here; only a failure is logged.
    /// </summary>
    private static void OnDecksUploaded(bool success, RnDProfile? profile)
    {
        if (!success)
            Logger.LogError(nameof(RnDMenu), "Something went wrong while updating rnd profile.");
    }
}
