using Zorvik.Common;

// Where the cursor may go, where the world begins to scroll, and how distances on the canvas convert to the world.
public sealed partial class CursorNavigator
{
    /// <summary>
    /// `ComputeHeightCorrection` compares how much ground this many canvas units cover at the cursor and in the middle of the screen.
    /// </summary>
    private const float HeightProbe = 10f;

    // Left, right, bottom and top margins that the cursor can't enter, in canvas units. `_screenBase` applies while the world can't scroll.
    [Authored]
    internal int[] _screenPadding = new int[4];

    [Authored]
    internal int[] _screenBase = new int[4];

    /// <summary>Distance from the cursor's margin to the line at which the world begins to scroll.</summary>
    [Authored]
    internal Vector2 _sreenMoveMargin = new(500f, 500f);

    // Whether the speed is corrected for slopes, the camera's pitch, and positions far up on the screen.
    [Authored]
    internal bool _adaptSpeedWithSurface = true;

    [Authored]
    internal bool _adaptSpeedWithPitch = true;

    [Authored]
    internal bool _adaptSpeedWithCursorPos = true;

    private Rect _clampValuesBase;
    private Rect _clampValuesPadding;
    private Ellipse _ellipseBorderBegin = new();
    private Ellipse _ellipseBorderEnd = new();
    private Vector2 _canvasSize;

    /// <summary>Metres per canvas unit, to the right and up.</summary>
    private Vector2 _cameraMoveSpeedCoef;
    private Vector2 _cursorPosCameraSpeedCoef = Vector2.One;
    private Vector2 _angleAdjustCoef = Vector2.One;

    public Vector3 GetSightPosition() => _sightPosition;

    public Vector3 GetCameraPosition() => _currentCameraFreeRoam?.Transform.Position ?? Vector3.Zero;

    public Vector3 GetCursorAimedDirection() =>
        _currentCameraFreeRoam is { } camera
            ? (camera.GetCurrentlyAimedPoint() + ToWorldOffset(_sightPosition) - camera.Transform.Position).Normalized
            : Vector3.Zero;

    public Vector3 GetCursorAimedPoint() => TryHitGround(out RayHit hit) ? hit.Point : Vector3.Zero;

    /// <summary>Returns the position of the cursor on the screen, in pixels.</summary>
    public Vector3 GetCursorScreenPosition() =>
        new((_sightPosition.X / _canvasSize.X + 0.5f) * Screen.Width, (_sightPosition.Y / _canvasSize.Y + 0.5f) * Screen.Height, 0f);

    public Vector2 GetCursorPositionFromScreenPoint(Vector2 point) =>
        new(_canvasSize.X * (point.X / Screen.Width - 0.5f), _canvasSize.Y * (point.Y / Screen.Height - 0.5f));

    public float GetPenetrationFromScreenPoint(Vector2 point) => GetPenetration(GetCursorPositionFromScreenPoint(point));

    public bool IsCursorInBorder(Vector2 position) =>
        position.X <= _clampValuesPadding.XMin
        || position.X >= _clampValuesPadding.XMax
        || position.Y <= _clampValuesPadding.YMin
        || position.Y >= _clampValuesPadding.YMax;

    public bool IsCursorInCameraZone(Vector2 position) =>
        position.X <= _clampValuesPadding.XMin + _sreenMoveMargin.X
        || position.X >= _clampValuesPadding.XMax - _sreenMoveMargin.X
        || position.Y <= _clampValuesPadding.YMin + _sreenMoveMargin.Y
        || position.Y >= _clampValuesPadding.YMax - _sreenMoveMargin.Y;

    public Vector3 ClampPositionToPadding(Vector3 position) => ClampTo(_clampValuesPadding, position);

    public Vector3 ClampPositionToBaseScreen(Vector3 position) => ClampTo(_clampValuesBase, position);

    /// <summary>Returns how deep a position is in the scrolling zone: 0 at its beginning, 1 where the cursor must stop.</summary>
    public float GetPenetration(Vector2 position)
    {
        float distance = (position - _ellipseBorderBegin.Position).Length;
        float begin = _ellipseBorderBegin.GetRadiusFromPoint(position);
        if (begin <= 0f || distance < begin)
            return 0f;
        float way = _ellipseBorderEnd.GetRadiusFromPoint(position) - begin;
        return way <= 0f ? 1f : (distance - begin) / way;
    }

    private static Vector3 ClampTo(Rect area, Vector3 position) =>
        new(Maths.Clamp(position.X, area.XMin, area.XMax), Maths.Clamp(position.Y, area.YMin, area.YMax), position.Z);

    private static Vector2 ClampTo(Ellipse area, Vector2 position)
    {
        Vector2 way = position - area.Position;
        float radius = area.GetRadiusFromPoint(position);
        return radius > 0f && way.Length > radius ? area.Position + way.Normalized * radius : position;
    }

    private void ComputeClampValues()
    {
        _canvasSize = MeasureCanvas();
        _clampValuesBase = Within(_screenBase);
        _clampValuesPadding = Within(_screenPadding);
        _ellipseBorderEnd = Inscribe(_clampValuesPadding, Vector2.Zero);
        _ellipseBorderBegin = Inscribe(_clampValuesPadding, _sreenMoveMargin);
        ComputeCameraSpeed();

        Rect Within(int[] margins) =>
            Rect.FromMinMax(
                margins[0] + (int)(-_canvasSize.X / 2f),
                margins[2] + (int)(-_canvasSize.Y / 2f),
                (int)(_canvasSize.X / 2f) - margins[1],
                (int)(_canvasSize.Y / 2f) - margins[3]
            );

        static Ellipse Inscribe(Rect area, Vector2 margin) => new(area.Width / 2f - margin.X, area.Height / 2f - margin.Y, area.Center);
    }

    /// <summary>Returns the size of the canvas in the cursor's units, because the cursor can have another scale.</summary>
    private Vector2 MeasureCanvas()
    {
        Canvas? canvas = _sigthCanvas.Alive ?? Canvas.Of(_sightRoot);
        if (canvas is null)
            return Vector2.Zero;
        Vector2 size = ((UiRect)canvas.Transform).Size;
        float unit = canvas.Transform.LossyScale.X;
        float drawn = _sightRoot.Parent?.LossyScale.X ?? 0f;
        return unit > 0f && drawn > 0f ? size * (unit / drawn) : size;
    }

    private void ComputeCameraSpeed()
    {
        if (_currentCameraFreeRoam is not { } roaming)
            return;
        if (_canvasSize == Vector2.Zero)
            _canvasSize = MeasureCanvas();
        Transform eye = roaming.Transform;
        Vector3 seen = roaming.Camera.WorldToViewportPoint(roaming.GetCurrentlyAimedPoint() + eye.Right + eye.Up);
        _cameraMoveSpeedCoef = new Vector2(1f / (_canvasSize.X * (seen.X - 0.5f)), 1f / (_canvasSize.Y * (seen.Y - 0.5f)));
        float pitch = roaming.GetPitchForDistance(roaming.CurrentDistance);
        _cursorPosCameraSpeedCoef = _adaptSpeedWithCursorPos
            ? new Vector2(1f, ComputeHeightCorrection(roaming.GetCurrentlyAimedPoint(), pitch))
            : Vector2.One;
        _angleAdjustCoef = Vector2.One;
        Vector2 slope = _adaptSpeedWithSurface ? GetSurfaceAngle() : Vector2.Zero;
        float seenFrom = _adaptSpeedWithPitch ? pitch : 90f;
        if (_adaptSpeedWithSurface || _adaptSpeedWithPitch)
            _angleAdjustCoef = new Vector2(Sine(slope.X + 90f), Sine(seenFrom + slope.Y));

        static float Sine(float degrees) => MathF.Abs(MathF.Sin(degrees * Maths.ToRadians));
    }

    /// <summary>Returns the slope of the ground under the cursor in degrees, to the right and away from the camera.</summary>
    private Vector2 GetSurfaceAngle() =>
        !TryHitGround(out RayHit hit)
            ? Vector2.Zero
            : new Vector2(-MathF.Atan2(hit.Normal.X, hit.Normal.Y), -MathF.Atan2(hit.Normal.Z, hit.Normal.Y)) * Maths.ToDegrees;

    private bool TryHitGround(out RayHit hit)
    {
        hit = default;
        return _currentCameraFreeRoam is { } camera
            && camera.RaycastAgainstCollider(
                new Ray(camera.Transform.Position, GetCursorAimedDirection()),
                camera._aimCollider,
                out hit,
                safeDistance: 0f
            );
    }

    /// <summary>Returns a factor that slows the cursor down near the top of the screen. There, the same movement covers more ground.</summary>
    private float ComputeHeightCorrection(Vector3 aimed, float pitch)
    {
        float height = MathF.Abs(aimed.Y - GetCameraPosition().Y);
        (float sine, float cosine) = MathF.SinCos(pitch * Maths.ToRadians);
        float middle = height * cosine / sine;
        float unit = _cameraMoveSpeedCoef.Y;
        float there = GroundAt(HeightProbe) - middle;
        if (there == 0f || !float.IsFinite(there))
            return 1f;
        float ratio = MathF.Abs(GroundAt(_sightPosition.Y + HeightProbe) - GroundAt(_sightPosition.Y)) / MathF.Abs(there);
        return ratio > 1f ? 1f / ratio : 1f;

        // Returns the horizontal distance from the camera to the ground that is seen `above` canvas units above the middle of the screen.
        float GroundAt(float above) => height * (middle + sine * above * unit) / (height - cosine * above * unit);
    }

    /// <summary>Converts an offset on the canvas to an offset in the world, along the camera's right and up axes.</summary>
    private Vector3 ToWorldOffset(Vector2 way)
    {
        Transform eye = _currentCameraFreeRoam!.Transform;
        Vector2 metres = way * _cameraMoveSpeedCoef * _angleAdjustCoef;
        return eye.Right * metres.X + eye.Up * metres.Y;
    }
}
