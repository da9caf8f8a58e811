using Zorvik.Kivo.Race;
using Zorvik.Race;
using Zorvik.Vehicle;
using static Sequencer;

namespace Zorvik.Kivo.Tutorial;

public sealed class RaceTimeCheckData : TutorialConditionData
{
    [Authored]
    internal TutorialOperator _operator = TutorialOperator.GREATER_EQUALS;

    /// <summary>Position along the track, from 0 to 1.</summary>
    [Authored]
    internal float _goalValue = 1f;

    public override TutorialConditionType ConditionType => TutorialConditionType.RaceTimeCheck;

    public override TutorialCondition CreateTutorialCondition()
    {
        var made = new RaceTimeCheck();
        made.SetGoal(_operator, _goalValue, 0f);
        return made;
    }
}

/// <summary>Compares the position of the player's car in the lap with a goal. Positions far from the goal are ignored.</summary>
public sealed class RaceTimeCheck : TutorialCondition
{
    /// <summary>Distance from the goal at which the position still counts, in laps.</summary>
    private const float LapTolerance = 0.05f;

    private TutorialOperator _operator;
    private float _dataGoal;
    private float _goal;
    private float _goalTop;
    private float _goalLow;
    private float _value;
    private IRunSequence? _runSequence;
    private IRaceMode? _raceMode;
    private Racer? _mainRacer;

    public RaceTimeCheck()
        : base(TutorialConditionType.RaceTimeCheck)
    {
        // The race may start before the condition is registered.
        if (TutorialManager.TryGetInstance is { } manager)
            manager.SequenceChanged += OnSequenceChanged;
    }

    /// <summary>Sets the position along the track at which the condition is met.</summary>
    /// <param name="startSplineTime">Where the lap starts on the track's spline.</param>
    public void SetGoal(TutorialOperator comparison, float goalValue, float startSplineTime)
    {
        _operator = comparison;
        _dataGoal = goalValue;
        ShiftGoal(startSplineTime);
    }

    public override void RegisterCondition()
    {
        if (TutorialManager.TryGetInstance is { } manager)
            manager.SequenceChanged += OnSequenceChanged;
        base.RegisterCondition();
    }

    public override void CheckCondition()
    {
        if (!_registered)
            return;
        if (Measure())
            Validated = TutorialManager.Instance.Operators[_operator](_value, _goal);
        base.CheckCondition();
    }

    public override void ResetCondition()
    {
        _raceMode = null;
        _mainRacer = null;
        _value = float.MaxValue;
        base.ResetCondition();
    }

    public override void Delete()
    {
        if (TutorialManager.TryGetInstance is { } manager)
            manager.SequenceChanged -= OnSequenceChanged;
    }

    private void OnSequenceChanged(ISequence sequence, SequenceEventType eventType)
    {
        if (eventType != SequenceEventType.Started || sequence is not IRunSequence run)
            return;
        _runSequence = run;
        _value = 0f;
        var race = GameManager.TryGetInstance?.CurrentGameMode as IKivoRaceMode;
        float start = race?.RaceModeSettings?.Chrono?.CheckpointSequence is [var first, ..] ? MathF.Max(first.SplineTime, 0f) : 0f;
        ShiftGoal(start);
    }

    /// <summary>
    /// Converts the goal from a position along the track to a position in the lap. A goal before the start line is near the end of the lap.
    /// </summary>
    private void ShiftGoal(float start)
    {
        _goal = _dataGoal - start;
        if (_goal < 0f)
            _goal += 1f;
        _goalTop = _goal + LapTolerance;
        _goalLow = _goal - LapTolerance;
    }

    private bool Measure()
    {
        if (_runSequence is null)
            return false;
        if (_mainRacer is null)
        {
            if (_raceMode is null)
            {
                _raceMode = GameManager.TryGetInstance?.CurrentGameMode as IRaceMode;
                return false;
            }
            _mainRacer = _raceMode.MainRacer;
        }
        if (_mainRacer?.Actor is not { } car || car == null || car.RaceLapLength <= 0f)
            return false;
        float value = Math.Clamp((car.RacingLineDistance - car.LapsDone * car.RaceLapLength) / car.RaceLapLength, 0f, 1f);
        if (value <= _goalLow || value >= _goalTop)
            return false;
        _value = value;
        return true;
    }
}
