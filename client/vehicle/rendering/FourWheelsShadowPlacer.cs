using Zorvik.Common;
using Zorvik.TrackCommon;
using Zorvik.Vehicle;

namespace Zorvik.Racing.Rendering;

/// <summary>Places the shadow of a car on the ground, also while the car flies. Fades the shadow in tunnels.</summary>
public sealed class FourWheelsShadowPlacer
{
    private const int TunnelSteps = 15;

    /// <summary>In metres. Above this height, the shadow is moved in the direction of the light.</summary>
    private const float FlyingHeight = 0.5f;

    /// <summary>The wheels in the order of the shadow's corners.</summary>
    private static readonly FourWheel[] _wheels = [FourWheel.FrontRight, FourWheel.RearRight, FourWheel.FrontLeft, FourWheel.RearLeft];

    private readonly FloatRingBuffer _tunnelFilter = new(TunnelSteps);
    private readonly bool _smartPlacement;
    private ShadowBlob? _parent;
    private FourWheelElement? _vehicleWheels;
    private CarDynamics? _vehicleDynamics;

    public FourWheelsShadowPlacer(ShadowBlob parent, bool smartPlacement)
    {
        _parent = parent;
        _smartPlacement = smartPlacement;
        CurrentTrack.EnterTunnelEvent += OnEnterTunnel;
    }

    public FourWheelElement? VehicleWheels => _vehicleWheels;

    /// <summary>Average height of the ground below the wheels.</summary>
    public float MeanWorldHeight { get; private set; }

    /// <summary>Whether the car is near the ground. True before the wheels are known.</summary>
    public bool IsOnGround => _vehicleDynamics is null || !_vehicleDynamics.AllWheelsFarFromGround();
    public bool IsInTunnel { get; private set; }

    public void OnEnterTunnel(bool entering) => IsInTunnel = entering;

    /// <summary>Returns the fraction of the outdoor light that reaches the car. Call it once per frame.</summary>
    public float UpdateTunnelLight()
    {
        _tunnelFilter.Add(IsInTunnel ? 0f : 1f);
        return _tunnelFilter.Mean;
    }

    public void Update()
    {
        if (_parent?._ShadowTransform is not { } shadow || !TryGetVehicleDynamics(out CarDynamics? car, out _))
            return;
        Vector3[] corners = _parent._Vertices;
        // The contact points of the wheels may be outdated during a rewind, and while a distant car is only simulated roughly.
        if (!_smartPlacement || car!.FakeSimulationContext.IsActive || car.IsRewinding)
        {
            for (int i = 0; i < corners.Length; i++)
                corners[i].Y = car!.LocalBounds.Min.Y;
            shadow.LocalPosition = Vector3.Zero;
        }
        else
        {
            Matrix4x4 toWorld = shadow.LocalToWorld;
            Vector3 up = toWorld.GetColumn(1);
            Vector3 middle = toWorld.Position;
            Wheel[] wheels = car.GetWheels();
            MeanWorldHeight = 0f;
            for (int i = 0; i < _wheels.Length; i++)
            {
                Vector3 contact = wheels[(int)_wheels[i]].ContactPosition;
                MeanWorldHeight += contact.Y / _wheels.Length;
                corners[i].Y = corners[i + _wheels.Length].Y = Vector3.Dot(contact - middle, up);
            }
            shadow.LocalPosition = ComputePosition();
        }
        _parent._UploadMesh();
    }

    /// <summary>Returns the position of the shadow in the car's space.</summary>
    public Vector3 ComputePosition()
    {
        Transform car = _parent!.Transform;
        float height = MathF.Abs(car.Position.Y - MeanWorldHeight);
        if (height <= FlyingHeight)
            return Vector3.Zero;
        var ray = new Ray(car.Position, _parent.LightForward);
        new Plane(Vector3.Up, car.Position - Vector3.Up * height).RayCast(ray, out float distance);
        return car.InverseTransformPoint(ray.GetPoint(distance)) with { Y = 0f };
    }

    public bool TryGetVehicleDynamics(out CarDynamics? dynamics, out FourWheelElement? wheels)
    {
        if (_vehicleDynamics is null && _parent?.GetComponent<CarDynamics>() is { IsInstantiated: true } car)
        {
            _vehicleDynamics = car;
            _vehicleWheels = car.FourWheelElement;
        }
        dynamics = _vehicleDynamics;
        wheels = _vehicleWheels;
        return dynamics is not null;
    }

    /// <summary>Releases the car when its shadow is removed.</summary>
    public void Release()
    {
        _parent = null;
        _vehicleWheels = null;
        _vehicleDynamics = null;
        CurrentTrack.EnterTunnelEvent -= OnEnterTunnel;
    }
}
