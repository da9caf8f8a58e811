namespace Zorvik.Vehicle;

/// <summary>Estimates the current motion of a remote vehicle. Averages its last received motions for a smooth result.</summary>
public sealed class MotionDamper
{
    /// <summary>Interval that <see cref="TryAddMotion"/> reports for a motion that is older than the last one.</summary>
    public const float NoInterval = float.MinValue;

    private const float _accelerationCoefficient = 1f;

    private struct Sample
    {
        public float Time;
        public float YawVelocity;
        public Vector3 Acceleration;
        public Vector3 Velocity;
        public Vector3 Position;
        public Vector3 Up;
        public Vector3 Forward;
    }

    // A ring buffer of the last received motions. `Clear` fills it with copies of one motion. Received motions then replace these copies.
    private Sample[] _samples = [];
    private int _index;

    public MotionDamper(int order, LiteMotion defaultLiteMotion)
    {
        Order = order;
        Clear(defaultLiteMotion);
    }

    /// <summary>Number of stored motions. Call <see cref="Clear"/> after changing it.</summary>
    public int Order
    {
        get => _samples.Length;
        set
        {
            _samples = new Sample[Math.Max(1, value)];
            _index = 0;
        }
    }

    /// <summary>Whether received motions have replaced all copies from the last <see cref="Clear"/>.</summary>
    public bool IsValid { get; private set; }

    /// <summary>Whether no motion was added since the buffer was cleared.</summary>
    public bool IsEmpty => !IsValid && _index == 0;

    public void Clear(LiteMotion defaultLiteMotion)
    {
        IsValid = false;
        _index = 0;
        Array.Fill(_samples, MakeSample(Vector3.Zero, defaultLiteMotion, time: 0f));
    }

    /// <summary>Replaces all stored motions but keeps their times. Called after the vehicle was moved to another place.</summary>
    public void MoveTo(LiteMotion motion)
    {
        foreach (ref Sample sample in _samples.AsSpan())
            sample = MakeSample(Vector3.Zero, motion, sample.Time);
    }

    public void Destroy() => _samples = [];

    /// <summary>Adds a motion. Returns false if it is older than the last one.</summary>
    /// <param name="time">Time of sending, on the sender's clock.</param>
    public bool TryAddMotion(Vector3 acceleration, LiteMotion motion, float time, out float timeIntervalBetweenMotions)
    {
        timeIntervalBetweenMotions = time - _samples[_index].Time;
        if (timeIntervalBetweenMotions < 0f)
        {
            timeIntervalBetweenMotions = NoInterval;
            return false;
        }
        _index = (_index + 1) % _samples.Length;
        _samples[_index] = MakeSample(acceleration, motion, time);
        IsValid |= _index == 0;
        return true;
    }

    /// <summary>Interpolates the given motion towards the estimated one. Returns false if the received motions are too old.</summary>
    /// <param name="maxDeltaTime">Limit for the average age, in seconds.</param>
    /// <param name="positionLerpCoefficient">Weight of the estimated position, from 0 to 1.</param>
    public bool TryExtrapolateMotion(
        LiteMotion motion,
        float time,
        float maxDeltaTime,
        out float averageDeltaTime,
        float positionLerpCoefficient,
        float rotationLerpCoefficient
    )
    {
        Sample sum = Sum(time);
        float weight = 1f / _samples.Length;
        averageDeltaTime = sum.Time * weight;
        if (MathF.Abs(averageDeltaTime) >= maxDeltaTime || (time == 0f && averageDeltaTime < 0f))
            return false;

        float age = averageDeltaTime *= DynamicsManager.Instance.TimeScale;
        float yawVelocity = sum.YawVelocity * weight;
        Vector3 up = sum.Up.Normalized;
        Vector3 forward = (sum.Forward - up * Vector3.Dot(sum.Forward, up)).Normalized;
        Quaternion rotation = Quaternion.LookRotation(forward, up);
        if (MathF.Abs(yawVelocity) > Constants.Epsilon)
            rotation = Quaternion.AngleAxis(yawVelocity * age * Constants.RadToDeg, up) * rotation;
        motion.Rotation = Quaternion.Slerp(motion.Rotation, rotation, rotationLerpCoefficient);
        motion.AngularVelocity = up * yawVelocity;

        Vector3 velocity = sum.Velocity * weight;
        Vector3 position =
            sum.Position * weight + velocity * age + sum.Acceleration * (weight * _accelerationCoefficient * Maths.Sign(age) * age * age);
        motion.Position = Vector3.Lerp(motion.Position, position, positionLerpCoefficient);
        motion.Velocity = velocity;
        return true;
    }

    /// <summary>Returns the sum of all samples. Its time is the sum of their ages.</summary>
    private Sample Sum(float time)
    {
        var sum = new Sample();
        foreach (ref readonly Sample sample in _samples.AsSpan())
        {
            sum.Time += time - sample.Time;
            sum.YawVelocity += sample.YawVelocity;
            sum.Acceleration += sample.Acceleration;
            sum.Velocity += sample.Velocity;
            sum.Position += sample.Position;
            sum.Up += sample.Up;
            sum.Forward += sample.Forward;
        }
        return sum;
    }

    private static Sample MakeSample(Vector3 acceleration, LiteMotion motion, float time) =>
        new()
        {
            Time = time,
            YawVelocity = motion.YawVelocity,
            Acceleration = acceleration,
            Velocity = motion.Velocity,
            Position = motion.Position,
            Up = motion.UpVector,
            Forward = motion.ForwardVector,
        };
}
