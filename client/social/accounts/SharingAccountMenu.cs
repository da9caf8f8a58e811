/*
 * Fills the menu with two saves and turns a button press into a confirmed choice. Initialize has
 * to come first, because it stores the account and the callback that the exit needs. A press
 * remembers the choice and opens a confirmation dialog; only confirming it unloads the menu and
 * passes the choice on. An explanation panel can cover the choices meanwhile.
 */
using MessageBoard;
using Social;
using SocialGameplay;
using Zorvik.Localization;
using Zorvik.UI;

/// <summary>
/// Shows the save on this device and the save of the social account. The player chooses one of them, or doesn't connect the account.
/// </summary>
public sealed class SharingAccountMenu : IMenu
{
    /// <summary>
    /// Placeholder in the localized texts. The icon of the network takes its place in the
    /// description and in the body of the dialogs.
    /// </summary>
    private const string SocialNetwork = "%%socialNetwork%%";

    /// <summary>
    /// Needs an entry for each exit state, since the lookup throws for a missing key.
    /// </summary>
    private static readonly Dictionary<ExitState, string> ConfirmDialogIds = new()
    {
        [ExitState.KeepLocalSave] = "SHARINGACCOUNT_KEEPLOCALSAVE",
        [ExitState.ImportCloudSave] = "SHARINGACCOUNT_IMPORTCLOUDSAVE",
        [ExitState.DontConnect] = "SHARINGACCOUNT_DONTCONNECT",
    };

    [Authored]
    internal LocalizedRichText _menuDescription = null!;

    [Authored]
    internal ISavePanelThumbnail _localSaveSummarize = null!;

    [Authored]
    internal ISavePanelThumbnail _distantSaveSummarize = null!;

    [Authored]
    internal SceneObject _informationsPanel = null!;

    /// <summary>The part of the menu that can't be used while the explanation is open.</summary>
    [Authored]
    internal CanvasGroup _choices = null!;

    [Authored]
    internal Button _informationsButton = null!;

    [Authored]
    internal Button _informationsOkButton = null!;

    private QuorSocialStatusUserIdTaken? _accountDisplayed;
    /// <summary>
    /// The choice of the latest button press. It counts only once the dialog is confirmed.
    /// </summary>
    private ExitState _exitState = ExitState.DontConnect;
    private SocialType _socialType;
    private Action<ExitState, QuorSocialStatusUserIdTaken>? _menuExitCallback;

    public enum ExitState
    {
        KeepLocalSave = 0,
        ImportCloudSave = 1,
        DontConnect = 2,
    }

    public bool IsInfoShown => _informationsPanel.ActiveSelf;

    /// <summary>
    /// Without an account nothing changes. Without an operation the network of the previous call is
    /// kept.
    /// </summary>
    public void Initialize(
        QuorSocialStatusUserIdTaken? accountToDisplay,
        ConnectionOperation? connectionOperation,
        Action<ExitState, QuorSocialStatusUserIdTaken> menuExitCallback
    )
    {
        if (accountToDisplay is null)
            return;
        // Stored before the managers are looked up, so the buttons can still report a choice if
        // the texts and saves can't be shown.
        _accountDisplayed = accountToDisplay;
        _menuExitCallback = menuExitCallback;
        _socialType = connectionOperation?.SocialType ?? _socialType;
        if (SocialGameplayManager.TryGetInstance is not { } networks || GameManager.TryGetInstance is not { } game)
            return;
        _menuDescription.AddReplacementString(SocialNetwork, networks.GetSocialTypeIcon(_socialType));
        if (game.PlayerProfile is not { } player)
        {
            Logger.LogError(nameof(SharingAccountMenu), "Player profile cast failed");
            return;
        }
        _localSaveSummarize.Display(player);
        _distantSaveSummarize.Display(accountToDisplay);
        // The portrait comes through a callback, so the menu can be visible before it has one.
        networks.GetSocialAPI(_socialType)?.GetImage(ShowPortrait, -1, -1);
    }

    // Bound to the buttons.

    public void OnLocalSaveButtonPressed() => HandleMenuExitButtons(ExitState.KeepLocalSave);

    public void OnCloudSaveButtonPressed() => HandleMenuExitButtons(ExitState.ImportCloudSave);

    public void OnDontConnectButtonPressed() => HandleMenuExitButtons(ExitState.DontConnect);

    public void OnInformationsButtonPressed() => ShowInfo(true);

    public void OnInformationsOkButtonPressed() => ShowInfo(false);

    protected override void OnDestroy()
    {
        base.OnDestroy();
        // A confirmation dialog can outlive the menu. With these fields cleared, confirming it
        // does nothing.
        _accountDisplayed = null;
        _menuExitCallback = null;
    }

    private void ShowInfo(bool isExplaining)
    {
        _informationsPanel.SetActive(isExplaining);
        _choices.Interactable = !isExplaining;
        // Moves the selection to the button that fits the new state, so that a player without a
        // pointer isn't left on a choice that is disabled.
        SetCurrentSelectable((isExplaining ? _informationsOkButton : _informationsButton).SceneObject);
    }

    private void ShowPortrait(Texture? picture, string userId, object? customData)
    {
        // Without a picture the panel keeps the portrait it has.
        if (picture != null && this != null)
            _distantSaveSummarize.SetPortrait(UIHelpers.Texture2dToSprite(picture));
    }

    /// <summary>
    /// Asks for confirmation of the choice; any answer but Confirm leaves the menu open. If there
    /// is no dialog manager, the press has no further effect.
    /// </summary>
    private void HandleMenuExitButtons(ExitState state)
    {
        _exitState = state;
        ConfirmDialogManager
            .TryGetInstance?.QueueDialog(
                ConfirmDialogIds[state],
                button =>
                {
                    if (button.Result == DialogButtonResult.Confirm)
                        HandleMenuExitState();
                },
                removeCloseButton: false,
                removeDefaultButton: false,
                shouldCloseMessageBoardAfterClick: true
            )
            ?.AddReplacementString(
                DialogTextPart.Body,
                SocialNetwork,
                SocialGameplayManager.TryGetInstance?.GetSocialTypeIcon(_socialType) ?? ""
            );
    }

    private void HandleMenuExitState()
    {
        // The menu may have been closed because the connection was lost.
        if (_accountDisplayed is not { } account || _menuExitCallback is not { } callback)
            return;
        // Unloading can destroy the menu and clear its fields, so the account and the callback
        // were copied to locals above. The menu is unloaded first because the callback can show a
        // waiting icon or start the next check.
        SharingAccountManager.TryGetInstance?.UnloadSharingAccountMenu();
        callback(_exitState, account);
    }
}
