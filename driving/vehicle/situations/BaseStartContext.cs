using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>Active from the grid until the car has driven off. A subclass can rate the start, which results in a bonus or a penalty.</summary>
public abstract class BaseStartContext : BaseContext
{
    /// <summary>Stands for a start that wasn't rated yet, and for an unknown countdown.</summary>
    protected const float Unset = float.MinValue;

    /// <summary>Whether the start of this race wasn't rated yet.</summary>
    protected bool _isActivatable = true;

    /// <summary>Rating of the start, from -1 (failed) to 1 (perfect).</summary>
    protected float _successCoefficient;

    /// <summary>Seconds since the start was rated.</summary>
    protected float _timer;

    protected readonly StartContextEventArgs _eventArgs = new();

    private readonly EventQueue<StartContextEventArgs> _eventArgsList = new();
    private readonly Action _raiseEvents;
    private Listeners<EventHandler<StartContextEventArgs>> _eventHandler;
    private float _countDownTime = Unset;
    private float _timeBeforeDeactivation = 3f;
    private float _velocityDeactivation = 10f;
    private float _engineExtraTorqueScale;
    private float _extraFrictionScale;

    protected BaseStartContext(Dynamics dynamics)
        : base(dynamics) => _raiseEvents = RaiseEvents;

    public event EventHandler<StartContextEventArgs> EventHandler
    {
        add => _eventHandler.Add(value);
        remove => _eventHandler.Remove(value);
    }

    /// <summary>Whether the car waits for the rating of its start. An automatic gearbox then stays in neutral.</summary>
    public bool IsEvaluatingSuccessCoefficient => _successCoefficient == Unset;

    /// <summary>Whether the start counts as failed, independently of the driver. Nothing sets this to true.</summary>
    public bool IsFailureForced { get; protected set; }

    /// <summary>Time relative to the start signal in seconds, never positive.</summary>
    public float CountDownTime
    {
        get => _countDownTime;
        set => _countDownTime = MathF.Min(value, 0f);
    }

    /// <summary>Duration of the bonus or penalty, in seconds.</summary>
    public float TimeBeforeDeactivation
    {
        set => _timeBeforeDeactivation = MathF.Max(0f, value);
    }

    /// <summary>Speed above which the start is over.</summary>
    public float VelocityDeactivationInKmph
    {
        set => _velocityDeactivation = MathF.Max(0f, value) * Constants.KmphToMps;
    }

    /// <summary>
    /// How much more torque the engine has, as a fraction. -1 means no torque. The next property does the same for the friction of the driven wheels.
    /// </summary>
    public float EngineExtraTorqueScale
    {
        get => _engineExtraTorqueScale;
        set => _engineExtraTorqueScale = MathF.Max(-1f, value);
    }

    public float ExtraFrictionScale
    {
        get => _extraFrictionScale;
        set => _extraFrictionScale = MathF.Max(-1f, value);
    }

    public override void Start()
    {
        base.Start();
        _successCoefficient = 0f;
        _timer = 0f;
        IsFailureForced = false;
        _isActivatable = true;
        _countDownTime = Unset;
        ClearExtraScaleValues();
        _eventArgs.Clear();
    }

    /// <summary>Destroys the context. Events that were already posted are no longer raised.</summary>
    public override void Destroy()
    {
        base.Destroy();
        _eventHandler = default;
        _eventArgsList.Clear();
        _eventArgs.Destroy();
    }

    public override bool IsActivatable() =>
        base.IsActivatable() && !_dynamics.IsAutomatic && !_dynamics.HasDataExtracted && _dynamics.IsDeactivated && _isActivatable;

    public override bool IsDeactivatable() =>
        base.IsDeactivatable()
        && (
            IsDeactivationForced
            || _dynamics.IsAutomatic
            || _dynamics.HasDataExtracted
            || _timer >= _timeBeforeDeactivation
            || MathF.Abs(_dynamics.LongitudinalVelocity) >= _velocityDeactivation
            || _dynamics.Collider.IsCollidingOpponent
        );

    public override bool TrySetState(ContextState state)
    {
        if (!base.TrySetState(state))
            return false;
        if (state == ContextState.Activation)
        {
            _successCoefficient = Unset;
            _timer = 0f;
            IsFailureForced = false;
            ClearExtraScaleValues();
        }
        else if (state == ContextState.Disabled)
        {
            if (IsEvaluatingSuccessCoefficient)
                SetResult(successCoefficient: 0f, engineExtraTorqueScale: 0f, extraFrictionScale: 0f);
            ClearExtraScaleValues();
        }
        return true;
    }

    public override void ClearVelocity() { }

    /// <summary>Applies the additional torque and friction for this step only.</summary>
    public abstract void ApplyExtraScaleValues();

    public void ClearExtraScaleValues() => _dynamics.Engine.OneStepExtraTorqueScale = 0f;

    /// <summary>Raises an event. Data that is already queued for the main thread isn't added again.</summary>
    public void RaiseEvent(StartContextEventArgs eventArgs, bool isEventRaisedOnMainThread)
    {
        if (isEventRaisedOnMainThread && !Common.IsOnMainThread())
            _eventArgsList.AddOnce(eventArgs, _raiseEvents);
        else
            _eventHandler.All?.Invoke(this, eventArgs);
    }

    /// <summary>Raises the queued events. Exceptions in listeners are logged as warnings.</summary>
    public void RaiseEvents()
    {
        List<StartContextEventArgs> items = _eventArgsList.TakeAll();
        foreach (StartContextEventArgs eventArgs in items)
        {
            try
            {
                _eventHandler.All?.Invoke(this, eventArgs);
            }
            catch (Exception error)
            {
                Log.Warning($"{_dynamics.Name} - RaiseEvents exception: {error}");
            }
        }
        _eventArgsList.Recycle(items);
    }

    /// <summary>Stores the rating and raises an event.</summary>
    protected void SetResult(float successCoefficient, float engineExtraTorqueScale, float extraFrictionScale)
    {
        _successCoefficient = successCoefficient;
        _eventArgs.SuccessCoefficient = successCoefficient;
        EngineExtraTorqueScale = engineExtraTorqueScale;
        _eventArgs.EngineExtraTorqueScale = engineExtraTorqueScale;
        ExtraFrictionScale = extraFrictionScale;
        _eventArgs.ExtraFrictionScale = extraFrictionScale;
        RaiseEvent(_eventArgs, isEventRaisedOnMainThread: true);
    }

    public override void SerializeVariables(SerializationWriter writer)
    {
        base.SerializeVariables(writer);
        writer.Write(_isActivatable);
        writer.Write(_successCoefficient);
        writer.Write(_timer);
        writer.Write(IsFailureForced);
    }

    public override void DeserializeVariables(SerializationReader reader)
    {
        base.DeserializeVariables(reader);
        _isActivatable = reader.ReadBoolean();
        _successCoefficient = reader.ReadSingle();
        _timer = reader.ReadSingle();
        IsFailureForced = reader.ReadBoolean();
    }
}
