namespace Zorvik.Inputs;

/// <summary>A stick or directional pad. Each of its four directions can be pressed like a button.</summary>
public class TwoAxisInputControl
{
    public float LowerDeadZone;
    public float UpperDeadZone = 1f;

    /// <summary>Whether no dead zone is applied.</summary>
    public bool Raw;

    private bool _clearInputState;
    private float _stateThreshold;

    public float X { get; private set; }
    public float Y { get; private set; }
    public OneAxisInputControl Left { get; } = new();
    public OneAxisInputControl Right { get; } = new();
    public OneAxisInputControl Up { get; } = new();
    public OneAxisInputControl Down { get; } = new();

    /// <summary>The last tick in which the value changed.</summary>
    public ulong UpdateTick { get; private set; }
    public bool HasChanged { get; private set; }

    public bool State { get; private set; }
    public bool LastState { get; private set; }
    public bool IsPressed => State;
    public bool WasPressed => State && !LastState;
    public bool WasReleased => !State && LastState;

    public Vector2 Value { get; private set; }
    public Vector2 Vector => Value;
    public Vector2 LastValue { get; private set; }

    /// <summary>The stick's direction in degrees: up is 0, right is 90.</summary>
    public float Angle => Utility.VectorToAngle(Value);

    /// <summary>Value above which a direction counts as pressed.</summary>
    public float StateThreshold
    {
        get => _stateThreshold;
        set => _stateThreshold = Left.StateThreshold = Right.StateThreshold = Up.StateThreshold = Down.StateThreshold = value;
    }

    public static implicit operator bool(TwoAxisInputControl control) => control.State;

    public static implicit operator Vector2(TwoAxisInputControl control) => control.Value;

    public static implicit operator Vector3(TwoAxisInputControl control) => new(control.Value.X, control.Value.Y, 0f);

    public void UpdateWithAxes(float x, float y, ulong updateTick, float deltaTime)
    {
        LastState = State;
        LastValue = Value;
        Value = Raw ? new Vector2(x, y) : Utility.ApplyCircularDeadZone(x, y, LowerDeadZone, UpperDeadZone);
        X = Value.X;
        Y = Value.Y;

        Left.CommitWithValue(MathF.Max(0f, -X), updateTick, deltaTime);
        Right.CommitWithValue(MathF.Max(0f, X), updateTick, deltaTime);
        float up = InputManager.InvertYAxis ? -Y : Y;
        Up.CommitWithValue(MathF.Max(0f, up), updateTick, deltaTime);
        Down.CommitWithValue(MathF.Max(0f, -up), updateTick, deltaTime);
        State = Up.State || Down.State || Left.State || Right.State;

        if (_clearInputState)
        {
            LastState = State;
            LastValue = Value;
            HasChanged = false;
            _clearInputState = false;
            return;
        }
        HasChanged = Value != LastValue;
        if (HasChanged)
            UpdateTick = updateTick;
    }

    /// <summary>Takes the values of another stick, and applies this stick's dead zone to them.</summary>
    public void Filter(TwoAxisInputControl twoAxisInputControl, float deltaTime) =>
        UpdateWithAxes(twoAxisInputControl.X, twoAxisInputControl.Y, InputManager.CurrentTick, deltaTime);

    /// <summary>Resets the state. A stick that is still held afterwards doesn't start a new press.</summary>
    public virtual void ClearInputState()
    {
        Left.ClearInputState();
        Right.ClearInputState();
        Up.ClearInputState();
        Down.ClearInputState();
        LastState = false;
        State = false;
        LastValue = Vector2.Zero;
        Value = Vector2.Zero;
        _clearInputState = true;
    }
}
