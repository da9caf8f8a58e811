using Zorvik.Vehicle;

namespace Zorvik.Inputs;

/// <summary>How a player chooses from where he sees the race. On a remote he swipes for another view, and draws down to look back.</summary>
public sealed class RaceCamActionSet : PlayerActionSet
{
    public readonly PlayerAction changeCam, rearCam;

    /// <summary>How far one draws down to look back, in shares of the screen.</summary>
    private const float RearViewDrag = 0.6f;

    private readonly SiriRemoteHandler? _remote = InputManager.SiriRemoteHandler;
    private Vector2 _touchAccumulator;

    public RaceCamActionSet(InputDevice? device, RaceCamActionSetBindings bindings) : base(device)
    {
        Source = bindings;
        changeCam = CreatePlayerAction((int)InputActionType.ChangeCam, "changeCam");
        rearCam = CreatePlayerAction((int)InputActionType.RearCam, "rearCam");
        changeCam.AddDefaultBinding(bindings._changeCamControls);
        rearCam.AddDefaultBinding(bindings._rearViewControls);
        if (_remote is null) return;
        _remote.OnTouch += OnTouch;
        _remote.OnSwipe += OnSwipe;
    }

    /// <summary>The bindings from which the actions have their controls.</summary>
    public RaceCamActionSetBindings Source { get; }

    /// <summary>The direction of a movement; none for one that leads as much aside as up or down.</summary>
    public static MoveDirection ConvertToMoveDir(Vector2 movement)
    {
        float x = MathF.Abs(movement.X), y = MathF.Abs(movement.Y);
        if (y > x) return movement.Y > 0f ? MoveDirection.Up : MoveDirection.Down;
        return x <= y ? MoveDirection.None : movement.X > 0f ? MoveDirection.Right : MoveDirection.Left;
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
        if (phase == TouchPhase.Moved) _touchAccumulator += new Vector2(motion.X / Screen.Width, motion.Y / Screen.Height);
        else if (phase != TouchPhase.Stationary) _touchAccumulator = Vector2.Zero;
        bool looksBack = _touchAccumulator.Length > RearViewDrag && ConvertToMoveDir(_touchAccumulator) == MoveDirection.Down;
        rearCam.UpdateWithValue(looksBack ? 1f : 0f, InputManager.CurrentTick, Clock.FrameTime);
    }

    private void OnSwipe(Vector2 start, Vector2 movement, float duration)
    {
        bool isHeldSideways = GameManager.TryGetInstance?.PlayerProfile?.SettingsProfile.ControllerMode
            is ControllerMode.HorizontalTiltA or ControllerMode.HorizontalTiltB;
        if (ConvertToMoveDir(movement) == (isHeldSideways ? MoveDirection.Right : MoveDirection.Up)) changeCam.TriggerWithValue(1f);
    }
}

/// <summary>The controls for the cameras of a race.</summary>
public sealed class RaceCamActionSetBindings : ActionSetBindings
{
    [Authored] internal InputControlType[] _changeCamControls = [];
    [Authored] internal InputControlType[] _rearViewControls = [];
}

/// <summary>Binds the cameras of a race as the device and the gearbox need it. Each race has one.</summary>
public sealed class RaceCamActionSetCreator : Component
{
    [Authored] internal RaceCamActionSetBindings? _defaultBinding;

    /// <summary>The first that fits counts.</summary>
    [Authored] internal List<BindingRuleInputStyleTransmission>? _bindingsRules = [];

    public RaceCamActionSetBindings? DefaultBinding { get => _defaultBinding; set => _defaultBinding = value; }
    public List<BindingRuleInputStyleTransmission>? BindingsRules { get => _bindingsRules; set => _bindingsRules = value; }

    /// <summary>
    /// Controls that are the same on both devices stay as they are, held ones included. A new set takes over whether the old one was
    /// switched on.
    /// </summary>
    public static void CreateCarActionSet(InputDevice? device, ref RaceCamActionSet? currentActionSet, GearBoxType gearBoxType)
    {
        if (Find()?.FindWantedBinding(device, gearBoxType) is not { } bindings) return;
        if (ReferenceEquals(currentActionSet?.Source, bindings))
        {
            currentActionSet.Device = device;
            return;
        }
        bool isEnabled = currentActionSet?.Enabled ?? true;
        currentActionSet?.Destroy();
        currentActionSet = new RaceCamActionSet(device, bindings) { Enabled = isEnabled };
    }

    /// <summary>Cars get their controls while their level still sleeps.</summary>
    private static RaceCamActionSetCreator? Find() => Scenes.FindComponent<RaceCamActionSetCreator>() ?? Scenes.FindComponent<RaceCamActionSetCreator>(includeInactive: true);

    public RaceCamActionSetBindings? FindWantedBinding(InputDevice? device, GearBoxType gearBoxType)
    {
        if (device is null || ReferenceEquals(device, InputDevice.Null)) return null;
        foreach (BindingRuleInputStyleTransmission rule in _bindingsRules ?? [])
            if (rule.HasDeviceInputStyle(device.InputStyle) && rule._binding is RaceCamActionSetBindings binding && rule.HasGearBoxType(gearBoxType))
                return binding;
        return _defaultBinding;
    }
}
