using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>
/// Converts a steering command from -1 to 1 into a position and an angle in radians. The maximum angle and the speed of the steering depend on the
/// vehicle's speed.
/// </summary>
public sealed class SteeringControl(Dynamics dynamics)
{
    private const int Damped = 1;

    private readonly Dynamics _dynamics = dynamics;
    private readonly BitArray _flags = new();
    private readonly ValueDamper _positionDamper = new(1f, 0f);
    private float _maxAngle;
    private float _angle;
    private float _angleOffset;
    private float _angleOffsetCoefficient = 1f;

    /// <summary>Whether steering away from the centre takes time. Set for all cars except the local player's.</summary>
    public bool IsDamped
    {
        get => _flags.GetBit(Damped);
        set => _flags.SetBit(Damped, value);
    }

    public float PositionCommand
    {
        get => _positionDamper.ValueCommand;
        set => _positionDamper.ValueCommand = Maths.Clamp(value, -1f, 1f);
    }

    public float Position => _positionDamper.Value;
    public bool IsActive => Position != 0f;

    /// <summary>Whether the driver steers against the vehicle's rotation.</summary>
    public bool IsCounterSteering => IsActive && _dynamics.IsMovingForward(0f) && Maths.Sign(_dynamics.YawVelocity) != Maths.Sign(Position);

    /// <summary>Maximum change of the position per second, for damped steering.</summary>
    public float MaxVelocity
    {
        set => _positionDamper.MaxVelocity = MathF.Max(0f, value);
    }

    public float MaxAngle
    {
        get => _maxAngle;
        set => _maxAngle = Maths.Clamp(value, 0f, Constants.Pi_2);
    }

    public float MaxAngleInDeg
    {
        get => _maxAngle * Constants.RadToDeg;
        set => MaxAngle = value * Constants.DegToRad;
    }

    public float Angle
    {
        get => _angle;
        set => _angle = Maths.Clamp(value, -Constants.Pi_2, Constants.Pi_2);
    }

    public float AngleInDeg => _angle * Constants.RadToDeg;

    /// <summary>Steering angle at the centre position, used during a drift.</summary>
    public float AngleOffset
    {
        get => _angleOffset;
        set => _angleOffset = Maths.Clamp(value, -Constants.Pi_2, Constants.Pi_2);
    }

    /// <summary>Angle at which the wheels are displayed. `float.MaxValue` displays their real angle.</summary>
    public float VisualAngle { get; set; } = float.MaxValue;

    // Maximum speed and angle of the steering over the vehicle's speed in km/h. Negative speeds are for reverse.
    internal AnimationCurve _maxVelocityCurve = new();
    internal AnimationCurve _maxAngleInDegCurve = new();

    // These values have no effect. They are only stored in the vehicle's description.
    internal AnimationCurve _convergenceTimeCurve = new();
    internal float _minDeadPosition;
    internal float _maxDeadPosition;

    public float GetMaxVelocityFromCurve(float velocityInKmph) => _maxVelocityCurve.Evaluate(velocityInKmph);

    public float GetMaxAngleInDegFromCurve(float velocityInKmph) => _maxAngleInDegCurve.Evaluate(velocityInKmph);

    public void SetMaxVelocityFromCurve(float velocityInKmph) => MaxVelocity = GetMaxVelocityFromCurve(velocityInKmph);

    public void SetMaxAngleInDegFromCurve(float velocityInKmph) => MaxAngleInDeg = GetMaxAngleInDegFromCurve(velocityInKmph);

    public float GetPositionFromAngle(float angle) => _maxAngle > Constants.Epsilon ? Maths.Clamp(angle / _maxAngle, -1f, 1f) : 0f;

    public void UpdatePositionFromAngle(float angle) => PositionCommand = GetPositionFromAngle(angle);

    public void Start()
    {
        _positionDamper.Start();
        _maxAngle = 0f;
        _angle = 0f;
    }

    /// <summary>Moves the steering. Called once per simulation step.</summary>
    public void Update(float deltaTime)
    {
        float velocityInKmph = _dynamics.LongitudinalVelocity * Constants.MpsToKmph;
        SetMaxVelocityFromCurve(velocityInKmph);
        SetMaxAngleInDegFromCurve(velocityInKmph);
        UpdatePosition(deltaTime);
        UpdateAngle();
    }

    public void UpdatePosition(float deltaTime)
    {
        float position = Position;
        float command = PositionCommand;
        if (!IsDamped)
            _positionDamper.ApplyValueCommand(deltaTime);
        else if (position != 0f && Maths.Sign(command) != Maths.Sign(position))
            _positionDamper.ForceValue(0f);
        else if (MathF.Abs(command) > MathF.Abs(position))
            _positionDamper.UpdateValue(deltaTime);
        else
            _positionDamper.ApplyValueCommand(deltaTime);
    }

    /// <summary>
    /// Computes the angle from the position. At the centre, it is <see cref="AngleOffset"/>; at either end, it is the maximum angle. The offset fades
    /// faster if the driver steers against it.
    /// </summary>
    public void UpdateAngle()
    {
        float position = Position;
        float plain = position * _maxAngle;
        float pull = MathF.Min(MathF.Abs(position) * _angleOffsetCoefficient, 1f);
        if (position >= 0f)
        {
            float angle = (_maxAngle - _angleOffset) * Maths.Clamp01(position) + _angleOffset;
            Angle = plain > angle ? angle + (plain - angle) * pull : angle;
        }
        else
        {
            float angle = (_angleOffset + _maxAngle) * Maths.Clamp01(position + 1f) - _maxAngle;
            Angle = plain < angle ? angle + (plain - angle) * pull : angle;
        }
    }

    public void SerializeDescription(SerializationWriter writer)
    {
        _positionDamper.SerializeDescription(writer);
        writer.Write(_minDeadPosition);
        writer.Write(_maxDeadPosition);
        writer.WriteObject(_maxVelocityCurve);
        writer.WriteObject(_convergenceTimeCurve);
        writer.WriteObject(_maxAngleInDegCurve);
        writer.Write(_angleOffsetCoefficient);
    }

    public void DeserializeDescription(SerializationReader reader)
    {
        _positionDamper.DeserializeDescription(reader);
        _minDeadPosition = reader.ReadFinite();
        _maxDeadPosition = reader.ReadFinite();
        _maxVelocityCurve = reader.ReadCurve();
        _convergenceTimeCurve = reader.ReadCurve();
        _maxAngleInDegCurve = reader.ReadCurve();
        _angleOffsetCoefficient = reader.ReadFinite();
    }

    public void DeserializeOutdatedDescription(SerializationReader reader) => DeserializeDescription(reader);

    /// <summary>Sets the coefficient of the angle offset to 1, regardless of the description.</summary>
    public void PostDeserializeDescription() => _angleOffsetCoefficient = 1f;

    public void WriteDescriptionFile(TextWriter fileWriter)
    {
        fileWriter.WriteLine("----- Start SteeringControl -----");
        fileWriter.WriteLine("----- Start PositionDamper -----");
        _positionDamper.WriteDescriptionFile(fileWriter);
        fileWriter.WriteLine("------ End PositionDamper ------");
        Utils.Write(fileWriter, "MinDeadPosition", _minDeadPosition);
        Utils.Write(fileWriter, "MaxDeadPosition", _maxDeadPosition);
        Utils.Write(fileWriter, "MaxVelocityCurve", _maxVelocityCurve);
        Utils.Write(fileWriter, "ConvergenceTimeCurve", _convergenceTimeCurve);
        Utils.Write(fileWriter, "MaxAngleInDegCurve", _maxAngleInDegCurve);
        Utils.Write(fileWriter, "AngleOffsetCoefficient", _angleOffsetCoefficient);
        fileWriter.WriteLine("------ End SteeringControl ------");
    }

    public void SerializeVariables(SerializationWriter writer)
    {
        _flags.Serialize(writer);
        _positionDamper.SerializeVariables(writer);
        writer.Write(_maxAngle);
        writer.Write(_angle);
    }

    public void DeserializeVariables(SerializationReader reader)
    {
        _flags.Deserialize(reader);
        _positionDamper.DeserializeVariables(reader);
        _maxAngle = reader.ReadSingle();
        _angle = reader.ReadSingle();
    }
}
