using Zorvik.Inputs;

namespace Zorvik.UI;

// What comes by itself while people drive isn't answered by that: they have to let go first.
public sealed partial class UIMessageBoard
{
    /// <summary>Real seconds without a hand on any control before answers count, and of something held until they don't any more.</summary>
    private const float Rest = 0.5f;

    private bool _isHeard;

    /// <summary>Real seconds for which it should have been the other way round.</summary>
    private float _otherwise;

    /// <summary>In a race that goes on nobody can let go.</summary>
    private bool HasComeByItself => _currentDialogContainer is not null && (InputManager.LostPlayer >= 0
        || (_hasPaused && GameManager.TryGetInstance?.CurrentGameMode is IRaceMode { IsFinished: false, SuspendInputsOnPause: true }));

    private void AwaitRest()
    {
        if (ZorvikStandaloneInputModule.Module() is not { } menus) return;
        bool isDriven = HasComeByItself && (_isHeard ? InputManager.IsInHand(InputDevice.PressPoint)
            : InputManager.IsInHand(InputDevice.Play) || Touches.HasFinger || Mouse.IsHeld(Mouse.Left) || Mouse.IsHeld(Mouse.Right));
        if (isDriven != _isHeard) _otherwise = 0f;
        // Whoever answers may press as long as he likes.
        else if (menus.ActionSet is not { submit.IsPressed: true }) _otherwise += Clock.UnscaledFrameTime;
        if (_otherwise >= Rest) (_isHeard, _otherwise) = (!_isHeard, 0f);
        if (_isHeard || !HasComeByItself) menus.RemoveModulePreventer(this);
        else menus.AddModulePreventer(this);
    }
}
