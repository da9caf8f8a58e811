using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>
/// On from the moment when a car may start from its place on the grid until it is on its way. A race's own context judges the start once,
/// tells it, and from then on applies what the driver gets for it in every step.
/// </summary>
public abstract class BaseStartContext : BaseContext
{
    /// <summary>Stands for a start that isn't judged yet, and for a countdown that nobody has told.</summary>
    protected const float Unset = float.MinValue;

    /// <summary>The start of this race hasn't been judged.</summary>
    protected bool _isActivatable = true;

    /// <summary>How well the driver has started, from -1, failed, to 1, perfect.</summary>
    protected float _successCoefficient;

    /// <summary>Seconds since the start was judged.</summary>
    protected float _timer;

    protected readonly StartContextEventArgs _eventArgs = new();

    private readonly EventQueue<StartContextEventArgs> _eventArgsList = new();
    private readonly Action _raiseEvents;
    private Listeners<EventHandler<StartContextEventArgs>> _eventHandler;
    private float _countDownTime = Unset;
    private float _timeBeforeDeactivation = 3f;
    private float _velocityDeactivation = 10f;
    private float _engineExtraTorqueScale, _extraFrictionScale;

    protected BaseStartContext(Dynamics dynamics) : base(dynamics) => _raiseEvents = RaiseEvents;

    public event EventHandler<StartContextEventArgs> EventHandler
    {
        add => _eventHandler.Add(value);
        remove => _eventHandler.Remove(value);
    }

    /// <summary>The start is still being judged. Until then an automatic gearbox stays in neutral.</summary>
    public bool IsEvaluatingSuccessCoefficient => _successCoefficient == Unset;

    /// <summary>The start counts as failed, whatever the driver does.</summary>
    public bool IsFailureForced { get; protected set; }

    /// <summary>Seconds since the start signal, so never above 0.</summary>
    public float CountDownTime { get => _countDownTime; set => _countDownTime = MathF.Min(value, 0f); }

    /// <summary>How long a judgement has its effect, in seconds.</summary>
    public float TimeBeforeDeactivation { set => _timeBeforeDeactivation = MathF.Max(0f, value); }

    /// <summary>A car that is as fast has started.</summary>
    public float VelocityDeactivationInKmph { set => _velocityDeactivation = MathF.Max(0f, value) * Constants.KmphToMps; }

    /// <summary>More torque and more grip for the driven wheels, as shares; -1 takes all of it.</summary>
    public float EngineExtraTorqueScale { get => _engineExtraTorqueScale; set => _engineExtraTorqueScale = MathF.Max(-1f, value); }
    public float ExtraFrictionScale { get => _extraFrictionScale; set => _extraFrictionScale = MathF.Max(-1f, value); }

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

    /// <summary>Ends the context. What is posted already finds nothing to tell.</summary>
    public override void Destroy()
    {
        base.Destroy();
        _eventHandler = default;
        _eventArgsList.Clear();
        _eventArgs.Destroy();
    }

    public override bool IsActivatable() =>
        base.IsActivatable() && !_dynamics.IsAutomatic && !_dynamics.HasDataExtracted && _dynamics.IsDeactivated && _isActivatable;

    public override bool IsDeactivatable() => base.IsDeactivatable()
        && (IsDeactivationForced || _dynamics.IsAutomatic || _dynamics.HasDataExtracted || _timer >= _timeBeforeDeactivation
            || MathF.Abs(_dynamics.LongitudinalVelocity) >= _velocityDeactivation || _dynamics.Collider.IsCollidingOpponent);

    public override bool TrySetState(ContextState state)
    {
        if (!base.TrySetState(state)) return false;
        if (state == ContextState.Activation)
        {
            _successCoefficient = Unset;
            _timer = 0f;
            IsFailureForced = false;
            ClearExtraScaleValues();
        }
        else if (state == ContextState.Disabled)
        {
            if (IsEvaluatingSuccessCoefficient) SetResult(successCoefficient: 0f, engineExtraTorqueScale: 0f, extraFrictionScale: 0f);
            ClearExtraScaleValues();
        }
        return true;
    }

    public override void ClearVelocity()
    {
    }

    /// <summary>Gives the vehicle more torque and grip, or less, for this step only.</summary>
    public abstract void ApplyExtraScaleValues();

    public void ClearExtraScaleValues() => _dynamics.Engine.OneStepExtraTorqueScale = 0f;

    /// <summary>Data that waits for the main thread already isn't added again.</summary>
    public void RaiseEvent(StartContextEventArgs eventArgs, bool isEventRaisedOnMainThread)
    {
        if (isEventRaisedOnMainThread && !Common.IsOnMainThread()) _eventArgsList.AddOnce(eventArgs, _raiseEvents);
        else _eventHandler.All?.Invoke(this, eventArgs);
    }

    /// <summary>Tells what waits. A listener that fails costs a warning.</summary>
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

    /// <summary>Keeps a judgement and tells it.</summary>
    protected void SetResult(float successCoefficient, float engineExtraTorqueScale, float extraFrictionScale)
    {
        _eventArgs.SuccessCoefficient = _successCoefficient = successCoefficient;
        _eventArgs.EngineExtraTorqueScale = EngineExtraTorqueScale = engineExtraTorqueScale;
        _eventArgs.ExtraFrictionScale = ExtraFrictionScale = extraFrictionScale;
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
