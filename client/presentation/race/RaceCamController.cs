/*
 * Turns one player's camera controls into three events: change the camera, start looking back and
 * stop looking back. SetInputDevice gets controls that suit the device and the gearbox from
 * RaceCamActionSetCreator, and OnFrame polls them. Objects that block input are held in a
 * Preventer, and a change of device enables the controls only if it is empty. _isRearViewActive
 * remembers a start whose end hasn't been raised yet, so that blocking the input can also end the
 * look back.
 */
using Zorvik.Inputs;
using Zorvik.Vehicle;

/// <summary>Handles one player's input for changing the camera and looking back.</summary>
public sealed class RaceCamController : Component
{
    private readonly Preventer<object> _inputPreventer = new();
    private RaceCamActionSet? _camActionSet;
    private bool _isRearViewActive;
    private Listeners<Action> _changeCamEvent;
    private Listeners<Action> _rearViewStartEvent;
    private Listeners<Action> _rearViewEndEvent;

    public event Action OnChangeCam
    {
        add => _changeCamEvent.Add(value);
        remove => _changeCamEvent.Remove(value);
    }

    public event Action OnRearviewStartCam
    {
        add => _rearViewStartEvent.Add(value);
        remove => _rearViewStartEvent.Remove(value);
    }

    public event Action OnRearviewEndCam
    {
        add => _rearViewEndEvent.Add(value);
        remove => _rearViewEndEvent.Remove(value);
    }

    public int DeviceId { get; private set; } = -1;
    public GearBoxType GearBoxType { get; private set; }

    /// <summary>Whether nothing blocks the camera controls.</summary>
    public bool IsFree => _inputPreventer.IsEmpty();

    public bool EnableInputs
    {
        set
        {
            if (_camActionSet is not null)
                _camActionSet.Enabled = value;
            // OnFrame skips disabled controls and would miss the release of the button, so a
            // running look back is ended here.
            if (value || !_isRearViewActive)
                return;
            // Cleared before the event, so that a listener that disables the inputs again doesn't
            // raise a second end.
            _isRearViewActive = false;
            _rearViewEndEvent.Alive?.Invoke();
        }
    }

    public void Initialize(int deviceId)
    {
        DeviceId = deviceId;
        // While inactive, only the id is stored; OnEnable then uses it to get the controls.
        if (IsActiveAndEnabled)
            SetInputDevice(InputManager.GetActiveDeviceById(deviceId), false);
    }

    /// <param name="changeDeviceId">Whether to keep using this device when the controls are created again.</param>
    public void SetInputDevice(InputDevice? device, bool changeDeviceId)
    {
        if (device is null)
            return;
        if (changeDeviceId)
            DeviceId = device.JoystickId;
        RaceCamActionSetCreator.CreateCarActionSet(device, ref _camActionSet, GearBoxType);
        // New controls take over the enabled state of the old ones, or start enabled if there were
        // none. Blocks added before the controls existed therefore take effect here.
        EnableInputs = IsFree;
    }

    public void SetGearBoxType(GearBoxType type)
    {
        if (type == GearBoxType)
            return;
        GearBoxType = type;
        // The gearbox is part of the choice of bindings. The device is looked up by DeviceId, so
        // one that was set without changeDeviceId is not kept.
        SetInputDevice(InputManager.GetActiveDeviceById(DeviceId), false);
    }

    public void AddPreventerInput(object preventer)
    {
        _inputPreventer.Add(preventer);
        EnableInputs = false;
    }

    public void RemovePreventerInput(object preventer)
    {
        _inputPreventer.Remove(preventer);
        if (IsFree && _camActionSet is not null)
            _camActionSet.Enabled = true;
    }

    protected override void OnEnable() => SetInputDevice(InputManager.GetActiveDeviceById(DeviceId), false);

    protected override void OnFrame()
    {
        if (_camActionSet is not { Enabled: true } set)
            return;
        if (set.changeCam.WasPressed && !InputManager.IsPressConsumed(set.changeCam))
            _changeCamEvent.Alive?.Invoke();
        if (set.rearCam.WasPressed && !_isRearViewActive)
        {
            // Set before the event, so that a listener that blocks input at once still causes the
            // matching end.
            _isRearViewActive = true;
            _rearViewStartEvent.Alive?.Invoke();
        }
        else if (set.rearCam.WasReleased && _isRearViewActive)
        {
            _isRearViewActive = false;
            _rearViewEndEvent.Alive?.Invoke();
        }
    }

    protected override void OnDestroy()
    {
        // Also removes the controls' handlers from the remote, which would otherwise go on calling
        // them.
        _camActionSet?.Destroy();
        _changeCamEvent = default;
        _rearViewStartEvent = default;
        _rearViewEndEvent = default;
    }
}
