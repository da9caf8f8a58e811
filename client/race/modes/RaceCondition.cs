/*
 * Compares the current mode's race type or modifier with the authored value, as _validationType
 * selects.
 */
using RaceData;
using Zorvik.Serialization;

/// <summary>Checks the type or the modifier of the current race. Outside of races, nothing matches.</summary>
public sealed class RaceCondition : Condition
{
    [DtdSerializeField]
    internal ValidationType _validationType;

    [DtdSerializeField]
    internal RaceModeType _raceModeType;

    [DtdSerializeField]
    internal RaceModeModifier _raceModeModifier;

    public enum ValidationType
    {
        CurrentRaceType = 0,
        CurrentRaceModifier = 1,
    }

    /// <summary>
    /// The inversion comes last, so an inverted condition is true outside of races.
    /// </summary>
    public override bool Evaluate() => _invertCondition ? !IsMet() : IsMet();

    private bool IsMet()
    {
        if (GameManager.TryGetInstance?.CurrentGameMode is not IRaceMode mode)
            return false;
        // Without RaceModeData the modifier is null, which equals no RaceModeModifier value, not
        // even None.
        return _validationType switch
        {
            ValidationType.CurrentRaceType => mode.RaceType == _raceModeType,
            ValidationType.CurrentRaceModifier => mode.RaceModeData?.Modifier == _raceModeModifier,
            _ => false,
        };
    }
}
