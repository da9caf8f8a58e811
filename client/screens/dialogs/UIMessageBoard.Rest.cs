using Zorvik.Inputs;

namespace Zorvik.UI;

// Dialogs that pause a race only accept answers after all controls have been released.
public sealed partial class UIMessageBoard
{
    /// <summary>
    /// Real seconds for which all controls must be released before answers are accepted. If the player then holds a control for the same time,
    /// answers are blocked again.
    /// </summary>
    private const float ReleaseSeconds = 0.5f;

    private bool _acceptsAnswers;

    /// <summary>Real seconds that count towards the next change of <see cref="_acceptsAnswers"/>.</summary>
    private float _inputChangeSeconds;

    /// <summary>Whether the controls must be released before answers are accepted. False while a race continues behind the dialog.</summary>
    private bool RequiresRelease => _currentDialogContainer is not null && (InputManager.LostPlayer >= 0 || HasPausedRunningRace);

    private bool HasPausedRunningRace =>
        _hasPaused && GameManager.TryGetInstance?.CurrentGameMode is IRaceMode { IsFinished: false, SuspendInputsOnPause: true };

    private void UpdateReleaseState()
    {
        if (ZorvikStandaloneInputModule.Module() is not { } menus)
            return;
        bool isDriven = RequiresRelease && IsAnyInputHeld();
        if (isDriven != _acceptsAnswers)
            _inputChangeSeconds = 0f;
        // Holding the confirm button doesn't block answers.
        else if (menus.ActionSet is not { submit.IsPressed: true })
            _inputChangeSeconds += Clock.UnscaledFrameTime;
        if (_inputChangeSeconds >= ReleaseSeconds)
        {
            _acceptsAnswers = !_acceptsAnswers;
            _inputChangeSeconds = 0f;
        }
        if (_acceptsAnswers || !RequiresRelease)
            menus.RemoveModulePreventer(this);
        else
            menus.AddModulePreventer(this);
    }

    private bool IsAnyInputHeld()
    {
        if (_acceptsAnswers)
            return InputManager.IsAnyControlHeld(InputDevice.PressPoint);
        return InputManager.IsAnyControlHeld(InputDevice.RestTolerance)
            || Touches.HasFinger
            || Mouse.IsHeld(Mouse.Left)
            || Mouse.IsHeld(Mouse.Right);
    }
}
