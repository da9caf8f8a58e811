/// <summary>A shape around the camera's target that limits how far away the camera may be. Can also limit the camera's yaw.</summary>
public sealed class OrbitalCamLimitsExtern : OrbitalCamLimits
{
    /// <summary>A distance beyond every shape, in metres.</summary>
    private const float FarAway = 1000f;

    /// <summary>Length at which a yaw limit is drawn, in metres.</summary>
    private const float BearingLength = 6.25f;

    // In radians. A yaw limit is ignored if it is farther away than the first angle, or if the camera is past it by more than the second angle.
    private const float IgnoredAngle = 1.5f;
    private const float ReachedAngle = 0.05f;

    /// <summary>Whether the camera's yaw is limited. The limits are in degrees, from the shape's x axis towards its z axis.</summary>
    [Authored]
    internal bool _useYawLimits;

    [Authored]
    internal float _yawLimitMin;

    [Authored]
    internal float _yawLimitMax;

    [Authored]
    internal Color _lineColor = Color.Red;

    public override LimitMode UsedLimitMode => LimitMode.Extern;
    public bool UseYawLimits
    {
        get => _useYawLimits;
        set => _useYawLimits = value;
    }

    public float YawLimitMin
    {
        get => _yawLimitMin;
        set => _yawLimitMin = value;
    }

    public float YawLimitMax
    {
        get => _yawLimitMax;
        set => _yawLimitMax = value;
    }

    /// <summary>Limits a position to the maximum horizontal distance from the centre.</summary>
    public static Vector3 GetLimitedPosition(Vector3 position, float maxDistance, Vector3 center)
    {
        Vector3 way = (position - center) with { Y = 0f };
        float distance = way.Length;
        return distance == 0f || distance < maxDistance ? position : (center + way * (maxDistance / distance)) with { Y = position.Y };
    }

    /// <summary>Returns the maximum distance from the target, in the direction of the end point. Returns 0 if the shape isn't between them.</summary>
    public float GetLimitedMaxDistance(Vector3 target, Vector3 end) =>
        _vertexList.Count < 2 ? float.MaxValue : FindDistance(target, end) ?? 0f;

    /// <summary>Returns the maximum distance from the shape's own position towards a point.</summary>
    public float GetMaxDistance(Vector3 point)
    {
        Vector3 from = Transform.Position with { Y = 0f };
        return GetLimitedMaxDistance(from, from + ((point with { Y = 0f }) - from).Normalized * FarAway);
    }

    /// <summary>Returns the new position, kept within the yaw limits. If both limits are crossed, the camera stays at the old position.</summary>
    public Vector3 ClampYaw(Vector3 target, Vector3 oldPosition, Vector3 newPosition)
    {
        Vector3 fromMin = ClampYawForAngle(target, newPosition, oldPosition, _yawLimitMin, out _, isMin: true);
        Vector3 fromMax = ClampYawForAngle(target, newPosition, oldPosition, _yawLimitMax, out _, isMin: false);
        if (fromMin == newPosition)
            return fromMax;
        if (fromMax == newPosition)
            return fromMin;
        Log.Info("Ambiguity");
        return oldPosition;
    }

    public override void DrawLimits()
    {
        DrawBezier(_lineColor);
        if (_useYawLimits)
            DrawYawLimits();
    }

    public void DrawYawLimits()
    {
        DrawYawLimit(_yawLimitMin);
        DrawYawLimit(_yawLimitMax);
    }

    /// <param name="currentAngle">Angle from the new direction to the limit, in radians.</param>
    public Vector3 ClampYawForAngle(
        Vector3 target,
        Vector3 newPosition,
        Vector3 oldPosition,
        float limitAngle,
        out float currentAngle,
        bool isMin
    )
    {
        Vector3 limit = GetRelativeTransform().TransformDirection(GetBearing(limitAngle));
        currentAngle = SignedAngle(Get2DVec(newPosition - target).Normalized, Get2DVec(limit));
        float oldAngle = SignedAngle(Get2DVec(oldPosition - target).Normalized, Get2DVec(limit));
        float side = isMin ? 1f : -1f;
        if (
            MathF.Abs(currentAngle) > IgnoredAngle
            || MathF.Abs(oldAngle) > IgnoredAngle
            || currentAngle * side < 0f
            || (oldAngle * side > 0f && MathF.Abs(oldAngle) >= ReachedAngle)
        )
            return newPosition;
        return (target + (limit with { Y = 0f }).Normalized * Get2DVec(newPosition - target).Length) with { Y = newPosition.Y };
    }

    private void DrawYawLimit(float limitAngle)
    {
        Gizmos.Color = Color.Magenta;
        DrawLocalLine(_center, _center + GetBearing(limitAngle) * BearingLength);
    }

    private static Vector3 GetBearing(float angle) => Quaternion.AngleAxis(-angle, Vector3.Up) * Vector3.Right;
}
