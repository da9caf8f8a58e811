using Zorvik.Vehicle;

namespace Zorvik.Inputs;

/// <summary>Chooses the driving controls for a device and a type of gearbox. Each race level contains this component.</summary>
public sealed class CarControllerActionSetCreator : Component
{
    [Authored(isOptional: false)]
    internal CarControllerActionSetBindings? _defaultBinding;

    /// <summary>The first matching rule is used.</summary>
    [Authored(isOptional: false)]
    internal List<BindingRuleInputStyleTransmission>? _bindingsRules = [];

    public CarControllerActionSetBindings? DefaultBinding
    {
        get => _defaultBinding;
        set => _defaultBinding = value;
    }

    public List<BindingRuleInputStyleTransmission>? BindingsRules
    {
        get => _bindingsRules;
        set => _bindingsRules = value;
    }

    /// <summary>Replaces the driving actions with new ones for the device. If the device has no bindings, the current actions stay.</summary>
    public static CarControllerActionSet? CreateCarActionSet(
        InputDevice? device,
        CarControllerActionSet? currentActionSet,
        GearBoxType gearBoxType
    )
    {
        if (Find()?.FindWantedBinding(device, gearBoxType) is not { } bindings)
            return currentActionSet;
        currentActionSet?.Destroy();
        var set = new CarControllerActionSet(device) { Enabled = currentActionSet?.Enabled ?? true };
        set.steerLeft.AddDefaultBinding(bindings._leftSteeringControls);
        set.steerRight.AddDefaultBinding(bindings._rightSteeringControls);
        set.steerTiltLeft.AddDefaultBinding(bindings._tiltLeft);
        set.steerTiltRight.AddDefaultBinding(bindings._tiltRight);
        set.accel.AddDefaultBinding(bindings._accelControls);
        set.brake.AddDefaultBinding(bindings._brakeControl);
        set.handbrake.AddDefaultBinding(bindings._handbrakeControl);
        set.shiftUp.AddDefaultBinding(bindings._shiftUpControl);
        set.shiftDown.AddDefaultBinding(bindings._shiftDownControl);
        set.clutch_DRS.AddDefaultBinding(bindings._clutchControl);
        return set;
    }

    /// <summary>Searches inactive objects too, because cars get their controls before their level is activated.</summary>
    private static CarControllerActionSetCreator? Find() =>
        Scenes.FindComponent<CarControllerActionSetCreator>() ?? Scenes.FindComponent<CarControllerActionSetCreator>(includeInactive: true);

    public CarControllerActionSetBindings? FindWantedBinding(InputDevice? device, GearBoxType gearBoxType)
    {
        if (device is null || ReferenceEquals(device, InputDevice.Null))
            return null;
        foreach (BindingRuleInputStyleTransmission rule in _bindingsRules ?? [])
        {
            if (
                rule.HasDeviceInputStyle(device.InputStyle)
                && rule._binding is CarControllerActionSetBindings binding
                && rule.HasGearBoxType(gearBoxType)
            )
                return binding;
        }
        return _defaultBinding;
    }
}
