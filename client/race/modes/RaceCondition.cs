using RaceData;
using Zorvik.Serialization;

/// <summary>Checks the kind of the current race, or its modifier. Outside of races the condition is false, or true if it is inverted.</summary>
public sealed class RaceCondition : Condition
{
    [DtdSerializeField] internal ValidationType _validationType;
    [DtdSerializeField] internal RaceModeType _raceModeType;
    [DtdSerializeField] internal RaceModeModifier _raceModeModifier;

    public enum ValidationType
    {
        CurrentRaceType = 0,
        CurrentRaceModifier = 1,
    }

    public override bool Evaluate() => _invertCondition ^ (GameManager.TryGetInstance?.CurrentGameMode is IRaceMode mode && _validationType switch
    {
        ValidationType.CurrentRaceType => mode.RaceType == _raceModeType,
        ValidationType.CurrentRaceModifier => mode.RaceModeData?.Modifier == _raceModeModifier,
        _ => false,
    });
}
