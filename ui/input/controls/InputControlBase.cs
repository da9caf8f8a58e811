namespace Zorvik.Inputs;

/// <summary>An input, such as a key or an axis. Its sources report their values in each tick, and the strongest value counts.</summary>
public abstract class InputControlBase
{
    // Real seconds until a held press repeats for the first time, then between further repeats.
    public float FirstRepeatDelay = 0.8f;
    public float RepeatDelay = 0.1f;

    // The longest click, and the longest pause between the clicks of a double click, in seconds.
    public float ClickDelay = 0.4f;
    public float DoubleClickDelay = 0.2f;

    /// <summary>Whether no dead zone is applied.</summary>
    public bool Raw;

    /// <summary>Whether the control reports input.</summary>
    public bool Enabled = true;

    private float _sensitivity = 1f;
    private float _lowerDeadZone;
    private float _upperDeadZone = 1f;
    private float _stateThreshold;
    private ulong _pendingTick;
    private bool _pendingCommit;
    private bool _wasRepeated;
    private bool _wasClick;
    private bool _isDoubleClickHolding;
    private bool _clearInputState;
    private double _nextRepeatTime;
    private double _clickDeadlineTime;
    private double _lastClickTime = double.NegativeInfinity;
    private InputControlState _lastState;
    private InputControlState _nextState;
    private InputControlState _thisState;

    /// <summary>The last tick in which the state changed.</summary>
    public ulong UpdateTick { get; private set; }

    /// <summary>The tick in which the last press began. It identifies the press.</summary>
    public ulong PressTick { get; private set; }

    /// <summary>Stored; nothing reads it.</summary>
    public float Sensitivity
    {
        get => _sensitivity;
        set => _sensitivity = Maths.Clamp01(value);
    }

    public float LowerDeadZone
    {
        get => _lowerDeadZone;
        set => _lowerDeadZone = Maths.Clamp01(value);
    }

    public float UpperDeadZone
    {
        get => _upperDeadZone;
        set => _upperDeadZone = Maths.Clamp01(value);
    }

    /// <summary>Value above which the control counts as pressed.</summary>
    public float StateThreshold
    {
        get => _stateThreshold;
        set => _stateThreshold = Maths.Clamp01(value);
    }

    public bool State => Enabled && _thisState.State;
    public bool LastState => Enabled && _lastState.State;
    public float Value => Enabled ? _thisState.Value : 0f;
    public float LastValue => Enabled ? _lastState.Value : 0f;
    public float RawValue => Enabled ? _thisState.RawValue : 0f;

    /// <summary>The value that was reported for this tick but not committed yet.</summary>
    public float NextRawValue => Enabled ? _nextState.RawValue : 0f;

    public bool HasChanged => Enabled && InputControlState.AreDifferent(_thisState, _lastState);
    public bool IsPressed => State;
    public bool WasPressed => State && !_lastState.State;
    public bool WasReleased => Enabled && !_thisState.State && _lastState.State;
    public bool WasClick => Enabled && _wasClick;
    public bool IsDoubleClickHolding => Enabled && _isDoubleClickHolding;
    public bool WasRepeated => Enabled && _wasRepeated;

    public static implicit operator bool(InputControlBase control) => control.State;

    public static implicit operator float(InputControlBase control) => control.Value;

    /// <summary>Reports a value for this tick. Returns whether it is the strongest value so far.</summary>
    public bool UpdateWithValue(float value, ulong updateTick, float deltaTime)
    {
        Open(updateTick);
        if (MathF.Abs(value) <= MathF.Abs(_nextState.RawValue))
            return false;
        SetNextState(value, Raw ? value : Utility.ApplyDeadZone(value, _lowerDeadZone, _upperDeadZone));
        return true;
    }

    /// <summary>Reports whether one source is pressed. The control is pressed if any source is pressed.</summary>
    public bool UpdateWithState(bool state, ulong updateTick, float deltaTime)
    {
        Open(updateTick);
        _nextState.State |= state;
        _nextState.Value = _nextState.RawValue = _nextState.State ? 1f : 0f;
        return state;
    }

    /// <summary>Replaces the value that was reported for the tick.</summary>
    public void SetValue(float value, ulong updateTick)
    {
        if (updateTick > _pendingTick)
            Begin(updateTick);
        SetNextState(value, value);
    }

    public void CommitWithValue(float value, ulong updateTick, float deltaTime)
    {
        UpdateWithValue(value, updateTick, deltaTime);
        Commit();
    }

    public void CommitWithState(bool state, ulong updateTick, float deltaTime)
    {
        UpdateWithState(state, updateTick, deltaTime);
        Commit();
    }

    public void Commit()
    {
        _pendingCommit = false;
        _thisState = _nextState;
        if (_clearInputState)
        {
            _lastState = _nextState;
            _clearInputState = false;
            UpdateTick = _pendingTick;
            return;
        }
        if (_thisState.State && !_lastState.State)
            PressTick = _pendingTick;
        FindClicks();
        if (InputControlState.AreDifferent(_thisState, _lastState))
            UpdateTick = _pendingTick;
    }

    /// <summary>Resets the state. A control that is still held afterwards doesn't start a new press.</summary>
    public virtual void ClearInputState()
    {
        _lastState = default;
        _nextState = default;
        _thisState = default;
        _wasRepeated = false;
        _clearInputState = true;
    }

    private void Open(ulong tick)
    {
        if (tick == _pendingTick)
            return;
        if (tick < _pendingTick)
            throw new InvalidOperationException("Cannot be updated with an earlier tick.");
        if (_pendingCommit)
            throw new InvalidOperationException("Cannot be updated for a new tick until pending tick is committed.");
        Begin(tick);
    }

    private void Begin(ulong tick)
    {
        _lastState = _thisState;
        _nextState = default;
        _pendingTick = tick;
        _pendingCommit = true;
    }

    private void SetNextState(float rawValue, float value)
    {
        _nextState.RawValue = rawValue;
        _nextState.Value = value;
        _nextState.State = Utility.AbsoluteIsOverThreshold(value, _stateThreshold);
    }

    private void FindClicks()
    {
        _wasRepeated = false;
        _wasClick = false;
        double now = Clock.RealTimeExact;
        if (_thisState.State && _lastState.State)
        {
            if (now < _nextRepeatTime)
                return;
            _wasRepeated = true;
            _nextRepeatTime = now + RepeatDelay;
        }
        else if (_thisState.State)
        {
            _nextRepeatTime = now + FirstRepeatDelay;
            _clickDeadlineTime = now + ClickDelay;
            _isDoubleClickHolding |= now <= _lastClickTime + DoubleClickDelay;
        }
        else
        {
            _isDoubleClickHolding = false;
            if (!_lastState.State)
                return;
            _nextRepeatTime = 0;
            if (now > _clickDeadlineTime)
                return;
            _wasClick = true;
            _lastClickTime = now;
        }
    }
}

/// <summary>One side of a stick, or two opposed sides in one value.</summary>
public class OneAxisInputControl : InputControlBase;
