using Zorvik.Inputs;

namespace Zorvik.UI;

// Dialogs that pause a race only accept answers from a device after its controls have been released, so that driving doesn't answer them.
public sealed partial class UIMessageBoard
{
    /// <summary>Decides whether answers from one device are accepted.</summary>
    private sealed class AnswerGate
    {
        /// <summary>
        /// Real seconds for which the controls must be released before answers are accepted. If the player then holds a control for the same time,
        /// answers are blocked again.
        /// </summary>
        private const float ReleaseSeconds = 0.5f;

        /// <summary>Real seconds that count towards the next change.</summary>
        private float _changeSeconds;

        public bool IsOpen { get; private set; }

        public void Update(bool isDriven)
        {
            _changeSeconds = isDriven == IsOpen ? _changeSeconds + Clock.UnscaledFrameTime : 0f;
            if (_changeSeconds < ReleaseSeconds)
                return;
            IsOpen = !IsOpen;
            _changeSeconds = 0f;
        }
    }

    private readonly Dictionary<InputDevice, AnswerGate> _deviceGates = [];

    /// <summary>For the mouse and all fingers.</summary>
    private AnswerGate _pointerGate = new();

    /// <summary>Whether the controls must be released before answers are accepted. False while a race continues behind the dialog.</summary>
    private bool RequiresRelease => _currentDialogContainer is not null && (InputManager.LostPlayer >= 0 || HasPausedRunningRace);

    private bool HasPausedRunningRace =>
        _hasPaused && GameManager.TryGetInstance?.CurrentGameMode is IRaceMode { IsFinished: false, SuspendInputsOnPause: true };

    private void UpdateAnswerGates()
    {
        if (!RequiresRelease || ZorvikStandaloneInputModule.Module()?.ActionSet is not { } actions)
            return;
        foreach (InputDevice device in InputManager.ActiveDevices)
        {
            if (!_deviceGates.TryGetValue(device, out AnswerGate? gate))
            {
                _deviceGates[device] = gate = new AnswerGate();
                // The player pressed these keys before the dialog appeared.
                InputManager.ConsumePresses();
            }
            // The keys that answer neither count as driving nor as released.
            if (!actions.cancel.IsHeldOn(device) && !(gate.IsOpen && actions.submit.IsHeldOn(device)))
                gate.Update(device.IsAnyControlHeld(gate.IsOpen ? InputDevice.PressPoint : InputDevice.RestTolerance));
            if (!gate.IsOpen)
                device.IgnoreInMenus();
        }
        if (!_pointerGate.IsOpen)
            _pointerGate.Update(Touches.HasFinger || Mouse.IsHeld(Mouse.Left) || Mouse.IsHeld(Mouse.Right));
        if (!_pointerGate.IsOpen)
            InputManager.IgnorePointer();
    }
}
