using Zorvik.Inputs;

/// <summary>Base class of the player's driving controls. Receives touches, and raises events for the touch controls in the race HUD.</summary>
public abstract class ITouchController : IGameController
{
    public enum Control
    {
        Accelerator = 0,
        Brake = 1,
        SteerLeft = 2,
        SteerRight = 3,
        Handbrake = 4,
        VirtualWheel = 5,
        DRS = 6,

        /// <summary>No control.</summary>
        Count = 7,
    }

    private protected Listeners<Action<Control, Vector2>> _updateControlPositionEvent;
    private protected Listeners<Action<Control, bool>> _showControlEvent;
    private protected Listeners<Action<float>> _updateSteeringEvent;
    private bool _connected;

    /// <summary>Raised with the screen position while a finger holds a control.</summary>
    public event Action<Control, Vector2> UpdateControlPositionEvent
    {
        add => _updateControlPositionEvent.Add(value);
        remove => _updateControlPositionEvent.Remove(value);
    }

    /// <summary>Raised with true when a control is pressed, with false when it is released.</summary>
    public event Action<Control, bool> ShowControlEvent
    {
        add => _showControlEvent.Add(value);
        remove => _showControlEvent.Remove(value);
    }

    /// <summary>Raised with the current steering, from -1 (left) to 1 (right).</summary>
    public event Action<float> UpdateSteeringEvent
    {
        add => _updateSteeringEvent.Add(value);
        remove => _updateSteeringEvent.Remove(value);
    }

    public virtual void Initialize() => Connect();

    public virtual void DestroyController() => Disconnect();

    /// <summary>Returns the pressure on a control, from 0 to 1.</summary>
    public virtual float GetPressure(Control control) => 1f;

    public virtual void OnTouch(TouchData touch) { }

    public override void EnableController(bool enabled)
    {
        base.EnableController(enabled);
        if (enabled)
            Connect();
        else
            Disconnect();
        Enabled = enabled;
    }

    protected override void OnDestroy()
    {
        Disconnect();
        _updateControlPositionEvent = default;
        _showControlEvent = default;
    }

    private void Connect()
    {
        if (!_connected)
            TouchDeviceInputManager.MultiTouch += OnTouch;
        _connected = true;
    }

    private void Disconnect()
    {
        if (_connected)
            TouchDeviceInputManager.MultiTouch -= OnTouch;
        _connected = false;
    }
}
