using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Vehicle;

namespace Zorvik.Kivo.Race;

public delegate void SafetyRatingEventHandler(
    SafetyRating sender,
    RacePenaltyType racePenaltyType,
    float racePenalty,
    float totalRacePenalty
);

public delegate void SafetyRatingValueUpdatedEventHandler(SafetyRating sender, float safetyRatingValue, bool didClearRace);

/// <summary>Penalises a driver for unsafe driving, and updates the player's safety rating.</summary>
public sealed partial class SafetyRating(Dynamics dynamics) : BaseBehaviourAnalyzer(dynamics)
{
    public const string SafenessValuesKey = "SafenessValues";
    public const float MIN_RACE_DIFFICULTY_CLAMP = 10f;
    public const float MAX_RACE_DIFFICULTY_CLAMP = 30f;

    /// <summary>The penalty for a car that didn't survive the race.</summary>
    private const float WreckPenalty = 2147483648f;

    private KivoSafetyRatingSettingsDescription _safetyRatingSettings = new();
    private IKivoRaceMode? _raceMode;
    private SafenessHistory? _history;
    private Listeners<SafetyRatingEventHandler> _racePenaltyEventHandler;
    private Listeners<SafetyRatingValueUpdatedEventHandler> _safetyRatingValueUpdatedEventHandler;

    public event SafetyRatingEventHandler RacePenaltyEventHandler
    {
        add => _racePenaltyEventHandler.Add(value);
        remove => _racePenaltyEventHandler.Remove(value);
    }

    public event SafetyRatingValueUpdatedEventHandler SafetyRatingValueUpdatedEventHandler
    {
        add => _safetyRatingValueUpdatedEventHandler.Add(value);
        remove => _safetyRatingValueUpdatedEventHandler.Remove(value);
    }

    /// <summary>Whether the engine keeps its full power despite penalties, for example in lessons.</summary>
    public static bool IsEnginePenaltyDisabled { get; set; }

    public float TotalRacePenalty { get; private set; }

    /// <summary>The values of the player's safety history, the oldest first. Empty for other drivers.</summary>
    public float[] SafenessValues => _history?.Values ?? [];

    /// <summary>Whether the driver has caused a penalised collision with another car.</summary>
    public bool HasCollidedOpponent { get; private set; }

    /// <summary>Whether the driver has caused a penalised collision with the rival.</summary>
    public bool HasCollidedVillain { get; private set; }

    /// <summary>Whether the race was finished without any penalty; false until the race is rated.</summary>
    public bool DidClearRace { get; private set; }

    /// <summary>The driver's safety rating, from 0 to 1; 0 until the race is rated.</summary>
    public float SafetyRatingValue { get; private set; }

    public float RaceSafenessNormalized => GetRaceSafenessValue();

    public override void Start()
    {
        base.Start();
        if (
            DatabaseManager.TryGetInstance?.GetCatalog<KivoGameSettingsCatalog>()?.Description?.KivoSafetyRatingSettingsDescription is
            { } settings
        )
            _safetyRatingSettings = settings;
        if (GameManager.TryGetInstance?.CurrentGameMode is not IKivoRaceMode raceMode)
            return;
        _raceMode = raceMode;
        ResetRace();
        if (_dynamics.IsHero)
            _history = new SafenessHistory(_safetyRatingSettings);
        raceMode.RaceFinishedEvent += OnRaceFinished;
    }

    public override void Restart()
    {
        base.Restart();
        ResetRace();
        _durationToBeUnbreakable = 0f;
        _dynamics.IsPartBreakingDisabled = false;
        if (_raceMode is not null)
            _raceMode.RaceFinishedEvent += OnRaceFinished;
        AddPenalty(RacePenaltyType.Count, 0f);
    }

    public override void Update(float deltaTime)
    {
        base.Update(deltaTime);
        UpdateWrongWay();
        UpdateInheritance(deltaTime);
        UpdateProtection(deltaTime);
        UpdateEnginePenalty(deltaTime);
    }

    public override void Destroy()
    {
        Dispose();
        base.Destroy();
    }

    public void Dispose()
    {
        if (_raceMode is { } mode && mode != null)
            mode.RaceFinishedEvent -= OnRaceFinished;
        _raceMode = null;
        _history = null;
        _opponentSafetyRatingTracers.Clear();
        _pendingPenalties.Clear();
    }

    /// <summary>Returns how safely this race was driven: from 1 without penalties down to nearly 0.</summary>
    public float GetRaceSafenessValue() => 1f / MathF.Max(1f, TotalRacePenalty);

    /// <summary>Returns the weight of this race in the rating. Long races and winding tracks count more.</summary>
    public float ComputeRaceDifficulty()
    {
        if (_raceMode is not { Track: { } track, Race: { } race } mode)
            return 0f;
        float factor =
            mode.RaceModeData?.SegmentType == SegmentType.Qualifying
                ? _safetyRatingSettings.QualificationDifficultyFactor
                : _safetyRatingSettings.RaceDifficultyFactor;
        return factor * Maths.Clamp01(_racingLineAnalyzer?.RaceCompleteCoefficient ?? 0f) * track.TurnsCount * race.LapCount;
    }

    public float GetRewardRaceDifficultyRatio() =>
        Maths.Lerp(
            0.5f,
            1f,
            Maths.Clamp(ComputeRaceDifficulty(), MIN_RACE_DIFFICULTY_CLAMP, MAX_RACE_DIFFICULTY_CLAMP) / MAX_RACE_DIFFICULTY_CLAMP
        );

    /// <summary>Adds this race to the player's rating and returns the new value. Does nothing for other drivers.</summary>
    public float ComputeSafetyRatingValue()
    {
        if (_history is null)
            return SafetyRatingValue;
        float difficulty = ComputeRaceDifficulty();
        DidClearRace = TotalRacePenalty == 0f && _racingLineAnalyzer is { IsRaceFinished: true };
        if (DidClearRace)
            difficulty *= _safetyRatingSettings.CleanRaceBonusFactor;
        _history.Add(difficulty * GetRaceSafenessValue(), (int)difficulty);
        _history.Store();
        SafetyRatingValue = _history.Rate() ?? SafetyRatingValue;
        AddPenalty(RacePenaltyType.Count, 0f);
        _safetyRatingValueUpdatedEventHandler.Alive?.Invoke(this, SafetyRatingValue, DidClearRace);
        return SafetyRatingValue;
    }

    /// <summary>Applies the penalties that another player's game reports.</summary>
    public void Set(KivoSafetyRatingMessage message)
    {
        TotalRacePenalty = message.TotalRacePenalty;
        SafetyRatingValue = message.SafetyRatingValue;
        _racePenaltyEventHandler.Alive?.Invoke(this, message.RacePenaltyType, message.RacePenalty, TotalRacePenalty);
    }

    public void Log(string message) => Logger.Log(nameof(SafetyRating), $"Time {_dynamics.Time}: {message}");

    private void ResetRace()
    {
        TotalRacePenalty = 0f;
        HasCollidedOpponent = false;
        HasCollidedVillain = false;
        DidClearRace = false;
        if (_enginePenaltyCountdownTimer != 0f)
            _dynamics.Engine.MaxPedalPosition = 1f;
        _enginePenaltyCountdownTimer = 0f;
        _opponentSafetyRatingTracers.Clear();
        _pendingPenalties.Clear();
        _penaltySnapshots.Clear();
        _wrongWayStartingDistance = _racingLineAnalyzer is { IsOnWrongWay: true } ? _dynamics.Distance : NotMeasured;
    }

    private void OnRaceFinished(FinishState state)
    {
        // This state refers to the player's car, not to any other.
        if (state == FinishState.CarBroken && _dynamics.IsHero)
            TotalRacePenalty = WreckPenalty;
    }
}
