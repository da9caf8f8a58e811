using Zorvik.Vehicle;

namespace Zorvik.Inputs;

/// <summary>How a player chooses from where he sees the race.</summary>
public sealed class RaceCamActionSet : PlayerActionSet
{
    public readonly PlayerAction changeCam, rearCam;

    public RaceCamActionSet(InputDevice? device, RaceCamActionSetBindings bindings) : base(device)
    {
        Source = bindings;
        changeCam = CreatePlayerAction((int)InputActionType.ChangeCam, "changeCam");
        rearCam = CreatePlayerAction((int)InputActionType.RearCam, "rearCam");
        changeCam.AddDefaultBinding(bindings._changeCamControls);
        rearCam.AddDefaultBinding(bindings._rearViewControls);
    }

    /// <summary>Whose controls it has.</summary>
    public RaceCamActionSetBindings Source { get; }
}

/// <summary>For the cameras of a race.</summary>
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
