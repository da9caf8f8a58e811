using Zorvik.TrackNetwork;

/// <summary>
/// Limits how near the camera may come to its target. From the side, the camera stays outside the shape around the target. From straight above, the
/// minimum distance is <see cref="_nearMinHeight"/>.
/// </summary>
public sealed class OrbitalCamLimitsIntern : OrbitalCamLimits
{
    private const float FromAbove = 90f;

    // In metres.
    [Authored]
    internal float _minDist = 0.5f;

    [Authored]
    internal float _nearMinHeight = 2f;

    /// <summary>Whether to draw another line, at <see cref="_debugInternDist"/> metres from the shape.</summary>
    [Authored]
    internal bool _showDebugIntern = true;

    [Authored]
    internal float _debugInternDist = 0.6f;

    [Authored]
    internal Color _lineColor = Color.Green;

    public override LimitMode UsedLimitMode => LimitMode.Intern;
    public float MinDist
    {
        get => _minDist;
        set => _minDist = MathF.Abs(value);
    }

    public bool ShowDebugIntern
    {
        get => _showDebugIntern;
        set => _showDebugIntern = value;
    }

    public float DebugInternDist
    {
        get => _debugInternDist;
        set => _debugInternDist = value;
    }

    public float NearMinHeight
    {
        get => _nearMinHeight;
        set => _nearMinHeight = MathF.Abs(value);
    }

    /// <param name="currentPitch">Downward pitch of the camera, in degrees.</param>
    public float GetLimitedMinDistance(Vector3 target, Vector3 end, float currentPitch) =>
        _vertexList.Count >= 2 && FindDistance(target, end) is { } distance
            ? MathF.Max(ClampMinDistToMinHeight(distance, currentPitch), _minDist)
            : 0f;

    public float ClampMinDistToMinHeight(float minDist, float currentPitch) =>
        Maths.Lerp(minDist, _nearMinHeight, Maths.Clamp01(currentPitch / FromAbove));

    public override void DrawLimits()
    {
        DrawBezier(_lineColor);
        if (!_showDebugIntern || _vertexList.Count < MinCorners)
            return;
        foreach (SerializableBezier curve in _bezierList)
            DrawCurve(Color.Blue, time => GetDebugInternenPos(curve, time));
    }

    private Vector3 GetDebugInternenPos(SerializableBezier curve, float time) =>
        curve.GetPosition(time) + Vector3.Cross(Vector3.Up, curve.GetTangent(time)) * _debugInternDist;
}
