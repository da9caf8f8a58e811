/*
 * Finds where the car must brake for a coming turn and lays out the strips that show it.
 * TryGetNextTurn picks one turn and hands its distance and braking distance to Draw. Draw walks
 * along the line strip by strip, moves each stored urgency towards the target from FindUrgency,
 * and fills the vertex and colour arrays that TryUpdate then uploads. The urgencies stay in
 * _images between frames, so colours change gradually instead of jumping.
 */
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Vehicle;

// Braking points, and their display.
public sealed partial class RacingLineMesh
{
    /// <summary>
    /// Braking distance in metres from which the urgency can reach 1. A shorter one gives a weaker
    /// peak, so 2 m gives 0.4.
    /// </summary>
    private const float FullPeakDistance = 5f;
    /// <summary>
    /// Multiplies the speed of colour changes for strips inside the braking zone.
    /// </summary>
    private const float ZoneTransitionFactor = 5f;
    private const float StraightRadius = 100000f;

    private static readonly LevelingModel.LevelTypeRatio[] LevelTypeRatios =
    [
        new(DynamicSettingsLevelType.Mass, 1f),
        new(DynamicSettingsLevelType.GearBoxEfficiency, 0f),
        new(DynamicSettingsLevelType.GearBoxShifting, 0f),
        new(DynamicSettingsLevelType.LongitudinalFriction, 0.5f),
        new(DynamicSettingsLevelType.Braking, 1f),
        new(DynamicSettingsLevelType.AeroDamping, 0.2f),
        new(DynamicSettingsLevelType.AeroLoad, 0f),
    ];

    /// <summary>
    /// Both lists are reused by each search. Only the turns are cleared here before it.
    /// </summary>
    private readonly List<RacingLineTurn> _racingLineTurns = [];
    private readonly List<RacingLineItem> _items = [];

    /// <summary>Finds the turn with the next braking point. Without a turn, the distance is `float.MaxValue`.</summary>
    private bool TryGetNextTurn(RacingLineItem nearest, out float distanceToTurn, out float brakingDistance)
    {
        distanceToTurn = float.MaxValue;
        brakingDistance = 0f;
        _racingLineTurns.Clear();
        RacingLineDrawOptions options = _drawOptions;
        bool hasTurns = nearest.TryGetTurns(
            nearest.PreviousItem,
            options.TurnMinLength,
            options.TurnMinAngleInDeg,
            options.TurnMaxCurvatureRadius,
            _racingLineTurns,
            _items,
            options.TotalLength
        );
        if (!hasTurns)
            return false;
        // The smallest margin wins, not the nearest turn. A turn at 100 m that needs 30 m leaves
        // 70 m, while one at 120 m that needs 80 m leaves 40 m, so the second is chosen.
        float leastMargin = float.MaxValue;
        foreach (RacingLineTurn turn in _racingLineTurns)
        {
            float braking = ComputeTurnEstimatedBreakingDistance(turn, nearest);
            // Skips turns that need no braking, including the -1 for a turn whose apex is missing
            // or already reached.
            if (braking <= 0f)
                continue;
            float distance = MathF.Abs(turn.FirstItem!.Distance - nearest.Distance);
            if (distance - braking >= leastMargin)
                continue;
            leastMargin = distance - braking;
            distanceToTurn = distance;
            brakingDistance = braking;
        }
        return brakingDistance > 0f;
    }

    /// <summary>
    /// Returns the braking distance in metres, or -1 if the turn has no apex beyond the nearest
    /// item. The options, the constructor's coefficients and a matching range ratio are multiplied
    /// together.
    /// </summary>
    private float ComputeTurnEstimatedBreakingDistance(RacingLineTurn turn, RacingLineItem nearest)
    {
        if (turn.ApexItem is not { } apex || apex.Distance <= nearest.Distance)
            return -1f;
        Dynamics car = _dynamics!;
        float caution = car.Analyzer.VelocityCautionCoefficient;
        // More caution shrinks the radius, which also shortens the distance passed to the estimate
        // below. A caution near zero would make the division blow up, so the turn then counts as
        // almost straight.
        float radius = caution > float.Epsilon ? MathF.Abs(turn.CurvatureRadius) / caution : StraightRadius;
        float curvature = _drawOptions.TurnCurvatureCoefficient * _turnCurvatureCoefficient;
        float speed = _drawOptions.TurnMaxVelocityCoefficient * _turnMaxVelocityCoefficient;
        if (ComputeRacingLineDistanceRangeRatios(apex.Index) is { } ratio)
        {
            curvature *= ratio.TurnCurvatureCoefficient;
            speed *= ratio.TurnMaxVelocityCoefficient;
        }
        float fastest = car.GetCurveMaxVelocity(radius, apex.Right, useSteeringControlAngle: true);
        // The reaction distance is added only to a successful, nonzero estimate. At 30 m/s and 0.1
        // s it adds 3 m.
        if (
            car.Analyzer.TryEstimateBrakingDistance(speed * fastest, radius / curvature, LevelTypeRatios, out float braking)
            && braking != 0f
        )
            braking += car.LongitudinalVelocity * _drawOptions.ReactionTimeToBrake;
        return braking;
    }

    /// <summary>
    /// Both ends of a range are inclusive, and the first match in list order wins where ranges
    /// overlap. Null means no correction.
    /// </summary>
    private RacingLineDistanceRangeRatio? ComputeRacingLineDistanceRangeRatios(int item)
    {
        if (_racingLineDistanceRangeRatios is null)
            return null;
        foreach (RacingLineDistanceRangeRatio range in _racingLineDistanceRangeRatios)
            if (item >= range.MinRacingLineItemId && item <= range.MaxRacingLineItemId)
                return range;
        return null;
    }

    private void Draw(
        Vector3 point,
        RacingLineItem? item,
        Vector3 origin,
        int first,
        float distanceToTurn,
        float brakingDistance,
        float timeStep
    )
    {
        RacingLineDrawOptions options = _drawOptions;
        float peak = Maths.Clamp01(brakingDistance / FullPeakDistance);
        // Does not go below 0: if the braking distance exceeds the distance to the turn, the zone
        // starts at the first strip.
        float begin = MathF.Max(distanceToTurn - brakingDistance, 0f);
        float half = options.ImageWidth * 0.5f;
        float lerp = 0f;
        RacingLineItem? braking = null;
        // The walk stops early when the line has no further item.
        for (int i = 0; i < _images.Length && item is not null; i++)
        {
            float ahead = i * options.Period;
            float height = Maths.Lerp(
                options.MeshHeightOffsetBegin,
                options.MeshHeightOffsetEnd,
                Maths.Clamp01(ahead * options.InvTotalLength)
            );
            // Each strip takes two steps along the line: over the gap to its near edge, then over
            // its length to its far edge. The item, lerp and braking references carry the position
            // from step to step.
            point = item.GetPosition(point, options.ImageInterval, NotGiven, 0f, ref item, ref lerp, ref braking);
            // A reference into the ring buffer, so the new urgency is kept for the next frame.
            // Slot first belongs to the strip at the start of the row.
            ref float urgency = ref _images[(first + i) % _images.Length];
            urgency = Approach(urgency, FindUrgency(ahead, begin, brakingDistance, peak, out float haste), haste, timeStep);
            SetEdge(i * Corners, point - origin, item, height, half);
            if (item is null)
                return;
            point = item.GetPosition(point, options.ImageLength, NotGiven, 0f, ref item, ref lerp, ref braking);
            // In 3D mode the far edge rises with urgency, so the strip tilts up. At urgency 1 and
            // a length of 1 m, it stands 1 m higher.
            SetEdge(
                i * Corners + 2,
                point - origin,
                item,
                options.Mode == RacingLineDrawMode.Colored3d ? height + urgency * options.ImageLength : height,
                half
            );
            _colors.AsSpan(i * Corners, Corners).Fill(GetColor(ahead, urgency));
        }
    }

    /// <summary>
    /// Writes a left and a right corner. Places are relative to the car, because the mesh object is
    /// moved to the car's position.
    /// </summary>
    private void SetEdge(int corner, Vector3 place, RacingLineItem? item, float height, float half)
    {
        place += Vector3.Up * height;
        Vector3 side = (item?.Right ?? Vector3.Right) * half;
        _vertices[corner] = place - side;
        _vertices[corner + 1] = place + side;
    }

    /// <summary>
    /// Returns how urgent braking is at one strip of the drawn line, from 0 to 1. The urgency rises up to the braking point and falls after the start
    /// of the turn.
    /// </summary>
    private float FindUrgency(float ahead, float begin, float brakingDistance, float peak, out float haste)
    {
        // Outside the braking zone, changes run at normal speed.
        haste = 1f;
        if (brakingDistance <= 0f)
            return 0f;
        // With braking from 35 m to a turn at 60 m and a ramp of 20 m, strips at 25 m and at 70 m
        // both get half the peak.
        float ramp = _drawOptions.WrongColorTransitionDistance;
        float entry = begin + brakingDistance;
        if (ahead < begin)
            return peak * Maths.Clamp01(1f - (begin - ahead) / ramp);
        if (ahead > entry)
            return peak * Maths.Clamp01(1f + (entry - ahead) / ramp);
        haste = ZoneTransitionFactor;
        return peak;
    }

    /// <summary>
    /// Rising and falling use different speeds. At the default 0.4 per second, going from 0 to 1
    /// takes 2.5 s, or 0.5 s inside the zone.
    /// </summary>
    private float Approach(float urgency, float target, float haste, float timeStep) =>
        Maths.MoveTowards(
            urgency,
            target,
            haste * timeStep * (target > urgency ? _drawOptions.WrongColorTransitionVelocity : _drawOptions.GoodColorTransitionVelocity)
        );

    private Color GetColor(float ahead, float urgency)
    {
        RacingLineDrawOptions options = _drawOptions;
        // With the default distances of 5 m and 20 m, a strip at 12.5 m is half opaque.
        float alpha = Maths.Clamp01((ahead - options.FadeBeginDist) / (options.FadeEndDist - options.FadeBeginDist));
        return (options.Mode == RacingLineDrawMode.SingleColor2d ? options.SingleColor : GetColor3d(urgency)).WithAlpha(alpha);
    }

    private Color GetColor3d(float urgency)
    {
        // The curve's result is split at 0.5: 0.25 lies halfway between good and intermediate, 0.5
        // is exactly intermediate, and 0.75 lies halfway to wrong.
        float share = _drawOptions.ColorCurve.Evaluate(urgency);
        return share < 0.5f
            ? Color.Lerp(_drawOptions.ColorGood, _drawOptions.ColorInter, share * 2f)
            : Color.Lerp(_drawOptions.ColorInter, _drawOptions.ColorWrong, share * 2f - 1f);
    }
}
