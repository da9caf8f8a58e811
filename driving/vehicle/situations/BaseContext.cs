using Zorvik.Serialization;

namespace Zorvik.Vehicle;

public enum ContextState : byte
{
    /// <summary>Being activated gradually.</summary>
    Activation = 0,
    Activated = 1,

    /// <summary>Being deactivated gradually.</summary>
    Deactivation = 2,
    Disabled = 3,

    /// <summary>Before the first start.</summary>
    Count = 4,
}

/// <summary>A situation that affects a vehicle, for example a jump, a drift or contact with a wall. Starts and ends gradually.</summary>
public abstract class BaseContext(Dynamics dynamics)
{
    private const int DeactivationForced = 1;

    protected Dynamics _dynamics = dynamics;
    protected BitArray _flags = new();

    private ContextState _state = ContextState.Count;
    private float _stateTimer;

    // The timer counts up during the activation, and down during the deactivation. All times are in seconds.
    private float _activationTimer;
    private float _activationTime;
    private float _deactivationTime;
    private float _activationCoefficientDerivative;
    private float _activationCoefficient;
    private float _timerCoefficient = 1f;

    public CarDynamics CarDynamics => (CarDynamics)_dynamics;
    public ContextState State => _state;
    public bool IsActivating => _state == ContextState.Activation;
    public bool IsActivated => _state == ContextState.Activated;
    public bool IsDeactivating => _state == ContextState.Deactivation;
    public bool IsDisabled => _state == ContextState.Disabled;

    /// <summary>Whether the context isn't disabled. Also true before the first start.</summary>
    public bool IsActive => _state != ContextState.Disabled;

    public float StateTimer => _stateTimer;

    /// <summary>Degree of activation, from 0 to 1. Can exceed 1 if the deactivation begins before the activation is complete.</summary>
    public float ActivationCoefficient => _activationCoefficient;

    /// <summary>Change of the coefficient per second.</summary>
    public float ActivationCoefficientDerivative => _activationCoefficientDerivative;

    public bool IsDeactivationForced => _flags.GetBit(DeactivationForced);

    public float ActivationTime
    {
        get => _activationTime;
        set => _activationTime = MathF.Max(0f, value);
    }

    public float DeactivationTime
    {
        get => _deactivationTime;
        set => _deactivationTime = MathF.Max(0f, value);
    }

    /// <summary>Speed factor for the current activation or deactivation only.</summary>
    public float TimerCoefficient
    {
        set => _timerCoefficient = value;
    }

    public virtual void Destroy()
    {
        _dynamics = null!;
        _flags = null!;
    }

    public virtual void Start() => Reset();

    public virtual void Stop() => Reset();

    public virtual bool IsActivatable() => !IsDeactivationForced && _state is ContextState.Deactivation or ContextState.Disabled;

    public virtual bool IsDeactivatable() => IsDeactivationForced || _state is ContextState.Activation or ContextState.Activated;

    public virtual bool TrySetState(ContextState state)
    {
        if (_state == state)
            return false;
        _state = state;
        _stateTimer = 0f;
        return true;
    }

    /// <summary>Resets values that depend on the vehicle's speed.</summary>
    public abstract void ClearVelocity();

    protected abstract void SimulateActivationState(float deltaTime);
    protected abstract void SimulateActivatedState(float deltaTime);
    protected abstract void SimulateDeactivationState(float deltaTime);

    /// <summary>Activates the context immediately. A later deactivation takes its whole duration.</summary>
    public bool TryActivateAtOnce()
    {
        EndRamp(timer: _deactivationTime, coefficient: 1f);
        return TrySetState(ContextState.Activated);
    }

    public bool TryActivate() => IsActivatable() && Switch(ContextState.Activation);

    public bool TryDeactivate() => IsDeactivatable() && Switch(ContextState.Deactivation);

    /// <summary>Activates the context if possible. Returns whether <see cref="Simulate"/> must be called in this step.</summary>
    public bool HasToBeSimulated() => TryActivate() || _state != ContextState.Disabled;

    public void Simulate(float deltaTime)
    {
        UpdateState(deltaTime);
        switch (_state)
        {
            case ContextState.Activation:
                SimulateActivationState(deltaTime);
                break;
            case ContextState.Activated:
                SimulateActivatedState(deltaTime);
                break;
            case ContextState.Deactivation:
                SimulateDeactivationState(deltaTime);
                break;
        }
        TryDeactivate();
    }

    /// <summary>Reverts the context's changes to the vehicle. Called when an active context is restarted or stopped.</summary>
    protected virtual void Release() { }

    private void Reset()
    {
        if (_state is not (ContextState.Disabled or ContextState.Count))
            Release();
        ClearState();
    }

    protected void ClearState()
    {
        _stateTimer = 0f;
        _activationTimer = 0f;
        _state = ContextState.Disabled;
        _activationCoefficient = 0f;
    }

    private void UpdateState(float deltaTime)
    {
        _stateTimer += deltaTime;
        if (_state == ContextState.Deactivation)
        {
            _activationTimer -= _timerCoefficient * deltaTime;
            MoveCoefficient(_deactivationTime);
            if (_activationTimer > 0f)
                return;
            EndRamp(timer: 0f, coefficient: 0f);
            TrySetState(ContextState.Disabled);
        }
        else if (_state == ContextState.Activation)
        {
            _activationTimer += _timerCoefficient * deltaTime;
            MoveCoefficient(_activationTime);
            if (_activationTime > _activationTimer)
                return;
            // Set the timer so that a later deactivation takes the whole deactivation time.
            EndRamp(timer: _deactivationTime, coefficient: 1f);
            TrySetState(ContextState.Activated);
        }
    }

    private void MoveCoefficient(float rampTime)
    {
        if (rampTime <= 0f)
            return;
        float coefficient = _activationTimer / rampTime;
        _activationCoefficientDerivative = (coefficient - _activationCoefficient) * _dynamics.Frequency;
        _activationCoefficient = coefficient;
    }

    private void EndRamp(float timer, float coefficient)
    {
        _activationCoefficientDerivative = 0f;
        _activationTimer = timer;
        _activationCoefficient = coefficient;
        _timerCoefficient = 1f;
    }

    private bool Switch(ContextState state)
    {
        TrySetState(state);
        return true;
    }

    public virtual void SerializeDescription(SerializationWriter writer)
    {
        writer.Write(_activationTime);
        writer.Write(_deactivationTime);
    }

    public virtual void DeserializeDescription(SerializationReader reader)
    {
        _activationTime = reader.ReadFinite();
        _deactivationTime = reader.ReadFinite();
    }

    public virtual void DeserializeOutdatedDescription(SerializationReader reader) => DeserializeDescription(reader);

    public virtual void PostDeserializeDescription() { }

    public virtual void WriteDescriptionFile(TextWriter fileWriter)
    {
        Utils.Write(fileWriter, "ActivationTime", _activationTime, "s");
        Utils.Write(fileWriter, "DeactivationTime", _deactivationTime, "s");
    }

    public virtual void SerializeVariables(SerializationWriter writer)
    {
        _flags.Serialize(writer);
        writer.Write((byte)_state);
        writer.Write(_stateTimer);
        writer.Write(_activationTimer);
    }

    public virtual void DeserializeVariables(SerializationReader reader)
    {
        _flags.Deserialize(reader);
        _state = (ContextState)reader.ReadId((int)ContextState.Count);
        _stateTimer = reader.ReadSingle();
        _activationTimer = reader.ReadSingle();
        // The derivative isn't stored, and is only updated during activation and deactivation.
        _activationCoefficientDerivative = 0f;
        _activationCoefficient = _state switch
        {
            ContextState.Activated => 1f,
            ContextState.Activation when _activationTime > 0f => _activationTimer / _activationTime,
            ContextState.Deactivation when _deactivationTime > 0f => _activationTimer / _deactivationTime,
            _ => 0f,
        };
    }

    public virtual void PostDeserializeVariables() { }
}
