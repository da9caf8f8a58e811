using Zorvik.TrackNetwork;

namespace Zorvik.UI;

/// <summary>A miniature model of a track. It shows the road, the timing points and the direction.</summary>
public sealed class UITrackPreview
{
    /// <summary>In metres. Makes the road wider than in reality, because the model is so small.</summary>
    public const float TrackWidthOffset = 10f;

    /// <summary>Every track is scaled to fit into a box of this size.</summary>
    public static readonly Vector3 BoxSize = new(1.8f, 2f, 1f);

    private readonly Part _shadow = new("Shadow_", RenderQueue.Transparent);
    private readonly Part _track = new("Track_", RenderQueue.Transparent + 1);
    private readonly Part _markers = new("Marker_", RenderQueue.Transparent + 2);
    private readonly Part _direction = new("DirectionMarker_", RenderQueue.Transparent + 2);
    private string _raceName = "";
    private string _layer = "";
    private TrackPreviewMeshGenerator? _meshGenerator;
    private Transform? _parent;

    /// <summary>The parts in drawing order.</summary>
    private Part[] Parts => [_shadow, _track, _markers, _direction];

    /// <param name="raceName">Name of the track's level.</param>
    public void Initialize(
        string raceName,
        float[] markersTime,
        bool isClosed,
        bool isReversed,
        float markerSizeInMeters,
        float directionSizeInMeters,
        Transform parent,
        Material? trackMaterial,
        Material? trackShadowMaterial,
        Material? markerMaterial,
        Material? directionMaterial
    )
    {
        _raceName = raceName;
        _parent = parent;
        _track.Material = trackMaterial;
        _shadow.Material = trackShadowMaterial;
        _markers.Material = markerMaterial;
        _direction.Material = directionMaterial;
        TrackPreviewMeshGenerator generator = _meshGenerator ??= new TrackPreviewMeshGenerator(
            markersTime,
            isClosed,
            isReversed,
            markerSizeInMeters,
            directionSizeInMeters
        );
        generator.TryDeserializeAsync(raceName, TrackWidthOffset, isSuccess =>
        {
            // Another race may be shown by now, or the menu closed.
            if (ReferenceEquals(generator, _meshGenerator) && _parent != null)
                OnTrackMeshCreated(isSuccess);
        });
    }

    /// <param name="shadowOffset">Rotated with the model.</param>
    public void SetTransformation(Vector3 position, Quaternion rotation, float scale, Vector3 shadowOffset)
    {
        ReadOnlySpan<Part> parts = [_shadow, _track, _markers, _direction];
        foreach (Part part in parts)
        {
            if (part.Object is not { } shown || shown == null)
                continue;
            shown.Transform.SetPositionAndRotation(
                ReferenceEquals(part, _shadow) ? position + rotation * shadowOffset : position,
                rotation
            );
            shown.Transform.LocalScale = new Vector3(scale, scale, scale);
        }
    }

    public void SetLayer(string layer)
    {
        _layer = layer;
        int number = Layers.Find(layer);
        foreach (Part part in Parts)
            if (number >= 0 && part.Object != null)
                part.Object.Layer = number;
    }

    public void Show() => Activate(true);

    public void Hide() => Activate(false);

    public void Destroy()
    {
        _meshGenerator?.Clear();
        _meshGenerator = null;
        foreach (Part part in Parts)
            part.Clear();
    }

    private void OnTrackMeshCreated(bool isSuccess)
    {
        if (!isSuccess || _meshGenerator is not { Mesh: { } road, Markers: { } markers })
        {
            Log.Error("[UITrackPreview] Error on track preview creation.");
            return;
        }
        Bounds bounds = road.Bounds;
        Vector3 scale = BoxSize / bounds.Size.Length;
        ReadOnlySpan<Mesh?> meshes = [road, markers.Mesh, markers.DirectionMesh];
        foreach (Mesh? mesh in meshes)
            TransformVertices(mesh, bounds.Center, scale);
        _shadow.Fill(_raceName, _parent!, road);
        _track.Fill(_raceName, _parent!, road);
        _markers.Fill(_raceName, _parent!, markers.Mesh);
        _direction.Fill(_raceName, _parent!, markers.DirectionMesh);
        SetLayer(_layer);
    }

    private static void TransformVertices(Mesh? mesh, Vector3 centre, Vector3 scale)
    {
        if (mesh is null)
            return;
        Vector3[] vertices = mesh.Vertices;
        for (int i = 0; i < vertices.Length; i++)
            vertices[i] = Vector3.Scale(vertices[i] - centre, scale);
        mesh.Vertices = vertices;
        mesh.RecalculateBounds();
    }

    private void Activate(bool isShown)
    {
        foreach (Part part in Parts)
            if (part.Object != null)
                part.Object.SetActive(isShown);
    }

    private sealed class Part(string prefix, int queue)
    {
        public SceneObject? Object { get; private set; }
        public Material? Material { get; set; }

        public void Fill(string name, Transform parent, Mesh? mesh)
        {
            if (Object == null)
            {
                Object = new SceneObject($"{prefix}{name} _{Clock.FrameCount}", typeof(MeshRenderer), typeof(MeshFilter));
                Object.Transform.SetParent(parent);
            }
            if (Material is { } look)
            {
                look.Queue = queue;
                Object.GetComponent<MeshRenderer>()!.SharedMaterial = look;
            }
            Object.GetComponent<MeshFilter>()!.SharedMesh = mesh;
        }

        /// <summary>Destroys the object and its mesh. The mesh may already be destroyed, because the road and its shadow share one.</summary>
        public void Clear()
        {
            if (Object != null)
            {
                if (Object.GetComponent<MeshFilter>()?.SharedMesh is { } mesh && mesh != null)
                    EngineObject.DestroyNow(mesh);
                EngineObject.Destroy(Object);
            }
            Object = null;
        }
    }
}
