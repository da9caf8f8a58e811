using RaceData;
using Zorvik.Serialization;

/// <summary>Holds in one kind of race, or in races with one modifier. Outside of races it doesn't hold, unless it is inverted.</summary>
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
