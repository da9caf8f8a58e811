using Zorvik.Serialization;

namespace Zorvik.Missions;

/// <summary>The player's stored progress in a mission.</summary>
public class IMissionData
{
    [DtdSerializeField]
    internal DateTime _dateStarted = DateTime.MinValue;

    [DtdSerializeField]
    internal DateTime _dateFinished = DateTime.MinValue;

    [DtdSerializeField]
    internal bool _finishSent;

    [DtdSerializeField]
    internal string _identifierToken = "";

    private Listeners<Action> _dataChangedEvent;

    public event Action DataChangedEvent
    {
        add => _dataChangedEvent.Add(value);
        remove => _dataChangedEvent.Remove(value);
    }

    /// <summary>Time at which the mission was started. Can only be set once until the data is reset.</summary>
    public DateTime DateStarted
    {
        get => _dateStarted;
        set => SetOnce(ref _dateStarted, value);
    }

    /// <summary>Time at which the mission was completed. Can only be set once until the data is reset.</summary>
    public DateTime DateFinished
    {
        get => _dateFinished;
        set => SetOnce(ref _dateFinished, value);
    }

    /// <summary>Whether <see cref="IMission.MissionFinishedEvent"/> was raised for this run.</summary>
    public bool FinishSent
    {
        get => _finishSent;
        set => Set(ref _finishSent, value);
    }

    /// <summary>Identifies a run of the mission, so that no run is rewarded twice.</summary>
    public string IdentifierToken
    {
        get => _identifierToken;
        set => Set(ref _identifierToken, value);
    }

    public void SetDirty() => _dataChangedEvent.Alive?.Invoke();

    // The backend stores this JSON as the progress of the e-sport mission. It contains no dates.

    public virtual JSONClass WriteJSON() => new() { [nameof(_finishSent)] = _finishSent, [nameof(_identifierToken)] = _identifierToken };

    /// <summary>Reads the data. Missing values stay unchanged.</summary>
    public virtual void ReadJSON(JSONNode? json)
    {
        _finishSent = json?[nameof(_finishSent)]?.AsBool ?? _finishSent;
        _identifierToken = json?[nameof(_identifierToken)]?.AsText ?? _identifierToken;
    }

    /// <summary>Resets the data without raising the event.</summary>
    public virtual void Reset()
    {
        _dateStarted = DateTime.MinValue;
        _dateFinished = DateTime.MinValue;
        _finishSent = false;
        _identifierToken = "";
    }

    /// <summary>Sets a field, and raises the event if the value has changed.</summary>
    protected void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        SetDirty();
    }

    private void SetOnce(ref DateTime date, DateTime value)
    {
        if (date == DateTime.MinValue)
            Set(ref date, value);
    }
}

/// <summary>Data of missions that are either completed or not.</summary>
public sealed class GenericMissionData : IMissionData
{
    [DtdSerializeField]
    internal bool _isFinished;

    public bool IsFinished
    {
        get => _isFinished;
        set => Set(ref _isFinished, value);
    }

    public override JSONClass WriteJSON()
    {
        JSONClass json = base.WriteJSON();
        json[nameof(_isFinished)] = _isFinished;
        return json;
    }

    public override void ReadJSON(JSONNode? json)
    {
        base.ReadJSON(json);
        _isFinished = json?[nameof(_isFinished)]?.AsBool ?? _isFinished;
    }

    public override void Reset()
    {
        base.Reset();
        _isFinished = false;
    }
}

/// <summary>Data of missions that require an amount.</summary>
public sealed class GenericQuantityMissionData : IMissionData
{
    [DtdSerializeField]
    internal float _acquiredQuantity;

    public float AcquiredQuantity
    {
        get => _acquiredQuantity;
        set => Set(ref _acquiredQuantity, value);
    }

    public override void Reset()
    {
        base.Reset();
        _acquiredQuantity = 0f;
    }
}

/// <summary>Data of missions that require a number of steps.</summary>
public sealed class GenericStepMissionData : IMissionData
{
    [DtdSerializeField]
    internal int _stepsDone;

    public int StepsDone
    {
        get => _stepsDone;
        set => Set(ref _stepsDone, value);
    }

    public override void Reset()
    {
        base.Reset();
        _stepsDone = 0;
    }
}

/// <summary>Data of missions that require a number of races.</summary>
public sealed class FinishRaceData : IMissionData
{
    [DtdSerializeField]
    internal int _finishedRaces;

    public int FinishedRaces
    {
        get => _finishedRaces;
        set => Set(ref _finishedRaces, value);
    }

    public override JSONClass WriteJSON()
    {
        JSONClass json = base.WriteJSON();
        json[nameof(_finishedRaces)] = _finishedRaces;
        return json;
    }

    public override void ReadJSON(JSONNode? json)
    {
        base.ReadJSON(json);
        _finishedRaces = json?[nameof(_finishedRaces)]?.AsInt ?? _finishedRaces;
    }

    public override void Reset()
    {
        base.Reset();
        _finishedRaces = 0;
    }
}
