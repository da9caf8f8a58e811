using Zorvik.Serialization;

namespace Zorvik.Common;

/// <summary>A value that follows a command with a lag. Its velocity (per second) and its acceleration can be limited.</summary>
public class ValueDamper
{
    // `SerializeVariables` stores these masks: don't change them.
    private const int AccelerationClampedFlag = 1;
    private const int VelocityControlledFlag = 2;
    private const int VelocityClampedFlag = 4;

    private readonly BitArray _flags = new();
    private float _acceleration;
    private float _maxAcceleration;
    private float _velocity;
    private float _maxVelocity;
    private float _value;
    private float _valueCommand;
    private float _maxValue;
    private float _convergenceTime;

    public ValueDamper(float maxValue, float convergenceTime)
    {
        _maxValue = maxValue;
        ConvergenceTime = convergenceTime;
    }

    public ValueDamper(float maxValue, float maxVelocity, float convergenceTime)
        : this(maxValue, convergenceTime) => MaxVelocity = maxVelocity;

    /// <summary>The time constant of the lag in seconds. With 0 only the limits delay the value.</summary>
    public float ConvergenceTime
    {
        set => _convergenceTime = MathF.Max(0f, value);
    }

    /// <summary>The maximum velocity. Setting it enables the velocity limit and disables <see cref="IsVelocityControlled"/>.</summary>
    public float MaxVelocity
    {
        set
        {
            _maxVelocity = value;
            IsVelocityControlled = false;
            IsVelocityClamped = true;
        }
    }

    public bool IsAccelerationClamped
    {
        get => _flags.GetBit(AccelerationClampedFlag);
        set => _flags.SetBit(AccelerationClampedFlag, value);
    }

    /// <summary>Whether the value keeps its velocity and ignores the command.</summary>
    public bool IsVelocityControlled
    {
        get => _flags.GetBit(VelocityControlledFlag);
        set => _flags.SetBit(VelocityControlledFlag, value);
    }

    public bool IsVelocityClamped
    {
        get => _flags.GetBit(VelocityClampedFlag);
        set => _flags.SetBit(VelocityClampedFlag, value);
    }

    public float Value => _value;

    public float ValueCommand
    {
        get => _valueCommand;
        set => _valueCommand = value;
    }

    /// <summary>The command minus the value.</summary>
    public float ValueOffset => _valueCommand - _value;

    public void Start() => ForceValue(0f);

    /// <summary>Sets the value and the command, and stops any movement.</summary>
    public void ForceValue(float value)
    {
        _acceleration = 0f;
        _velocity = 0f;
        _value = value;
        _valueCommand = value;
    }

    /// <summary>Updates the value. It may overshoot the command if `deltaTime` is longer than the convergence time.</summary>
    public void UpdateValue(float deltaTime)
    {
        if (!(deltaTime > 0f))
            return;
        float step = _valueCommand - _value;
        if (_convergenceTime != 0f)
            step *= deltaTime / _convergenceTime;
        if (IsVelocityControlled)
        {
            step = _velocity * deltaTime;
        }
        else if (IsAccelerationClamped || IsVelocityClamped)
        {
            float velocity = step / deltaTime;
            if (IsAccelerationClamped)
            {
                _acceleration = Maths.Clamp((velocity - _velocity) / deltaTime, -_maxAcceleration, _maxAcceleration);
                velocity = _velocity + _acceleration * deltaTime;
            }
            _velocity = Maths.Clamp(velocity, -_maxVelocity, _maxVelocity);
            step = _velocity * deltaTime;
        }
        _value = Maths.Clamp(_value + step, -_maxValue, _maxValue);
    }

    /// <summary>Sets the value to the command, regardless of the limits.</summary>
    public void ApplyValueCommand(float deltaTime)
    {
        _velocity = ValueOffset / deltaTime;
        _value = _valueCommand;
    }

    /// <summary>Writes the settings for a vehicle description.</summary>
    public void SerializeDescription(SerializationWriter writer)
    {
        writer.Write(IsVelocityControlled);
        writer.Write(IsAccelerationClamped);
        writer.Write(IsVelocityClamped);
        writer.Write(_maxAcceleration);
        writer.Write(_maxVelocity);
        writer.Write(_maxValue);
        writer.Write(_convergenceTime);
    }

    public void DeserializeDescription(SerializationReader reader)
    {
        IsVelocityControlled = reader.ReadBoolean();
        IsAccelerationClamped = reader.ReadBoolean();
        IsVelocityClamped = reader.ReadBoolean();
        _maxAcceleration = reader.ReadFinite();
        _maxVelocity = reader.ReadFinite();
        _maxValue = reader.ReadFinite();
        _convergenceTime = reader.ReadFinite();
    }

    /// <summary>Reads a description from an older version. The layout has never changed.</summary>
    public void DeserializeOutdatedDescription(SerializationReader reader) => DeserializeDescription(reader);

    /// <summary>Writes the current state for a rewind frame.</summary>
    public void SerializeVariables(SerializationWriter writer)
    {
        _flags.Serialize(writer);
        writer.Write(_acceleration);
        writer.Write(_velocity);
        writer.Write(_value);
        writer.Write(_valueCommand);
    }

    public void DeserializeVariables(SerializationReader reader)
    {
        _flags.Deserialize(reader);
        _acceleration = reader.ReadSingle();
        _velocity = reader.ReadSingle();
        _value = reader.ReadSingle();
        _valueCommand = reader.ReadSingle();
    }

    public void WriteDescriptionFile(TextWriter fileWriter)
    {
        Utils.Write(fileWriter, "IsVelocityControlled", IsVelocityControlled);
        Utils.Write(fileWriter, "IsAccelerationClamped", IsAccelerationClamped);
        Utils.Write(fileWriter, "IsVelocityClamped", IsVelocityClamped);
        Utils.Write(fileWriter, "MaxAcceleration", _maxAcceleration);
        Utils.Write(fileWriter, "MaxVelocity", _maxVelocity);
        Utils.Write(fileWriter, "MaxValue", _maxValue);
        Utils.Write(fileWriter, "ConvergenceTime", _convergenceTime);
    }
}
