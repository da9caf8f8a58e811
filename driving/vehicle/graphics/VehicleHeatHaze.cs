/*
 * Draws a quad with a haze material behind the car for each camera that is close enough. OnEnable
 * builds the command list, the mesh and a copy of the material, provided that the quality profile
 * allows the effect. OnFrame writes the throttle strength and the size to that copy, while the
 * camera callbacks fill the command list before a camera renders and take it off afterwards. One
 * list serves the cameras in turn, so it is refilled for each of them. OnDisable lets go of these
 * objects, and the next OnEnable creates them again.
 */
using Vehicle;
using Zorvik.Common;
using Zorvik.Graphics;
using Zorvik.Rendering;
using Zorvik.Vehicle;

namespace Zorvik.Racing.Rendering;

/// <summary>Draws shimmering hot air behind a car while its driver is on the throttle.</summary>
public sealed class VehicleHeatHaze : ICameraListener
{
    private const int HazePass = 2;
    private const CameraPoint _cameraEvent = CameraPoint.AfterTransparent;

    [Authored]
    internal Vector2 _size = Vector2.One;

    [Authored]
    internal Vector3 _positionOffset = Vector3.Up;

    [Authored]
    internal Material? _material;

    [Authored]
    internal float _accelerationInterpolationTime = 1f;

    [Authored]
    internal float _distanceFade = 50f;

    private readonly InterpolationTimer _interpolation = new();
    private CommandList? _commandBuffer;
    private Mesh? _mesh;
    private Bounds _vehicleBounds;
    private Dynamics? _dynamics;
    /// <summary>
    /// A copy for this car alone, so that its throttle strength doesn't show in the haze of other
    /// cars with the same material.
    /// </summary>
    private Material? _instanceMaterial;

    public static class Uniforms
    {
        public static readonly PropertyId AccelerationProperty = "_Acceleration";
        public static readonly PropertyId ScaleProperty = "_Scale";
    }

    /// <summary>In metres.</summary>
    public Vector2 Size
    {
        get => _size;
        set => _size = value;
    }

    /// <summary>The position of the haze, relative to the car's rear end.</summary>
    public Vector3 PositionOffset
    {
        get => _positionOffset;
        set => _positionOffset = value;
    }

    /// <summary>
    /// Copied when the component is enabled, so a new material takes effect the next time that
    /// happens.
    /// </summary>
    public Material? Material
    {
        get => _material;
        set => _material = value;
    }

    /// <summary>Seconds until the haze has its full strength, and until it has disappeared.</summary>
    public float AccelerationInterpolationTime
    {
        get => _accelerationInterpolationTime;
        set => _accelerationInterpolationTime = value;
    }

    /// <summary>The distance from the camera, in metres, at which the haze disappears.</summary>
    public float DistanceFade
    {
        get => _distanceFade;
        set => _distanceFade = value;
    }

    public Material? InstancedMaterial => _instanceMaterial;

    public override GraphicParadigm GetParadigm() => GraphicParadigm.All;

    public override void RegisterGrabBuffer(Camera camera, ref int frameBufferEnquirer)
    {
        // Raises the count under the conditions on which TryPopulate draws, apart from the mesh.
        // Change both together, or the count no longer matches the cameras that show the haze.
        if (Enabled && _instanceMaterial is not null && IsInRange(camera) && camera.GetComponent<IZorvikCamera>()?.ColorSource is not null)
            frameBufferEnquirer++;
    }

    public override void BeforeRenderCamera(Camera camera)
    {
        if (IsInRange(camera) && TryPopulate(camera.GetComponent<IZorvikCamera>()))
            camera.AddCommandList(_cameraEvent, _commandBuffer!);
    }

    public override void AfterRenderCamera(Camera camera)
    {
        // The range isn't tested again. The distance may have changed since the list was added,
        // and the list would then stay on the camera.
        if (Enabled && _commandBuffer is not null)
            camera.RemoveCommandList(_cameraEvent, _commandBuffer);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        if (MatchParadigm() && IsAllowed())
            Initialize();
        else
            DisableGraphicsComponent(this);
    }

    protected override void OnFrame()
    {
        if (_instanceMaterial is not { } material)
            return;
        material.SetFloat(Uniforms.AccelerationProperty, GetAccelerationPower());
        material.SetVector(Uniforms.ScaleProperty, new Vector4(_size.X, _size.Y, 0f, 0f));
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        this.UnregisterToActor(UpdateGraphics);
        _commandBuffer?.Clear();
        if (_mesh != null)
            Destroy(_mesh);
        // The null fields also act as switches: OnFrame, AfterRenderCamera and TryPopulate do
        // nothing without them.
        _commandBuffer = null;
        _mesh = null;
        _instanceMaterial = null;
        _dynamics = null;
    }

    private static bool IsAllowed()
    {
        if (GraphicsQualityProfile.CurrentProfile is { } profile)
            return profile.VehicleHeatHaze;
        Logger.LogWarning(nameof(VehicleHeatHaze), "Cannot find quality profile. Enabled by default.");
        return true;
    }

    private void Initialize()
    {
        string name = $"[{SceneObject.Name}] {nameof(VehicleHeatHaze)}";
        _commandBuffer = new CommandList(name);
        _mesh = GraphicsHelper.BuildQuadMesh(1, horizontal: false, createUv2: false);
        _mesh.Name = name;
        this.RegisterToActor(UpdateGraphics);
        if (_material != null)
            _instanceMaterial = new Material(_material);
        else
            Logger.LogError(nameof(VehicleHeatHaze), "There is no material to draw hot air with.", this);
        _dynamics = GetComponent<Dynamics>();
        if (_dynamics == null)
            Logger.LogError(nameof(VehicleHeatHaze), "Cannot grab dynamics. There will be no fade according to speed", this);
    }

    /// <summary>Measures the car again, without tagged objects such as its shadow.</summary>
    private void UpdateGraphics() =>
        _vehicleBounds = GraphicsHelper.ComputeObjectBounds(SceneObject, static shown => shown.Tag == "Untagged");

    private float GetAccelerationPower()
    {
        // Without usable dynamics the haze stays at full strength.
        if (_dynamics is not { IsInstantiated: true } dynamics)
            return 1f;
        bool isPressed = dynamics.Engine.IsPedalPressed;
        // The timer is started just when the pedal changes. Starting it in every frame would hold
        // it at its beginning.
        if (_interpolation.GetWay() != isPressed)
            _interpolation.Start(_accelerationInterpolationTime, isPressed);
        _interpolation.Update();
        return _interpolation.GetValue();
    }

    /// <summary>
    /// Comparing squares avoids a root. With the default of 50 the limit is 2500, so a camera 40 m
    /// away (1600) passes, while one at exactly 50 m doesn't.
    /// </summary>
    private bool IsInRange(Camera camera) => (camera.Transform.Position - Transform.Position).SquareLength < _distanceFade * _distanceFade;

    private bool TryPopulate(IZorvikCamera? camera)
    {
        if (
            !Enabled
            || camera == null
            || camera.ColorSource is not { } source
            || _instanceMaterial is not { } material
            || _mesh is not { } mesh
        )
            return false;
        // A material exists only after Initialize has created the list, so the list can't be null
        // here. Clearing it removes the draw call for the previous camera, which would otherwise
        // be repeated.
        _commandBuffer!.Clear();
        _commandBuffer.SetTarget(source);
        // Goes back by half the car's length: an extent of 2.2 and an offset of (0, 1, 0) give (0,
        // 1, -2.2).
        Vector3 place = _positionOffset - new Vector3(0f, 0f, _vehicleBounds.Extents.Z);
        // The translation is applied in the car's own space, so the haze turns with the car.
        _commandBuffer.DrawMesh(mesh, Transform.LocalToWorld * Matrix4x4.Translate(place), material, 0, HazePass);
        return true;
    }
}
