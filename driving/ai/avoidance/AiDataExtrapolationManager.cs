/*
 * Predicts where each car will be at a list of future times, by stepping its current motion
 * forward and moving its place on the racing line along with it. PrepareExtrapolationParameters
 * must set the times and the step before any car is computed. The results go to DataContainer,
 * which OnBeforeDataComputation clears. CanComputeData limits how often a round is due, and
 * OnDataComputed starts the next waiting period.
 */
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Ai;

/// <summary>Predicts the positions of all cars. All AI drivers use the same predictions.</summary>
public sealed class AiDataExtrapolationManager
{
    /// <summary>
    /// The running state of one car. It is passed by reference from one predicted time to the next,
    /// so each prediction continues where the last one ended.
    /// </summary>
    private struct Motion
    {
        public Vector3 Position;
        public Vector3 Velocity;
        public Vector3 Acceleration;
        public Quaternion Rotation;

        // Yaw rate in radians per second, and its rate of change.
        public float Turning;
        public float TurningChange;

        public RacingLineItem Item;
        public float LerpCoef;
    }

    private readonly int _stepsCount;

    // In seconds. The times are counted from now.
    private readonly List<float> _extrapolationTimes;
    /// <summary>
    /// Must be above zero, because ExtrapolatePosition subtracts it until no time remains.
    /// </summary>
    private float _extrapolationTimeStep;

    private float _timeBetweenComputations;
    /// <summary>
    /// The lowest float makes the first request pass, since any time minus it is far larger than
    /// the period.
    /// </summary>
    private float _lastExtrapolationComputationTime = float.MinValue;

    /// <param name="stepsCount">The maximum number of predicted times.</param>
    /// <param name="timeBetweenExtrapolations">In seconds. If negative, positions are predicted on every request.</param>
    public AiDataExtrapolationManager(List<Dynamics> dynamicsList, int stepsCount, float timeBetweenExtrapolations)
        : this(dynamicsList.Count, stepsCount, timeBetweenExtrapolations)
    {
        // The position in the list becomes the car's index in all later calls.
        for (int i = 0; i < dynamicsList.Count; i++)
            AddExtrapolationData(dynamicsList[i], i);
    }

    /// <summary>Creates the manager without cars, which have to be added.</summary>
    public AiDataExtrapolationManager(int vehiclesCount, int stepsCount, float timeBetweenComputations)
    {
        DataContainer = new AiExtrapolationDataContainer(vehiclesCount);
        _stepsCount = stepsCount;
        _extrapolationTimes = new List<float>(stepsCount);
        _timeBetweenComputations = timeBetweenComputations;
    }

    public AiExtrapolationDataContainer DataContainer { get; }

    public void AddExtrapolationData(Dynamics dynamics, int vehicleIndex) =>
        DataContainer.AddExtrapolationData(dynamics, _stepsCount, vehicleIndex);

    public void Reset(float timeBetweenExtrapolations)
    {
        _timeBetweenComputations = timeBetweenExtrapolations;
        _lastExtrapolationComputationTime = float.MinValue;
    }

    /// <summary>Returns whether it is time to predict the positions again.</summary>
    public bool CanComputeData(float time)
    {
        if (_timeBetweenComputations < 0f)
            return true;
        // If the clock has gone back, the old time would block predictions until the clock caught
        // up. Half a period is left to wait instead: with a period of 0.2 and a time of 4, the
        // last time becomes 3.9 and the next round is due after 4.1.
        if (time < _lastExtrapolationComputationTime)
            _lastExtrapolationComputationTime = time - _timeBetweenComputations / 2f;
        return time - _lastExtrapolationComputationTime > _timeBetweenComputations;
    }

    public void OnBeforeDataComputation() => DataContainer.ClearData();

    public void OnDataComputed(float time) => _lastExtrapolationComputationTime = time;

    /// <param name="extrapolationTimes">Ascending, at most as many as the constructor's steps.</param>
    public void PrepareExtrapolationParameters(float timeStep, List<float> extrapolationTimes)
    {
        _extrapolationTimeStep = timeStep;
        _extrapolationTimes.Clear();
        // Copied, so the caller may reuse its list.
        _extrapolationTimes.AddRange(extrapolationTimes);
    }

    public void ComputeAllExtrapolationData()
    {
        for (int i = 0; i < DataContainer.VehiclesCount; i++)
            ComputeExtrapolationData(i);
    }

    /// <summary>Predicts the positions of one car. Can run on any thread.</summary>
    public void ComputeExtrapolationData(int vehicleIndex)
    {
        // The time list and the step are shared by all cars, so they must not be changed while any
        // car is being computed. The motion is local to this call.
        AiExtrapolationData data = DataContainer.ExtrapolationData[vehicleIndex];
        Dynamics dynamics = data.Dynamics;
        // A destroyed car, or one without a nearest racing line item, gets no new predictions.
        if (dynamics.IsDestroyed || dynamics.RacingLineAnalyzer is not { NearestItem: { } item } line)
            return;
        var motion = new Motion
        {
            Position = dynamics.Position,
            Velocity = dynamics.Velocity,
            Acceleration = dynamics.Acceleration,
            Rotation = dynamics.Rotation,
            Turning = dynamics.AngularVelocity.Y,
            TurningChange = dynamics.AngularAcceleration.Y,
            Item = item,
            LerpCoef = line.NearestPositionLerpCoefficient,
        };
        float previous = 0f;
        for (int i = 0; i < _extrapolationTimes.Count; i++)
        {
            // Each prediction advances only by the gap since the previous time. For 0, 0.5 and
            // 1.25, the first uses the car's current matrix, and the others advance by 0.5 and
            // 0.75.
            float time = _extrapolationTimes[i];
            PositionExtrapolationData place =
                time == 0f
                    ? new PositionExtrapolationData(0f, dynamics.LocalToWorld, motion.Item, motion.LerpCoef)
                    : ExtrapolatePosition(ref motion, time - previous, time);
            ComputeRacingLineDistanceRange(dynamics, ref place);
            data.SetExtrapolationData(i, in place);
            previous = time;
        }
    }

    /// <summary>Computes how much road will be free on both sides of the car.</summary>
    public static void ComputeRacingLineDistanceRange(Dynamics dynamics, ref PositionExtrapolationData extrapolationData)
    {
        RacingLineItem item = extrapolationData._racingLineItem!;
        float at = extrapolationData._racingLineLerpCoef;
        Vector3 right = RacePathfinderHelper.GetRight(item, at);
        Vector3 toLeft =
            AvoidanceSystem.GetFarthestPosition(dynamics, -right, extrapolationData._extrapolatedMatrix)
            - RacePathfinderHelper.GetExtremeLeftPosition(item, at);
        Vector3 toRight =
            AvoidanceSystem.GetFarthestPosition(dynamics, right, extrapolationData._extrapolatedMatrix)
            - RacePathfinderHelper.GetExtremeRightPosition(item, at);
        // Only the horizontal part along the road's right direction counts. With right as +X, road
        // edges at -5 and 5, and car sides at -1 and 1, the left gives -1 + 5 = 4 and the right
        // gives -(1 - 5) = 4. A side beyond its edge gives a negative value.
        extrapolationData.SetRacingLineDistanceRange(toLeft.X * right.X + toLeft.Z * right.Z, -(toRight.X * right.X + toRight.Z * right.Z));
    }

    private PositionExtrapolationData ExtrapolatePosition(ref Motion motion, float duration, float extrapolationTime)
    {
        Vector3 start = motion.Position;
        // A NaN here would spread to the velocity, the position and all later predictions of this
        // car.
        if (float.IsNaN(motion.Acceleration.Y))
            motion.Acceleration.Y = 0f;
        // The last step takes what is left: a duration of 0.5 with a step of 0.2 runs as 0.2, 0.2
        // and 0.1.
        for (float remaining = duration; remaining > 0f; remaining -= _extrapolationTimeStep)
        {
            float step = MathF.Min(remaining, _extrapolationTimeStep);
            float half = step * step / 2f;
            // The angle under a steadily changing yaw rate, converted to degrees. A rate of 0.5
            // with no change over 0.2 seconds gives 0.1 radians, about 5.7 degrees.
            float turn = (motion.Turning * step + motion.TurningChange * half) * Constants.RadToDeg;
            Quaternion rotation = Quaternion.AngleAxis(turn, Vector3.Up);
            motion.Rotation = rotation * motion.Rotation;
            motion.Velocity += rotation * motion.Acceleration * step;
            motion.Position += motion.Velocity * step + motion.Acceleration * half;
            // Updated last, because the angle above needs the rate from the start of the step.
            motion.Turning += motion.TurningChange * step;
        }
        // Repeated multiplication lets rounding errors build up, so the length is restored before
        // the matrix is built.
        motion.Rotation = motion.Rotation.Normalized;
        // The place on the racing line advances by the straight distance between the start and end
        // positions, not by the length of the curve driven. The item and coefficient are
        // overwritten, so the next prediction starts from them.
        RacePathfinderHelper.GetAfterPathRacingLineItemPosition(
            motion.Item,
            motion.LerpCoef,
            (motion.Position - start).Length,
            out motion.Item,
            out motion.LerpCoef
        );
        return new PositionExtrapolationData(
            extrapolationTime,
            Matrix4x4.Compose(motion.Position, motion.Rotation, Vector3.One),
            motion.Item,
            motion.LerpCoef
        );
    }
}
