using Vehicle;
using Zorvik.Graphics;

namespace Zorvik.Racing.Rendering;

/// <summary>Draws the light that cars cast on the road.</summary>
public sealed partial class VehicleProjectorManager : ICameraListener
{
    [Authored]
    internal Material _frontProjectorMaterial = null!;

    [Authored]
    internal Material _backProjectorMaterial = null!;

    [Authored]
    internal VehicleProjectorParameters _parameters = new();

    private static readonly Comparison<VehicleProjectorBlob> _byPriority = static (one, other) => one.CompareTo(other);

    private List<VehicleProjectorBlob> _projectors = [];
    private IRenderSettings? _renderSettings;

    public Material FrontProjectorMaterial
    {
        get => _frontProjectorMaterial;
        set => _frontProjectorMaterial = value;
    }

    public Material BackProjectorMaterial
    {
        get => _backProjectorMaterial;
        set => _backProjectorMaterial = value;
    }

    public VehicleProjectorParameters Parameters
    {
        get => _parameters;
        set => _parameters = value;
    }

    public IRenderSettings? _RenderSettings
    {
        get => _renderSettings;
        set => _renderSettings = value;
    }

    /// <summary>Whether the quality settings allow the player's car to light the scenery.</summary>
    private static bool AreLocalLightsSupported =>
        Zorvik.Rendering.GraphicsQualityProfile.CurrentProfile is null or { VehicleProjectorLocalLight: true };

    public override GraphicParadigm GetParadigm() => GraphicParadigm.Legacy;

    /// <param name="mainActor">Null if several players share the screen.</param>
    /// <param name="isOnTrack">Whether the main car is on a track. Its light is then also on in tunnels, not only at night.</param>
    public void Initialize(IEnumerable<Component> actors, Component? mainActor, bool isOnTrack) =>
        Initialize([.. actors.Select(static actor => actor.Transform)], mainActor?.Transform, isOnTrack);

    public void Initialize(List<Transform> vehicles, Transform? mainVehicle, bool isOnTrack)
    {
        if (vehicles.Count == 0 && mainVehicle is null)
            return;
        CreateVehiclesProjectors(vehicles, mainVehicle, isOnTrack);
        CreateSceneObject(ref _frontProjectorBlob, "Front Projectors", _frontProjectorMaterial, front: true);
        CreateSceneObject(ref _backProjectorBlob, "Back Projectors", _backProjectorMaterial, front: false);
        _renderSettings = IRenderSettings.CurrentRenderSettings;
    }

    public override void BeforeRenderCamera(Camera camera)
    {
        if (_projectors.Count == 0 || !GraphicsHelper.Is3DCamera(camera))
            return;
        bool isOn = false;
        foreach (VehicleProjectorBlob projector in _projectors)
            isOn |= projector.ProjectorOn();
        if (_frontProjectorBlob?.SceneObject is { } shown && shown.ActiveSelf != isOn)
            SetActive(isOn);
        if (!isOn)
            return;
        for (int i = _projectors.Count - 1; i >= 0; i--)
            if (_projectors[i] == null || !_projectors[i].HasVehicle)
                _projectors.RemoveAt(i);
        UpdateBlobs(camera, _frontProjectorBlob);
        UpdateBlobs(camera, _backProjectorBlob);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        if (!MatchParadigm())
            DisableGraphicsComponent(this);
    }

    protected override void OnDestroy()
    {
        foreach (VehicleProjectorBlob projector in _projectors)
            if (projector != null)
                projector.Clear();
        _projectors = [];
        _frontProjectorBlob?.Destroy();
        _backProjectorBlob?.Destroy();
        _frontProjectorBlob = null;
        _backProjectorBlob = null;
        _renderSettings = null;
    }

    private void CreateVehiclesProjectors(List<Transform> vehicles, Transform? mainVehicle, bool isOnTrack)
    {
        _projectors = new List<VehicleProjectorBlob>(vehicles.Count + 1);
        foreach (Transform vehicle in vehicles)
            if (!ReferenceEquals(vehicle, mainVehicle))
                Add(vehicle.SceneObject.AddComponent<VehicleProjectorBlob>(), vehicle, isMainVehicle: false);
        if (mainVehicle is null)
            return;
        SceneObject main = mainVehicle.SceneObject;
        VehicleProjectorBlob projector =
            !AreLocalLightsSupported ? main.AddComponent<VehicleProjectorBlob>()
            : isOnTrack ? main.AddComponent<TrackVehicleProjectorLight>()
            : main.AddComponent<VehicleProjectorLight>();
        Add(projector, mainVehicle, isMainVehicle: true);
    }

    private void Add(VehicleProjectorBlob projector, Transform vehicle, bool isMainVehicle)
    {
        projector.Initialize(this, vehicle, _projectors.Count, isMainVehicle);
        _projectors.Add(projector);
    }

    private void SetActive(bool isOn)
    {
        _frontProjectorBlob?.SceneObject.SetActive(isOn);
        _backProjectorBlob?.SceneObject.SetActive(isOn);
        foreach (VehicleProjectorBlob projector in _projectors)
            if (projector != null)
                projector.SetActive(isOn);
    }

    private void UpdateBlobs(Camera camera, UpdatableMesh? mesh)
    {
        if (mesh is null)
            return;
        Vector3 eye = camera.Transform.Position;
        Vector3 forward = camera.Transform.Forward;
        foreach (VehicleProjectorBlob projector in _projectors)
        {
            projector.UpdatePosition(mesh, _parameters);
            projector.ComputeCameraDistance(eye, forward);
        }
        _projectors.Sort(_byPriority);
        for (int i = 0; i < _projectors.Count; i++)
            _projectors[i].UpdateFade(camera, mesh, _projectors, i, _parameters);
        mesh.Upload();
    }
}
