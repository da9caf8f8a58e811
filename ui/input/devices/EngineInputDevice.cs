/*
 * Binds a joystick to a profile and turns its readings into control values. Setup calls
 * Initialize, which adds a control for each mapping, and Update walks the same mappings in each
 * tick to report what their sources read. Reported values stay pending until the controls are
 * committed, which has to happen before a later tick is reported, or the controls throw.
 */
namespace Zorvik.Inputs;

/// <summary>A device whose controls are read from the engine, as its profile describes.</summary>
public class EngineInputDevice : InputDevice
{
    public EngineInputDevice() { }

    public EngineInputDevice(string name, string nameProfile)
        : base(name, nameProfile) { }

    public InputDeviceProfile? Profile { get; private set; }

    public override InputStyle InputStyle => Profile?.Platform ?? InputStyle.Unknown;
    public override float SortOrder => JoystickId;
    public override bool IsSupportedOnThisPlatform => Profile is { IsSupportedOnThisPlatform: true };
    public override bool IsKnown => Profile is { IsKnown: true };

    /// <summary>Whether the player uses any control in this tick.</summary>
    public bool OneInputUsed
    {
        get
        {
            // A button still counts in the tick of its release, because IsUsed also checks
            // LastState.
            foreach (InputControl? control in Controls)
                if (control is { IsUsed: true })
                    return true;
            return false;
        }
    }

    public virtual void Setup(InputDeviceProfile? profile, int joystickId, string name)
    {
        Initialize(profile, joystickId);
        Name = name;
        // Runs last, when the profile, slot and name are already set.
        Setup();
    }

    public void Initialize(InputDeviceProfile? profile, int joystickId)
    {
        Profile = profile;
        Slot = joystickId;
        JoystickId = joystickId;
        // Without a profile the device keeps its joystick number but gets no controls here.
        if (profile is null)
            return;
        Meta = profile.Meta;
        NameProfile = profile.Name;
        foreach (InputControlMapping mapping in profile.AnalogMappings)
        {
            // The narrower limits win: 0.2 and 0.9 in the profile with 0.1 and 1 in the mapping
            // give 0.2 and 0.9.
            InputControl control = AddControl(
                mapping.Target,
                mapping.Handle,
                MathF.Max(profile.LowerDeadZone, mapping.LowerDeadZone),
                MathF.Min(profile.UpperDeadZone, mapping.UpperDeadZone)
            );
            control.Sensitivity = MathF.Min(profile.Sensitivity, mapping.Sensitivity);
            control.Raw = mapping.Raw;
        }
        foreach (InputControlMapping mapping in profile.ButtonMappings)
            AddControl(mapping.Target, mapping.Handle);
    }

    /// <summary>
    /// Returns the first match, or null if there is no profile or no such mapping.
    /// </summary>
    public InputControlMapping? GetMapping(InputControlType inputControlType, bool isButton) =>
        Array.Find((isButton ? Profile?.ButtonMappings : Profile?.AnalogMappings) ?? [], mapping => mapping.Target == inputControlType);

    public override void Update(ulong updateTick, float deltaTime)
    {
        base.Update(updateTick, deltaTime);
        if (Profile is null)
            return;
        foreach (InputControlMapping mapping in Profile.AnalogMappings)
        {
            float value = mapping.Source.GetValue(this);
            InputControl control = GetControl(mapping.Target);
            // Checks the value before mapping, since mapping can move 0: from MinusOneToOne to
            // ZeroToOne it becomes 0.5, and an untouched trigger would seem half pressed. Once the
            // control has changed, zeros are reported normally.
            if (mapping.IgnoreInitialZeroValue && control.IsOnZeroTick && Utility.IsZero(value))
                continue;
            control.UpdateWithValue(mapping.MapValue(value), updateTick, deltaTime);
        }
        foreach (InputControlMapping mapping in Profile.ButtonMappings)
            UpdateWithState(mapping.Target, mapping.Source.GetState(this), updateTick, deltaTime);
    }

    protected override VibrationControl? CreateVibrationControl() => new PadVibrationControl();

    public override void Vibrate(float leftMotor, float rightMotor)
    {
        Joysticks.SetRumble(Slot, Joysticks.LeftMotor, leftMotor);
        Joysticks.SetRumble(Slot, Joysticks.RightMotor, rightMotor);
    }
}
