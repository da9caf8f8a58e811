using Zorvik.Kivo.Race;
using Zorvik.Vehicle;

namespace Zorvik.Driving;

/// <summary>Where the player watches from.</summary>
public enum DriveView
{
    Chase,
    Far,
    Cockpit,
    Nose,
    Roof,
}

/// <summary>
/// Follows a car as on a soft rope: it lags in corners, looks ahead into them, widens with speed and trembles a little when the car does.
/// From within the car it sways as a head does.
/// </summary>
[FrameOrder(100)]
public sealed class DriveCamera : Component
{
    /// <summary>In m/s.</summary>
    private const float FullSpeed = 75f;
    private const float LongestSpringStep = 1f / 60f;
    private const string StoredView = "Drive.View";

    /// <summary>In metres, at full speed: the wider it sees, the closer it comes, so that the road rushes by and the car stays large.</summary>
    private const float Closer = 0.9f, Lower = 0.25f;

    /// <summary>In metres: the eye keeps away from walls behind the car, and rises for what it comes closer.</summary>
    private const float WallHeight = 0.5f, WallGap = 0.4f, Nearest = 1.6f, Rise = 0.4f;

    /// <summary>From the car's middle: back, up, and the angles of view standing and at full speed.</summary>
    private static readonly (float Back, float Up, float SlowAngle, float FastAngle) _near = (5.6f, 1.75f, 52f, 77f), _far =
        (8.2f, 2.7f, 50f, 72f);

    private readonly Dictionary<DriveView, Transform> _mounts = [];
    private Camera _camera = null!;
    private CarDynamics? _car;
    private Transform? _guard;
    private RacerModelControler? _driver;
    private Vector3 _heading = Vector3.Forward, _sway, _swayVelocity;
    private float _speed, _pull, _turn, _ground, _shake, _room;
    private bool _isFresh = true;

    public DriveView View { get; private set; }

    /// <summary>The player wants to see who follows.</summary>
    public bool LooksBack { get; set; }
    public bool IsInside => View is DriveView.Cockpit or DriveView.Nose or DriveView.Roof;

    /// <summary>Takes a car's places for cameras from its model.</summary>
    public void Follow(CarDynamics? car)
    {
        (_car, _isFresh) = (car, true);
        _mounts.Clear();
        (_guard, _driver) = (null, null);
        if (car is null) return;
        foreach ((DriveView view, string node) in (ReadOnlySpan<(DriveView, string)>)[
            (DriveView.Cockpit, "H_Cam_Cockpit"), (DriveView.Nose, "H_Cam_Bumper"), (DriveView.Roof, "H_Cam_Interior")])
            if (car.Transform.FindChildRecursively(node, false) is { } mount) _mounts[view] = mount;
        _guard = car.Transform.FindChildRecursively("H_Roof", false);
        _driver = car.GetComponent<RacerModelInitializer>()?.PilotAnimation;
        if (StoredPrefsHelper.TryGetInt(StoredView, out int stored) && Enum.IsDefined((DriveView)stored)) View = (DriveView)stored;
        if (IsInside && !_mounts.ContainsKey(View)) View = DriveView.Chase;
        ShowWhatHidesTheView();
    }

    public void NextView()
    {
        do View = (DriveView)(((int)View + 1) % 5);
        while (IsInside && !_mounts.ContainsKey(View));
        StoredPrefsHelper.SetInt(StoredView, (int)View);
        _isFresh = true;
        ShowWhatHidesTheView();
    }

    /// <summary>The car was put elsewhere; there is nothing to swing after.</summary>
    public void Jump() => _isFresh = true;

    protected override void OnWake()
    {
        _camera = GetComponent<Camera>()!;
        // Smoke fades where it meets the ground.
        _camera.NeedsDepthTexture = true;
    }

    protected override void OnLateFrame()
    {
        if (_car is null) return;
        float seconds = MathF.Max(Clock.FrameTime, 1e-4f);
        Vector3 velocity = _car.Velocity;
        _speed = Soften(_speed, velocity.Length, 0.35f, seconds);
        float share = Maths.Clamp01(_speed / FullSpeed);
        Tremble(share, seconds);
        if (IsInside) Ride(share, seconds);
        else Chase(View == DriveView.Chase ? _near : _far, share, velocity, seconds);
        _isFresh = false;
    }

    private void Chase((float Back, float Up, float SlowAngle, float FastAngle) set, float share, Vector3 velocity, float seconds)
    {
        Transform car = _car!.Transform;
        Vector3 forward = car.Forward;
        // A sliding car is seen a little from the side, a reversing one still from behind.
        Vector3 way = _car.LongitudinalVelocity > 4f ? (forward + velocity.Normalized * 0.6f).Normalized : forward;
        if (_isFresh) (_heading, _ground, _pull, _turn) = (way, car.Position.Y, 0f, 0f);
        _heading = Vector3.Lerp(_heading, way, 1f - MathF.Exp(-seconds * Maths.Lerp(5f, 9f, share))).Normalized;
        _pull = Soften(_pull, Maths.Clamp(_car.LocalAccelerationAverage.Z * 0.022f, -0.7f, 0.45f), 0.25f, seconds);
        _turn = Soften(_turn, Maths.Clamp(_car.AngularVelocity.Y, -1.2f, 1.2f), 0.3f, seconds);
        // Kerbs and bumps move the car, not the eye.
        _ground = Soften(_ground, car.Position.Y, 0.07f, seconds);

        Vector3 at = car.Position with { Y = _ground }, flat = new Vector3(_heading.X, _heading.Y * 0.75f, _heading.Z).Normalized;
        if (LooksBack) flat = -flat;
        float wanted = set.Back + _pull - share * Closer, back = MathF.Min(wanted, FindRoom(at, -flat, wanted, seconds));
        Vector3 eye = at - flat * back + Vector3.Up * (set.Up - share * Lower + (wanted - back) * Rise);
        if (Physics.RayCast(eye + Vector3.Up * 4f, Vector3.Down, 8f, out RayHit ground)) eye.Y = MathF.Max(eye.Y, ground.Point.Y + 0.7f);
        Vector3 aside = LooksBack ? Vector3.Zero : Vector3.Cross(Vector3.Up, flat) * (_turn * 1.5f);
        Vector3 target = at + flat * ((3.5f + share * 5f) * back / wanted) + aside + Vector3.Up * (set.Up * 0.55f);
        Transform.Position = eye + Vector3.Up * (_shake * 0.5f);
        Transform.LookAt(target);
        Transform.Rotation *= Quaternion.Euler(_shake * 0.6f, 0f, _turn * -1.2f + _shake);
        _camera.FieldOfView = Maths.Lerp(set.SlowAngle, set.FastAngle, share) - _pull * 3f;
        _camera.NearPlane = 0.3f;
    }

    /// <summary>How far the eye may be away. It comes closer quickly, and leaves slowly.</summary>
    private float FindRoom(Vector3 at, Vector3 way, float wanted, float seconds)
    {
        Vector3 level = new Vector3(way.X, 0f, way.Z).Normalized;
        bool isBlocked = Physics.RayCast(at + Vector3.Up * WallHeight, level, wanted + WallGap, out RayHit wall)
            && wall.Collider.Surface == SurfaceKind.Wall;
        float room = isBlocked ? MathF.Max(wall.Distance - WallGap, Nearest) : wanted;
        return _room = _isFresh ? room : Soften(_room, room, room < _room ? 0.1f : 0.5f, seconds);
    }

    private void Ride(float share, float seconds)
    {
        Transform mount = _mounts[View];
        bool isHead = View == DriveView.Cockpit;
        Vector3 push = _car!.LocalAccelerationAverage * (isHead ? -0.0011f : -0.0003f);
        push = Vector3.Min(Vector3.Max(push, new Vector3(-0.04f, -0.02f, -0.05f)), new Vector3(0.04f, 0.02f, 0.05f));
        if (_isFresh) (_sway, _swayVelocity) = (push, Vector3.Zero);
        // A spring that has almost come to rest after one swing. In longer steps it would swing wider and wider.
        int steps = (int)MathF.Ceiling(seconds / LongestSpringStep);
        for (int i = 0; i < steps; i++)
        {
            _swayVelocity += ((push - _sway) * 160f - _swayVelocity * 17f) * (seconds / steps);
            _sway += _swayVelocity * (seconds / steps);
        }
        _turn = Soften(_turn, _car.Inputs?.GetSteeringControlPosition() ?? 0f, 0.16f, seconds);
        Transform.Position = mount.TransformPoint(_sway + new Vector3(0f, _shake * 0.012f, 0f));
        float pitch = (isHead ? 5f : 2f) + _sway.Z * 25f + _shake * 0.35f, yaw = isHead ? _turn * 7f : _turn * 2f;
        Transform.Rotation = mount.Rotation * Quaternion.Euler(pitch, LooksBack ? 180f : yaw, _sway.X * -40f + _shake * 0.3f);
        _camera.FieldOfView = Maths.Lerp(isHead ? 62f : 56f, isHead ? 70f : 74f, share);
        _camera.NearPlane = 0.05f;
    }

    /// <summary>Speed alone shakes little; grass, gravel and kerbs more.</summary>
    private void Tremble(float share, float seconds)
    {
        float rough = MathF.Abs(_car!.PitchAngleInDeg) + MathF.Abs(_car.RollAngleInDeg);
        float strength = share * share * 0.16f + Maths.Clamp(rough, 0f, 1f) * share * 1.1f, time = Clock.GameTime;
        float wave = MathF.Sin(time * 61f) * 0.6f + MathF.Sin(time * 97f + 1f) * 0.4f;
        _shake = Soften(_shake, wave * strength, 0.02f, seconds);
    }

    /// <summary>Seen from inside, the driver's own helmet would be in the way, and on the nose the guard behind isn't missed.</summary>
    private void ShowWhatHidesTheView()
    {
        if (_driver != null && View == DriveView.Cockpit) _driver!.HideHelmet();
        else if (_driver != null) _driver!.ShowHelmet();
        if (_guard != null) _guard!.SceneObject.SetActive(View != DriveView.Nose);
    }

    private static float Soften(float value, float target, float time, float seconds) => value
        + (target - value) * (1f - MathF.Exp(-seconds / time));
}
