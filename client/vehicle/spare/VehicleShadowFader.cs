namespace Vehicle;

/// <summary>Keeps the shadow of a jumping car on the ground, and fades it with the height.</summary>
public sealed class VehicleShadowFader : Component
{
    private const string MulProjectorLayerName = "MulProjector";

    // Height above the car at which the ray starts, and its length, in metres.
    private const float RayStart = 0.5f;
    private const float RayLength = 10f;

    private static readonly PropertyId _fade = "_fade";
    private static int _mulProjectorLayerMask = -1;

    /// <summary>Height of the ground if no ray is cast or the ray hits nothing.</summary>
    [Authored]
    internal float _defaultGroundAltitude;

    /// <summary>Height above the ground from which the shadow is at its faintest, in metres.</summary>
    [Authored]
    internal float _altitudeForMaxFade = 2f;

    [Authored]
    internal float _fadeAtMaxAltitude = 0.75f;

    [Authored]
    internal bool _raycastAgainstMulProjectorColliders = true;

    private readonly List<(Transform Shade, Material Look)> _shadowTransformMaterials = [];
    private Actor? _vehicle;

    public float DefaultGroundAltitude
    {
        get => _defaultGroundAltitude;
        set => _defaultGroundAltitude = value;
    }

    public float AltitudeForMaxFade
    {
        get => _altitudeForMaxFade;
        set => _altitudeForMaxFade = MathF.Max(0f, value);
    }

    public float FadeAtMaxAltitude
    {
        get => _fadeAtMaxAltitude;
        set => _fadeAtMaxAltitude = Maths.Clamp01(value);
    }

    public bool RaycastAgainstMulProjectorColliders
    {
        get => _raycastAgainstMulProjectorColliders;
        set => _raycastAgainstMulProjectorColliders = value;
    }

    protected override void OnEnable()
    {
        _mulProjectorLayerMask = 1 << Layers.Find(MulProjectorLayerName);
        _vehicle = GetComponentInParent<Actor>();
        if (_vehicle is not null)
            _vehicle.CreationCompleted += OnVehicleCreated;
    }

    protected override void OnFrame()
    {
        if (_vehicle == null || _shadowTransformMaterials.Count == 0)
            return;
        Vector3 car = _vehicle.Transform.Position;
        float ground = _defaultGroundAltitude;
        if (
            _raycastAgainstMulProjectorColliders
            && Physics.RayCast(car + Vector3.Up * RayStart, Vector3.Down, RayLength, out RayHit hit, _mulProjectorLayerMask)
        )
            ground = hit.Point.Y;
        float fade = _fadeAtMaxAltitude * Maths.InverseLerp(0f, _altitudeForMaxFade, car.Y - ground);
        foreach ((Transform shade, Material look) in _shadowTransformMaterials)
        {
            look.SetFloat(_fade, fade);
            Vector3 forward = shade.Forward;
            forward.Y = 0f;
            shade.SetPositionAndRotation(new Vector3(car.X, ground, car.Z), Quaternion.LookRotation(forward));
        }
    }

    protected override void OnDisable()
    {
        _shadowTransformMaterials.Clear();
        if (_vehicle is not null)
            _vehicle.CreationCompleted -= OnVehicleCreated;
        _vehicle = null;
    }

    private void OnVehicleCreated(Actor vehicle)
    {
        vehicle.CreationCompleted -= OnVehicleCreated;
        foreach (MeshRenderer renderer in vehicle.ShadowObject?.GetComponentsInChildren<MeshRenderer>() ?? [])
            if (renderer.SharedMaterial is { } look && look.HasProperty(_fade))
                _shadowTransformMaterials.Add((renderer.Transform, look));
    }
}
