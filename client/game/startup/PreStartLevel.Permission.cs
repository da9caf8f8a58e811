using System.Collections;

namespace Zorvik.GameManagement;

// The game needs to save. If it can't, the player is asked to fix this.
public sealed partial class PreStartLevel
{
    public enum State
    {
        ShowWarningPopup = 0,
        WarningPopup = 1,
        AskPermission = 2,
        WaitPermission = 3,
        ShowFinalPopup = 4,
        FinalPopup = 5,
        WaitFinalPopupResult = 6,
        PermissionGranted = 7,
        End = 8,
    }

    private const float SecondsBeforeCheck = 0.2f;

    /// <summary>The window that asks the player to free disk space.</summary>
    [Authored]
    internal SceneObject _warningPopup = null!;

    /// <summary>The window shown if the game may not access the folder for the player's data. Only the player can allow the access.</summary>
    [Authored]
    internal SceneObject _finalPopup = null!;

    private State _state = State.WarningPopup;
    private bool _needsWritePermission;

    // Bound to the popups' buttons.

    public void OnWarningPopupClosed()
    {
        _state = State.AskPermission;
        _warningPopup.SetActive(false);
    }

    public void OnFinalPopupClosed()
    {
        _state = State.WaitFinalPopupResult;
        _finalPopup.SetActive(false);
        StartRoutine(WaitFinalPopupResultRoutine());
    }

    private void CheckState()
    {
        switch (_state)
        {
            case State.ShowWarningPopup:
                _state = State.WarningPopup;
                _warningPopup.SetActive(true);
                break;
            case State.AskPermission:
                _state = State.WaitPermission;
                OnPermissionAsked(StorageAccess.Check());
                break;
            case State.ShowFinalPopup:
                _state = State.FinalPopup;
                _finalPopup.SetActive(true);
                break;
            case State.PermissionGranted:
                _needsWritePermission = false;
                StartDownload();
                break;
        }
    }

    private void OnPermissionAsked(bool permissionGranted) =>
        _state =
            permissionGranted ? State.PermissionGranted
            : StorageAccess.IsForbidden ? State.ShowFinalPopup
            : State.ShowWarningPopup;

    private IEnumerator WaitFinalPopupResultRoutine()
    {
        yield return new WaitSeconds(SecondsBeforeCheck);
        _state = StorageAccess.Check() ? State.PermissionGranted : State.ShowFinalPopup;
    }
}
