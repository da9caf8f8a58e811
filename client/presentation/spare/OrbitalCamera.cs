/*
 * Places a camera around a target late in each frame, with one of two control schemes chosen by
 * platform. With the mouse, input changes a wanted distance, a yaw and a pitch, and the camera is
 * set back from the target along the smoothed rotation. With touches, input changes two angles and
 * a distance, which Place turns into a point on a sphere around the target. Panning moves the
 * target's own Transform in both schemes, so anything else that uses it is affected. Each scheme
 * keeps its own state, which its init method sets before the first update.
 */
using Zorvik.Defines;

/// <summary>
/// Orbits a target. Mouse: Alt and the left button rotate, the middle button pans, the wheel zooms. Phone: one finger rotates, two fingers zoom or
/// pan.
/// </summary>
public sealed class OrbitalCamera : Component
{
    private const float FineZoom = 0.125f;
    private const float DegreesPerUnit = 0.02f;
    private const float AutomaticPhi = -0.35f;

    [Authored]
    internal Transform? _target;

    /// <summary>
    /// Subtracted in world axes without being rotated, so a positive Y lowers the camera. Only the
    /// mouse scheme uses it.
    /// </summary>
    [Authored]
    internal Vector3 targetOffset;

    // Distances are in metres. The rotation speeds are multiplied by the mouse movement and DegreesPerUnit.
    [Authored]
    internal float distance = 5f;

    [Authored]
    internal float maxDistance = 20f;

    [Authored]
    internal float minDistance = 0.6f;

    [Authored]
    internal float xSpeed = 200f;

    [Authored]
    internal float ySpeed = 200f;

    /// <summary>
    /// Limits of the pitch in degrees. They keep the mouse from turning the camera over the top of
    /// the target.
    /// </summary>
    [Authored]
    internal int yMinLimit = -80;

    [Authored]
    internal int yMaxLimit = 80;

    [Authored]
    internal int zoomRate = 40;

    /// <summary>
    /// Multiplied by the mouse movement but not by the frame time, unlike the zoom.
    /// </summary>
    [Authored]
    internal float panSpeed = 0.3f;

    /// <summary>
    /// Share of the remaining way covered per second, for both distance and rotation. Higher values
    /// follow the mouse faster.
    /// </summary>
    [Authored]
    internal float zoomDampening = 5f;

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

    private float xDeg;
    private float yDeg;
    /// <summary>
    /// Trails desiredDistance, which input changes at once, so that zooming looks smooth.
    /// </summary>
    private float currentDistance;
    private float desiredDistance;
    /// <summary>
    /// The rotation from which DesktopUpdate computes the position. It must match
    /// Transform.Rotation, or the target leaves the middle of the view.
    /// </summary>
    private Quaternion _rotation;

    // In radians, without limits.
    private float _mobileTheta;
    private float _mobilePhi;

    public static bool IsOnMobile => PlatformManager.Instance.CurrentPlatform is Platform.Android or Platform.IOS;

    /// <summary>Limits an angle to a range, after removing at most one full turn.</summary>
    public static float ClampAngle(float angle, float min, float max)
    {
        // For example, 370 becomes 10 and -400 becomes -40, but 730 becomes 370 and ends at the
        // maximum.
        if (angle < -360f)
            angle += 360f;
        else if (angle > 360f)
            angle -= 360f;
        return Maths.Clamp(angle, min, max);
    }

    /// <summary>
    /// Can run many times, as OnFirstFrame calls it too, so the init methods must bear repetition.
    /// Each run discards the current angles and distances and reads them from the scene again.
    /// </summary>
    protected override void OnEnable()
    {
        if (IsOnMobile)
            MobileInit();
        else
            DesktopInit();
    }

    /// <summary>Reads the camera's position again, because it may have changed since the component was added.</summary>
    protected override void OnFirstFrame() => OnEnable();

    /// <summary>
    /// Runs after the OnFrame methods, so a target moved there is followed without a frame of
    /// delay.
    /// </summary>
    protected override void OnLateFrame()
    {
        if (IsOnMobile)
            MobileUpdate();
        else
            DesktopUpdate();
    }

    private void DesktopInit()
    {
        if (_target == null)
        {
            // Without an authored target, a new one is put straight ahead, so the camera needs no
            // jump to face it. A later init finds this target and doesn't create another.
            _target = new SceneObject("Cam Target").Transform;
            _target.Position = Transform.Position + Transform.Forward * distance;
        }
        // Starting all three equal to the real distance prevents a slide at the start, unless that
        // distance lies outside the zoom limits.
        distance = currentDistance = desiredDistance = Vector3.Distance(Transform.Position, _target.Position);
        _rotation = Transform.Rotation;
        xDeg = Vector3.Angle(Vector3.Right, Transform.Right);
        yDeg = Vector3.Angle(Vector3.Up, Transform.Up);
    }

    private void DesktopUpdate()
    {
        float time = Clock.FrameTime;
        float zoom = time * zoomRate * MathF.Abs(desiredDistance);
        Vector2 way = Mouse.MoveAxes;
        bool isTurning = Mouse.IsHeld(Mouse.Left) && Keyboard.IsHeld(Key.LeftAlt);
        // Tested before the plain turn, whose condition also holds while Control is down.
        if (isTurning && Keyboard.IsHeld(Key.LeftControl))
            desiredDistance -= way.Y * zoom * FineZoom;
        else if (isTurning)
            Turn(way, time);
        else if (Mouse.IsHeld(Mouse.Middle))
        {
            _target!.Position += _target.Rotation * (Transform.Right * (-way.X * panSpeed));
            _target.Position -= Transform.Up * (way.Y * panSpeed);
        }

        // At 5 m, a wheel value of 0.1 in a frame of 0.02 s takes off 0.1 * 0.02 * 40 * 5 = 0.4 m,
        // giving 4.6 m.
        desiredDistance = Maths.Clamp(
            desiredDistance - Mouse.WheelAxis * time * zoomRate * MathF.Abs(desiredDistance),
            minDistance,
            maxDistance
        );
        // With a frame of 0.02 s and a dampening of 5, a tenth of the remaining gap is closed.
        currentDistance = Maths.Lerp(currentDistance, desiredDistance, time * zoomDampening);
        // Computed in each frame even without input, so the camera follows a target that something
        // else moves.
        Transform.Position = _target!.Position - (_rotation * (Vector3.Forward * currentDistance) + targetOffset);
    }

    private void Turn(Vector2 way, float time)
    {
        xDeg += way.X * xSpeed * DegreesPerUnit;
        // Only the pitch is limited; the yaw may grow without end. At a speed of 200, one unit of
        // mouse movement is 200 * 0.02 = 4 degrees.
        yDeg = ClampAngle(yDeg - way.Y * ySpeed * DegreesPerUnit, yMinLimit, yMaxLimit);
        _rotation = Quaternion.Lerp(Transform.Rotation, Quaternion.Euler(yDeg, xDeg, 0f), time * zoomDampening);
        Transform.Rotation = _rotation;
    }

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
            // Both fingers must have moved in this frame to get here, so a resting finger causes
            // neither zoom nor pan.
            if (Vector2.Dot(one.Delta, other.Delta) < 0f)
            {
                float gap = (one.Position - other.Position).Length;
                float before = (one.Position - one.Delta - other.Position + other.Delta).Length;
                _mobileZoomDistance -= (gap - before) * _mobileZoomDamping;
            }
            else if (!_mobileAutoRotate)
                way = (one.Delta + other.Delta) * (-0.5f * _mobileTranslateDamping);
        }
        if (_mobileAutoRotate)
        {
            _mobileTheta += Clock.FrameTime * _mobileSpeedRotationBySecond;
            _mobilePhi = AutomaticPhi;
        }
        Place(way);
    }

    /// <summary>
    /// Adding a quarter turn makes a phi of 0 the height of the target. With both angles 0 the
    /// offset is (0, 0, distance), and a negative phi raises the camera.
    /// </summary>
    private void Place(Vector2 way)
    {
        (float sinTheta, float cosTheta) = MathF.SinCos(_mobileTheta);
        (float sinPhi, float cosPhi) = MathF.SinCos(_mobilePhi + MathF.PI / 2f);
        Vector3 position = new Vector3(sinTheta * sinPhi, cosPhi, cosTheta * sinPhi) * _mobileZoomDistance;
        // Without a target the camera circles the world's origin, and neither panning nor the
        // final turn applies.
        if (_target == null)
        {
            Transform.Position = position;
            return;
        }
        _target.Position += Transform.Up * way.Y + Transform.Right * way.X;
        Transform.Position = _target.Position + position;
        if (Camera.Main is { } main)
            main.Transform.LookAt(_target.Position);
    }
}
