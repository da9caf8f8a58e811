using Zorvik.Graphics;

namespace Zorvik.Racing.Rendering;

// The shape of the shadow, and how the sun stretches it.
public partial class ShadowBlob
{
    protected const int QuadCorners = 4;

    /// <summary>The sides of the car, in its local space.</summary>
    public enum LightCardinal
    {
        North = 0,
        East = 1,
        South = 2,
        West = 3,
    }

    public struct Deformation
    {
        public Vector3 Translation;
        public Vector3 Scale;

        public static Deformation identity => GetDeformation(Vector3.Zero, Vector3.One);
        public readonly Matrix4x4 Matrix => Matrix4x4.Compose(Translation, Quaternion.Identity, Scale);

        public static Deformation GetDeformation(Vector3 translation, Vector3 scale) => new() { Translation = translation, Scale = scale };

        public static Deformation Lerp(in Deformation a, in Deformation b, float t) =>
            GetDeformation(Vector3.Lerp(a.Translation, b.Translation, t), Vector3.Lerp(a.Scale, b.Scale, t));
    }

    private Deformation _northDeformation = Deformation.identity;
    private Deformation _southDeformation = Deformation.identity;
    private Deformation _eastDeformation = Deformation.identity;
    private Deformation _westDeformation = Deformation.identity;
    private Transform? _shadowTransform;
    private SceneObject? _shadowObject;
    private MeshFilter? _shadowMeshFilter;
    private Mesh? _shadowMesh;
    private Material? _shadowInstancedMaterial;
    private Vector3[] _vertices = [];
    private Color[] _colors = [];
    private Bounds _bounds;

    public Transform? _ShadowTransform
    {
        get => _shadowTransform.Alive;
        set => _shadowTransform = value;
    }

    public Mesh? _ShadowMesh
    {
        get => _shadowMesh;
        set => _shadowMesh = value;
    }

    /// <summary>Four corners below the car, then four of the cast shadow. Their order is front right, rear right, front left, rear left.</summary>
    public Vector3[] _Vertices
    {
        get => _vertices;
        set => _vertices = value;
    }

    protected Bounds ObjectBounds => _bounds;
    protected Material? InstancedMaterial => _shadowInstancedMaterial;

    public void _UploadMesh()
    {
        if (_shadowMesh == null)
            return;
        _shadowMesh.SetVertices(_vertices);
        _shadowMesh.RecalculateBounds();
    }

    public Deformation GetDeformation(LightCardinal cardinal) =>
        cardinal switch
        {
            LightCardinal.North => _northDeformation,
            LightCardinal.East => _eastDeformation,
            LightCardinal.South => _southDeformation,
            _ => _westDeformation,
        };

    protected virtual void GenerateShadowMesh()
    {
        DestroyShadow();
        MeasureCasters();
        GenerateDeformation();
        _BuildShadow(_bounds);
    }

    protected void MeasureCasters() => _bounds = GraphicsHelper.ComputeObjectBounds(SceneObject, FilterShadowCaster);

    protected virtual void _BuildShadow(Bounds bounds)
    {
        if (_shadowMaterial == null)
        {
            Enabled = false;
            Logger.LogError(nameof(ShadowBlob), "Cannot create shadow with a null material.", this);
            return;
        }
        _shadowObject = new SceneObject($"Shadow_{SceneObject.Name}_{Clock.FrameCount}", typeof(MeshFilter), typeof(MeshRenderer));
        var shown = _shadowObject.GetComponent<MeshRenderer>()!;
        shown.SharedMaterial = _shadowMaterial;
        // Material returns the renderer's own copy, so changes to it don't affect other shadows.
        _shadowInstancedMaterial = shown.Material!;
        _currentFadePower = 1f;
        _shadowInstancedMaterial.SetFloat(_powerPropertyID, _currentFadePower);
        _shadowMesh = BuildMesh(new Vector3(bounds.Size.X * _baseScale.X, bounds.Size.Y, bounds.Size.Z * _baseScale.Y));
        _shadowMeshFilter = _shadowObject.GetComponent<MeshFilter>()!;
        _shadowMeshFilter.SharedMesh = _shadowMesh;
        _shadowMeshFilter.SceneObject.Tag = GraphicsHelper.DynamicMeshTag;
        _shadowTransform = _shadowObject.Transform;
        _shadowTransform.SetParent(Transform, keepWorldPlace: false);
        _shadowObject.Layer = _showInEnvironmentMap ? SceneObject.Layer : Layers.Find(GraphicsHelper.IgnoreReflectionLayer);
        _shadowObject.HideFlags = HideFlags.DontSave;
        _shadowObject.Tag = DontSave.TagName;
    }

    protected virtual bool UpdateShadowGeometry()
    {
        if (_ShadowTransform is null)
            return false;
        UpdateColors();
        float share = GetDeformation(out LightCardinal latitude, out LightCardinal longitude);
        Apply(share < 0f ? Deformation.identity : Deformation.Lerp(GetDeformation(longitude), GetDeformation(latitude), share));
        return true;
    }

    /// <summary>
    /// Finds the two sides of the car on which its shadow falls. Returns the weight of `latitude`, from 0 to 1, or -1 if the sun is directly
    /// overhead.
    /// </summary>
    protected virtual float GetDeformation(out LightCardinal latitude, out LightCardinal longitude)
    {
        Vector3 light = Transform.Rotation.Inverse * LightForward;
        light = (light with { Y = 0f }).Normalized;
        latitude = light.Z > 0f ? LightCardinal.North : LightCardinal.South;
        longitude = light.X > 0f ? LightCardinal.East : LightCardinal.West;
        float along = MathF.Abs(light.Z);
        float across = MathF.Abs(light.X);
        return along + across > 0f ? along / (along + across) : -1f;
    }

    protected void Apply(in Deformation deformation) => _shadowInstancedMaterial?.SetMatrix(_deformationPropertyID, deformation.Matrix);

    protected void UpdateColors()
    {
        float occlusion = MathF.Max(_minOcclusionPower, 1f - _lightReceived);
        if (_colors[0].G == occlusion && _colors[QuadCorners].G == _lightReceived)
            return;
        for (int i = 0; i < _colors.Length; i++)
            _colors[i].G = i < QuadCorners ? occlusion : _lightReceived;
        _shadowMesh!.SetColors(_colors);
    }

    protected virtual void DestroyShadow()
    {
        if (_shadowObject != null)
            DestroyNow(_shadowObject);
        if (_shadowMesh != null)
            DestroyNow(_shadowMesh);
        _shadowObject = null;
        _shadowMesh = null;
        _shadowMeshFilter = null;
        _shadowTransform = null;
        _shadowInstancedMaterial = null;
    }

    /// <summary>Computes the deformation for the four sides. Values in between are interpolated.</summary>
    protected virtual void GenerateDeformation()
    {
        _northDeformation = Deformation.identity;
        _southDeformation = Deformation.identity;
        _eastDeformation = Deformation.identity;
        _westDeformation = Deformation.identity;
        if (LightSource is not { } light)
            return;
        var ground = new Plane(Vector3.Up, _bounds.Min);
        float pitch = ClampPitch(light.EulerAngles.X);
        Vector3 min = _bounds.Min;
        Vector3 max = _bounds.Max;
        Vector3 size = _bounds.Size;
        if (size.X <= 0f || size.Z <= 0f)
            return;

        Vector3 forward = Quaternion.Euler(pitch, 0f, 0f) * Vector3.Forward;
        var ray = new Ray(new Vector3(min.X, max.Y, max.Z), new Vector3(forward.X, forward.Y, 1f));
        if (ground.RayCast(ray, out float distance))
        {
            float stretch = MathF.Max(1f, _scaleDeformationFactor.Y * MathF.Abs(ray.GetPoint(distance).Z - min.Z) / size.Z);
            var aside = new Vector3(0f, 0f, (stretch - 1f) * size.Z * 0.5f);
            _northDeformation = Deformation.GetDeformation(aside, new Vector3(1f, 1f, stretch));
            _southDeformation = Deformation.GetDeformation(-aside, new Vector3(1f, 1f, stretch));
        }
        forward = Quaternion.Euler(pitch, 90f, 0f) * Vector3.Forward;
        ray = new Ray(new Vector3(max.X, max.Y, min.Z), new Vector3(1f, forward.Y, forward.Z));
        if (ground.RayCast(ray, out distance))
        {
            float stretch = MathF.Max(1f, _scaleDeformationFactor.X * MathF.Abs(ray.GetPoint(distance).X - min.X) / size.X);
            var aside = new Vector3((stretch - 1f) * size.X * 0.5f, 0f, 0f);
            _eastDeformation = Deformation.GetDeformation(aside, new Vector3(stretch, 1f, 1f));
            _westDeformation = Deformation.GetDeformation(-aside, new Vector3(stretch, 1f, 1f));
        }
    }

    /// <summary>Returns the height of the sun in degrees, but at least the minimum for shadows.</summary>
    protected float ClampPitch(float pitch) => MathF.Max(pitch, _minLightAngle);

    /// <summary>Creates a mesh with two equal rectangles. The shader deforms only the second one, because its colour contains red.</summary>
    private Mesh BuildMesh(Vector3 scale)
    {
        Mesh quad = GraphicsHelper.BuildQuadMesh(1, horizontal: true, createUv2: false);
        GraphicsHelper.FreezeTransform(Matrix4x4.Compose(Vector3.Zero, Quaternion.Identity, scale), quad);
        int[] corners = quad.Triangles;
        _vertices = GraphicsHelper.DuplicateArray(quad.Vertices);
        _colors = new Color[QuadCorners * 2];
        Array.Fill(_colors, Color.Black, 0, QuadCorners);
        Array.Fill(_colors, Color.White, QuadCorners, QuadCorners);
        var mesh = new Mesh($"{SceneObject.Name}Shadow Mesh")
        {
            Vertices = _vertices,
            Normals = GraphicsHelper.DuplicateArray(quad.Normals),
            Uv = GraphicsHelper.DuplicateArray(quad.Uv),
            Triangles = [.. corners, .. corners.Select(static corner => corner + QuadCorners)],
        };
        mesh.SetColors(_colors);
        mesh.MarkDynamic();
        DestroyNow(quad);
        return mesh;
    }
}
