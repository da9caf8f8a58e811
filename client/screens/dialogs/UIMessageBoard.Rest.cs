using Zorvik.Inputs;

namespace Zorvik.UI;

// What comes by itself while people drive isn't answered by that: they have to let go first.
public sealed partial class UIMessageBoard
{
    /// <summary>Real seconds without a hand on any control before answers count, and of something held until they don't any more.</summary>
    private const float ReleaseSeconds = 0.5f;

    private bool _acceptsAnswers;

    /// <summary>Real seconds for which it should have been the other way round.</summary>
    private float _inputChangeSeconds;

    /// <summary>In a race that goes on nobody can let go.</summary>
    private bool WasOpenedByGame => _currentDialogContainer is not null && (InputManager.LostPlayer >= 0
        || (_hasPaused && GameManager.TryGetInstance?.CurrentGameMode is IRaceMode { IsFinished: false, SuspendInputsOnPause: true }));

    private void WaitForRelease()
    {
        if (ZorvikStandaloneInputModule.Module() is not { } menus) return;
        bool isDriven = WasOpenedByGame && (_acceptsAnswers ? InputManager.IsAnyControlHeld(InputDevice.PressPoint)
            : InputManager.IsAnyControlHeld(InputDevice.Play) || Touches.HasFinger || Mouse.IsHeld(Mouse.Left) || Mouse.IsHeld(Mouse.Right));
        if (isDriven != _acceptsAnswers) _inputChangeSeconds = 0f;
        // Whoever answers may press as long as he likes.
        else if (menus.ActionSet is not { submit.IsPressed: true }) _inputChangeSeconds += Clock.UnscaledFrameTime;
        if (_inputChangeSeconds >= ReleaseSeconds) (_acceptsAnswers, _inputChangeSeconds) = (!_acceptsAnswers, 0f);
        if (_acceptsAnswers || !WasOpenedByGame) menus.RemoveModulePreventer(this);
        else menus.AddModulePreventer(this);
    }
}
