/*
 * Narrows an input style rule to a type of gearbox, which CarControllerActionSetCreator checks
 * with HasGearBoxType when it looks for bindings.
 */
using Zorvik.Vehicle;

namespace Zorvik.Inputs;

/// <summary>Bindings that can be limited to one type of gearbox.</summary>
[Storable]
public sealed class BindingRuleInputStyleTransmission : BindingRuleInputStyle
{
    public enum TransmissionType
    {
        All = 0,
        Auto = 1,
        SemiAuto = 2,
    }

    [Authored]
    internal TransmissionType _transmission;

    public TransmissionType Transmission
    {
        get => _transmission;
        set => _transmission = value;
    }

    public bool HasGearBoxType(GearBoxType gearBoxType) =>
        _transmission == TransmissionType.All || _transmission == ConvertGearBoxTypeToTransmissionType(gearBoxType);

    /// <summary>
    /// Gearboxes other than these two become All, which equals only a rule set to All. Rules for
    /// Auto or SemiAuto are passed over for them.
    /// </summary>
    public static TransmissionType ConvertGearBoxTypeToTransmissionType(GearBoxType gearBoxType) =>
        gearBoxType switch
        {
            GearBoxType.Automatic => TransmissionType.Auto,
            GearBoxType.SemiAutomatic => TransmissionType.SemiAuto,
            _ => TransmissionType.All,
        };
}
