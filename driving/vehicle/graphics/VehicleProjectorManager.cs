using Vehicle;
using Zorvik.Graphics;

namespace Zorvik.Racing.Rendering;

/// <summary>Draws the light that cars cast on the road.</summary>
public sealed class VehicleProjectorManager : ICameraListener
{
    private static readonly Comparison<VehicleProjectorBlob> _byPriority = static (one, other) => one.CompareTo(other);

    [Authored]
    internal Material _frontProjectorMaterial = null!;

    [Authored]
    internal Material _backProjectorMaterial = null!;

    [Authored]
    internal VehicleProjectorParameters _parameters = new();

    private List<VehicleProjectorBlob> _projectors = [];
    private IRenderSettings? _renderSettings;
    private UpdatableMesh? _frontProjectorBlob;
    private UpdatableMesh? _backProjectorBlob;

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

    private void CreateSceneObject(ref UpdatableMesh? blob, string name, Material material, bool front)
    {
        blob?.Destroy();
        blob = null;
        if (GenerateMesh(_projectors.Count) is not { } mesh)
            return;
        var shown = new SceneObject(name, typeof(MeshFilter), typeof(MeshRenderer))
        {
            Layer = Layers.Find(GraphicsHelper.IgnoreReflectionLayer),
        };
        shown.HideFlags = HideFlags.DontSave;
        shown.Tag = DontSave.TagName;
        shown.Transform.SetParent(Transform);
        shown.Transform.Position = Vector3.Zero;
        shown.GetComponent<MeshFilter>()!.SharedMesh = mesh;
        // If the quality settings don't let the player's car light the scenery, the light on the road is drawn twice to make it brighter.
        shown.GetComponent<MeshRenderer>()!.SharedMaterials = !front || AreLocalLightsSupported ? [material] : [material, material];
        shown.SetActive(false);
        blob = new UpdatableMesh(shown, mesh, front);
    }

    private static Mesh? GenerateMesh(int count)
    {
        if (count < 1)
            return null;
        Mesh one = GraphicsHelper.BuildQuadMesh(1, horizontal: true, createUv2: false);
        int[] corners = one.Triangles;
        var mesh = new Mesh("VehiclesProjectors")
        {
            Vertices = Repeat(one.Vertices, count),
            Uv = Repeat(one.Uv, count),
            Normals = Repeat(one.Normals, count),
            Triangles = [.. Enumerable.Range(0, count).SelectMany(car => corners.Select(corner => corner + car * one.VertexCount))],
        };
        DestroyNow(one);
        mesh.SetColors(new Color[mesh.VertexCount]);
        mesh.MarkDynamic();
        return mesh;

        static T[] Repeat<T>(T[] values, int count) => [.. Enumerable.Repeat(values, count).SelectMany(static all => all)];
    }

    /// <summary>
    /// A mesh with the light that cars cast on the road, either in front of them or behind them. Contains one rectangle for each car.
    /// </summary>
    public sealed class UpdatableMesh(SceneObject sceneObject, Mesh mesh, bool front)
    {
        public SceneObject SceneObject { get; } = sceneObject;
        public Mesh Mesh { get; } = mesh;
        public Vector3[] OriginalVertices { get; } = mesh.Vertices;
        public Vector3[] Vertices { get; } = mesh.Vertices;
        public Color[] Colors { get; } = new Color[mesh.VertexCount];
        public bool Front { get; } = front;

        public void Upload()
        {
            Mesh.SetVertices(Vertices);
            Mesh.SetColors(Colors);
            Mesh.RecalculateBounds();
        }

        public void Destroy()
        {
            DestroyNow(Mesh);
            if (SceneObject != null)
                DestroyNow(SceneObject);
        }
    }
}
