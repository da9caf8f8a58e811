// Controls the camera with touches. The camera's angles are in radians and have no limits.
public sealed partial class OrbitalCamera
{
    /// <summary>
    /// In radians, about 20 degrees. The negative sign puts the camera above the target: at a
    /// distance of 5 m the height is 5 * sin(0.35), about 1.7 m.
    /// </summary>
    private const float AutomaticPhi = -0.35f;

    // Zoom when two fingers move apart, and pan when they move in the same direction, in metres per pixel.
    [Authored]
    internal float _mobileZoomDamping = 0.003f;

    [Authored]
    internal float _mobileTranslateDamping = 0.003f;

    /// <summary>Rotation when one finger moves, in degrees per pixel.</summary>
    [Authored]
    internal float _mobileRotateDamping = 0.1f;

    /// <summary>Whether the camera orbits by itself, at <see cref="_mobileSpeedRotationBySecond"/> radians per second.</summary>
    [Authored]
    internal bool _mobileAutoRotate;

    [Authored]
    internal float _mobileSpeedRotationBySecond = 0.1f;

    [Authored]
    internal float _mobileZoomDistance = 5f;

    private float _mobileTheta;
    private float _mobilePhi;

    private void MobileInit()
    {
        _mobileZoomDistance = Transform.Position.Length;
        _mobileTheta = 0f;
        _mobilePhi = 0f;
        if (_target == null)
            Log.Error("MobileOrbitalCamera : No target selected!", this);
        else
            Transform.LookAt(_target.Position);
    }

    private void MobileUpdate()
    {
        Vector2 way = Vector2.Zero;
        if (Touches.Count == 1 && !_mobileAutoRotate)
        {
            // A drag of 10 pixels at 0.1 degrees per pixel gives 1 degree, stored as about 0.0175
            // radians.
            Vector2 turn = Touches.Get(0).Delta * (Maths.ToRadians * _mobileRotateDamping);
            _mobileTheta += turn.X;
            _mobilePhi += turn.Y;
        }
        else if (
            Touches.Count == 2
            && Touches.Get(0) is { Phase: TouchPhase.Moved } one
            && Touches.Get(1) is { Phase: TouchPhase.Moved } other
        )
        {
            // A negative dot product means that the fingers move in opposing directions, which
            // zooms. Zero or more counts as a pan: the mean of both movements is negated, so the
            // target moves against the fingers and the scene seems to follow them.
            if (Vector2.Dot(one.Delta, other.Delta) < 0f)
            {
                float gap = (one.Position - other.Position).Length;
                // Subtracting each delta gives the gap of the previous frame. If fingers now at x
                // = 100 and 300 moved by -10 and 10, the gap grew from 180 to 200, and the camera
                // comes 20 * 0.003 = 0.06 m closer.
                float before = (one.Position - one.Delta - other.Position + other.Delta).Length;
                _mobileZoomDistance -= (gap - before) * _mobileZoomDamping;
            }
            else if (!_mobileAutoRotate)
                way = (one.Delta + other.Delta) * (-0.5f * _mobileTranslateDamping);
        }
        if (_mobileAutoRotate)
        {
            _mobileTheta += Clock.FrameTime * _mobileSpeedRotationBySecond;
            // Overwrites the angle in each frame, so the height stays fixed while the camera
            // orbits by itself.
            _mobilePhi = AutomaticPhi;
        }
        Place(way);
    }

    private void Place(Vector2 way)
    {
        (float sinTheta, float cosTheta) = MathF.SinCos(_mobileTheta);
        (float sinPhi, float cosPhi) = MathF.SinCos(_mobilePhi + MathF.PI / 2f);
        Vector3 position = new Vector3(sinTheta * sinPhi, cosPhi, cosTheta * sinPhi) * _mobileZoomDistance;
        if (_target == null)
        {
            Transform.Position = position;
            return;
        }
        // The target moves before the camera is placed, so a pan shifts both by the same amount
        // and keeps their distance.
        _target.Position += Transform.Up * way.Y + Transform.Right * way.X;
        Transform.Position = _target.Position + position;
        if (Camera.Main is { } main)
            main.Transform.LookAt(_target.Position);
    }
}
