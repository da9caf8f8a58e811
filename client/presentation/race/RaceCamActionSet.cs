using Zorvik.Vehicle;

namespace Zorvik.Inputs;

/// <summary>Camera controls of a race. On a TV remote, an upward swipe changes the camera and a downward drag looks back.</summary>
public sealed class RaceCamActionSet : PlayerActionSet
{
    public readonly PlayerAction changeCam;
    public readonly PlayerAction rearCam;

    /// <summary>Length of the drag that looks back, as a fraction of the screen.</summary>
    private const float RearViewDrag = 0.6f;

    private readonly SiriRemoteHandler? _remote = InputManager.SiriRemoteHandler;
    private Vector2 _touchAccumulator;

    public RaceCamActionSet(InputDevice? device, RaceCamActionSetBindings bindings)
        : base(device)
    {
        Source = bindings;
        changeCam = CreatePlayerAction((int)InputActionType.ChangeCam, "changeCam");
        rearCam = CreatePlayerAction((int)InputActionType.RearCam, "rearCam");
        changeCam.AddDefaultBinding(bindings._changeCamControls);
        rearCam.AddDefaultBinding(bindings._rearViewControls);
        if (_remote is null)
            return;
        _remote.OnTouch += OnTouch;
        _remote.OnSwipe += OnSwipe;
    }

    /// <summary>The bindings from which the actions were created.</summary>
    public RaceCamActionSetBindings Source { get; }

    /// <summary>Returns the main direction of a movement, or None for an exact diagonal or no movement.</summary>
    public static MoveDirection ConvertToMoveDir(Vector2 movement)
    {
        float x = MathF.Abs(movement.X);
        float y = MathF.Abs(movement.Y);
        if (y > x)
            return movement.Y > 0f ? MoveDirection.Up : MoveDirection.Down;
        return x <= y ? MoveDirection.None
            : movement.X > 0f ? MoveDirection.Right
            : MoveDirection.Left;
    }

    public override void Destroy()
    {
        if (_remote is not null)
        {
            _remote.OnTouch -= OnTouch;
            _remote.OnSwipe -= OnSwipe;
        }
        base.Destroy();
    }

    private void OnTouch(Vector2 position, Vector2 motion, TouchPhase phase)
    {
        if (phase == TouchPhase.Moved)
            _touchAccumulator += new Vector2(motion.X / Screen.Width, motion.Y / Screen.Height);
        else if (phase != TouchPhase.Stationary)
            _touchAccumulator = Vector2.Zero;
        bool looksBack = _touchAccumulator.Length > RearViewDrag && ConvertToMoveDir(_touchAccumulator) == MoveDirection.Down;
        rearCam.UpdateWithValue(looksBack ? 1f : 0f, InputManager.CurrentTick, Clock.FrameTime);
    }

    private void OnSwipe(Vector2 start, Vector2 movement, float duration)
    {
        bool isHeldSideways =
            GameManager.TryGetInstance?.PlayerProfile?.SettingsProfile.ControllerMode
            is ControllerMode.HorizontalTiltA
                or ControllerMode.HorizontalTiltB;
        if (ConvertToMoveDir(movement) == (isHeldSideways ? MoveDirection.Right : MoveDirection.Up))
            changeCam.TriggerWithValue(1f);
    }
}

/// <summary>The controls for the cameras of a race.</summary>
public sealed class RaceCamActionSetBindings : ActionSetBindings
{
    [Authored]
    internal InputControlType[] _changeCamControls = [];

    [Authored]
    internal InputControlType[] _rearViewControls = [];
}

/// <summary>Chooses the camera controls for the input device and the type of gearbox.</summary>
public sealed class RaceCamActionSetCreator : Component
{
    [Authored(isOptional: false)]
    internal RaceCamActionSetBindings? _defaultBinding;

    /// <summary>The first matching rule is used.</summary>
    [Authored(isOptional: false)]
    internal List<BindingRuleInputStyleTransmission>? _bindingsRules = [];

    public RaceCamActionSetBindings? DefaultBinding
    {
        get => _defaultBinding;
        set => _defaultBinding = value;
    }

    public List<BindingRuleInputStyleTransmission>? BindingsRules
    {
        get => _bindingsRules;
        set => _bindingsRules = value;
    }

    /// <summary>
    /// Creates the camera controls for a device. Keeps the current controls if their bindings are the same, so that held buttons stay held.
    /// </summary>
    public static void CreateCarActionSet(InputDevice? device, ref RaceCamActionSet? currentActionSet, GearBoxType gearBoxType)
    {
        if (Find()?.FindWantedBinding(device, gearBoxType) is not { } bindings)
            return;
        if (ReferenceEquals(currentActionSet?.Source, bindings))
        {
            currentActionSet.Device = device;
            return;
        }
        bool isEnabled = currentActionSet?.Enabled ?? true;
        currentActionSet?.Destroy();
        currentActionSet = new RaceCamActionSet(device, bindings) { Enabled = isEnabled };
    }

    /// <summary>Finds the creator in the scenes. A level may still be inactive when its cars get their controls.</summary>
    private static RaceCamActionSetCreator? Find() =>
        Scenes.FindComponent<RaceCamActionSetCreator>() ?? Scenes.FindComponent<RaceCamActionSetCreator>(includeInactive: true);

    public RaceCamActionSetBindings? FindWantedBinding(InputDevice? device, GearBoxType gearBoxType)
    {
        if (device is null || ReferenceEquals(device, InputDevice.Null))
            return null;
        foreach (BindingRuleInputStyleTransmission rule in _bindingsRules ?? [])
            if (
                rule.HasDeviceInputStyle(device.InputStyle)
                && rule._binding is RaceCamActionSetBindings binding
                && rule.HasGearBoxType(gearBoxType)
            )
                return binding;
        return _defaultBinding;
    }
}
