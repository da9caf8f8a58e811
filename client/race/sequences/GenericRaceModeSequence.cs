/// <summary>A sequence with typed access to its race mode and settings.</summary>
public abstract class GenericRaceModeSequence<TMode, TSettings> : IRaceModeSequence
    where TMode : IRaceMode
    where TSettings : IRaceModeSettings
{
    private TMode? _raceMode;
    private TSettings? _raceModeSettings;

    /// <summary>The race to which the sequence belongs; null if it was initialised with another type.</summary>
    public TMode? RaceMode => _raceMode;

    /// <summary>The settings of the race; null if the sequence was initialised with another type.</summary>
    public TSettings? RaceModeSettings => _raceModeSettings;

    public sealed override void InitSequence(IRaceMode? raceMode, IRaceModeSettings? raceModeSettings) =>
        InitSequence(raceMode as TMode, raceModeSettings as TSettings);

    public void InitSequence(TMode? raceMode, TSettings? raceModeSettings)
    {
        _raceMode = raceMode;
        _raceModeSettings = raceModeSettings;
        Initialize();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        _raceMode = null;
        _raceModeSettings = null;
    }
}
