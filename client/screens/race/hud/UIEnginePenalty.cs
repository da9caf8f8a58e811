using Zorvik.Vehicle;

namespace Zorvik.Kivo.Race.UI;

/// <summary>Shown while the player's engine power is reduced as a penalty.</summary>
public sealed class UIEnginePenalty : Component, IRacerViewUI
{
    [Authored]
    internal SceneObject[] _enginePenaltyVisuals = [];

    private IRaceMode? _raceMode;
    private SafetyRating? _rating;
    private bool _enginePenalty;

    public void Init(RacerView view)
    {
        _raceMode = view.Racer?.RaceMode;
        if (_raceMode is null)
            return;
        _raceMode.RaceStartedEvent += OnRaceStarted;
        _raceMode.RestartRaceEvent += Reset;
    }

    public void StartEnginePenalty()
    {
        _enginePenalty = true;
        EnableUI(true);
    }

    public void StopEnginePenalty() => Reset();

    public void Reset()
    {
        _enginePenalty = false;
        EnableUI(false);
    }

    public void EnableUI(bool enable)
    {
        foreach (SceneObject visual in _enginePenaltyVisuals)
            visual.SetActive(enable);
    }

    protected override void OnEnable()
    {
        if (GameManager.TryGetInstance is { } game)
            game.GamePausedEvent += OnGamePaused;
        EnableUI(_enginePenalty);
    }

    protected override void OnDisable()
    {
        if (GameManager.TryGetInstance is { } game)
            game.GamePausedEvent -= OnGamePaused;
    }

    protected override void OnDestroy()
    {
        if (_rating is not null)
            _rating.RacePenaltyEventHandler -= HandleRacePenaltyEvent;
        if (_raceMode != null)
        {
            _raceMode.RaceStartedEvent -= OnRaceStarted;
            _raceMode.RestartRaceEvent -= Reset;
        }
        _raceMode = null;
        _rating = null;
    }

    private void OnRaceStarted()
    {
        _rating = _raceMode?.MainRacer?.GetBehaviourAnalyzer<SafetyRating>();
        if (_rating is not null)
            _rating.RacePenaltyEventHandler += HandleRacePenaltyEvent;
    }

    private void HandleRacePenaltyEvent(SafetyRating sender, RacePenaltyType type, float racePenalty, float totalRacePenalty)
    {
        if (type == RacePenaltyType.StartEnginePenalty)
            StartEnginePenalty();
        else if (type == RacePenaltyType.StopEnginePenalty)
            StopEnginePenalty();
    }

    private void OnGamePaused(bool paused) => EnableUI(!paused && _enginePenalty);
}
