/*
 * For each 3D camera about to draw, BeforeRenderCamera takes a hidden camera, gives it a view
 * mirrored at the surface and draws it into _reflectionTexture. The materials then receive a
 * matrix that maps a world position to its place in that texture. OnEnable creates the texture and
 * registers the renderers. OnDisable releases the texture, destroys the hidden cameras and forgets
 * all renderers, so those added by other code have to be added again. InsideRendering is shared by
 * all mirrors and keeps one mirror's draw from starting another.
 */
using Zorvik.Graphics;
using Zorvik.Racing.Rendering;
using GraphicsHelper = Zorvik.Graphics.GraphicsHelper;

namespace Zorvik.Rendering;

/// <summary>A flat mirror, such as a polished floor. Draws the reflected scene before a 3D camera draws.</summary>
public sealed partial class PlanarReflection : ICameraListener
{
    private const string PlanarReflectionTextureName = "_PlanarReflectionTex";
    private const string ProjectorMatrixName = "_ProjectorMatrix";
    private const string ReflectionOn = "REFLECTION_ON";
    private const string ReflectionDPMOn = "REFLECTION_DPM_ON";
    private const int SizeWithoutProfile = 128;
    private const int DepthBits = 24;

    /// <summary>
    /// Maps clip space from -1..1 to texture coordinates from 0..1: the scale turns -1 into -0.5,
    /// and the translation then makes it 0. An input of 1 stays 1.
    /// </summary>
    private static readonly Matrix4x4 _toTexture = Matrix4x4.Translate(Vector3.One * 0.5f) * Matrix4x4.Scale(Vector3.One * 0.5f);

    /// <summary>The minimum height above the surface at which objects are reflected, in metres. It keeps the mirror from reflecting itself.</summary>
    [Authored]
    internal float _clipPlaneOffset = 0.07f;

    [Authored]
    internal int _reflectLayers = Camera.EverythingMask; // Stored; nothing reads it.

    [Authored]
    internal bool _useSelfRenderer = true;

    [Authored]
    internal CameraTextureFormat _textureFormat = CameraTextureFormat.LDR;

    /// <summary>The height of the surface above this object, in metres.</summary>
    [Authored]
    internal float _planeHeightOffset;

    private readonly Dictionary<Camera, Camera> _reflectionCamerasCache = new(ReferenceEqualityComparer.Instance);
    private PropertyId _planarReflectionTextureNameID;
    private PropertyId _projectorMatrixNameID;
    private RenderTexture? _reflectionTexture;

    /// <summary>Whether a mirror is being drawn. No other mirror is drawn in the meantime.</summary>
    public static bool InsideRendering { get; private set; }

    public float ClipPlaneOffset
    {
        get => _clipPlaneOffset;
        set => _clipPlaneOffset = value;
    }

    public int ReflectLayers
    {
        get => _reflectLayers;
        set => _reflectLayers = value;
    }

    /// <summary>Whether the mirror shows its image on its own renderers. If false, other code adds the renderers.</summary>
    public bool UseSelfRenderer
    {
        get => _useSelfRenderer;
        set => _useSelfRenderer = value;
    }

    public float PlaneHeightOffset
    {
        get => _planeHeightOffset;
        set => _planeHeightOffset = value;
    }

    public CameraTextureFormat TextureFormat
    {
        get => _textureFormat;
        set => _textureFormat = value;
    }

    /// <summary>Whether the game is paused. The mirror keeps its last image then.</summary>
    public bool IsGamePaused { get; set; }

    public override GraphicParadigm GetParadigm() => GraphicParadigm.Legacy;

    public static bool AllowsRenderTexture() => ReflectionManager.AllowsRenderTexture();

    public void Initialize()
    {
        // The ids and the texture have to exist before UpdateSelfRenderer, which finds mirror
        // materials by the id and binds the texture to them.
        _planarReflectionTextureNameID = PlanarReflectionTextureName;
        _projectorMatrixNameID = ProjectorMatrixName;
        CreateReflectionTexture();
        UpdateSelfRenderer();
    }

    public override void BeforeRenderCamera(Camera camera)
    {
        if (
            !IsActiveAndEnabled
            || InsideRendering
            || GraphicsHelper.InsideReflectionRendering
            || IsGamePaused
            || !GraphicsHelper.Is3DCamera(camera)
            || _reflectionTexture is null
            || !IsVisible()
        )
            return;
        InsideRendering = true;
        bool isInverted = Drawing.InvertCulling;
        try
        {
            Camera mirrored = GetReflectionCamera(camera);
            ComputeCameraProjection(camera, mirrored);
            mirrored.CullingMask = GraphicsHelper.ReflectionCameraCullingMask;
            mirrored.TargetTexture = _reflectionTexture;
            Matrix4x4 place = mirrored.CameraToWorld;
            mirrored.Transform.SetPositionAndRotation(place.GetPosition(), place.GetRotation());
            Shader.GlobalKeywords[ReflectionOn] = true;
            Shader.GlobalKeywords[ReflectionDPMOn] = false;
            // A mirrored view reverses the winding of triangles, so without this flip back faces
            // would be drawn instead of front faces. The old value is negated rather than replaced
            // by true, so an already inverted state also works.
            Drawing.InvertCulling = !isInverted;
            mirrored.RenderWithoutRestore();
        }
        finally
        {
            // Runs even if drawing throws. Otherwise InsideRendering would stay set and block
            // every mirror from then on, and later draws would use the wrong culling.
            Drawing.InvertCulling = isInverted;
            InsideRendering = false;
            Shader.GlobalKeywords[ReflectionOn] = false;
        }
        // The viewing camera's matrices serve here, not the mirrored ones: points on the mirror
        // plane don't move when mirrored, so both cameras see them at the same place on screen.
        UpdateRendererProperties(_toTexture * camera.Projection * camera.WorldToCamera);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        if (!MatchParadigm())
        {
            DisableGraphicsComponent(this);
            return;
        }
        if (AllowsRenderTexture())
        {
            Initialize();
            return;
        }
        Enabled = false;
        Logger.LogWarning(nameof(PlanarReflection), "Cannot use PlanarReflection as render textures are not allowed on this platform.");
    }

    protected override void OnDisable()
    {
        RenderTextureAllocator.ReleaseTemporary(_reflectionTexture);
        _reflectionTexture = null;
        foreach (Camera camera in _reflectionCamerasCache.Values)
            if (camera != null)
                DestroyNow(camera.SceneObject);
        _reflectionCamerasCache.Clear();
        ClearTargetRenderers();
        base.OnDisable();
    }

    /// <summary>Mirrors the viewing camera at the surface and clips everything below it.</summary>
    private void ComputeCameraProjection(Camera viewing, Camera reflection)
    {
        // With the object at height 2, a height offset of 0.5 and an upright normal, the point is
        // at 2.5. A clip offset of 0.07 gives a plane distance of -2.57, so the mirror plane lies
        // at height 2.57.
        Vector3 point = Transform.Position + new Vector3(0f, _planeHeightOffset, 0f);
        Vector3 normal = Transform.Up;
        var surface = new Plane(normal, -Vector3.Dot(normal, point) - _clipPlaneOffset);
        Matrix4x4 view = viewing.WorldToCamera * CalculateReflectionMatrix(surface);
        reflection.WorldToCamera = view;
        Vector3 place = view.MultiplyPoint3x4(point + normal * _clipPlaneOffset);
        Vector3 up = view.MultiplyVector(normal).Normalized;
        // The plane is expressed in the mirrored camera's space, which is the input space of the
        // projection. Its normal points away from the surface, so what lies above is kept.
        var clipPlane = new Vector4(up.X, up.Y, up.Z, -Vector3.Dot(place, up));
        reflection.Projection = CalculateObliqueMatrix(viewing.Projection, clipPlane);
    }

    /// <summary>
    /// Moves each point against the normal by twice its distance to the plane. The normal must have
    /// length 1. For a normal of (0, 1, 0) and a plane distance of -0.07, a point at height 1 goes
    /// to -1 + 0.14 = -0.86, as far below 0.07 as it was above.
    /// </summary>
    private static Matrix4x4 CalculateReflectionMatrix(Plane plane)
    {
        Vector3 n = plane.Normal;
        float d = plane.Distance;
        return new Matrix4x4(
            new Vector4(1f - 2f * n.X * n.X, -2f * n.X * n.Y, -2f * n.X * n.Z, 0f),
            new Vector4(-2f * n.X * n.Y, 1f - 2f * n.Y * n.Y, -2f * n.Y * n.Z, 0f),
            new Vector4(-2f * n.X * n.Z, -2f * n.Y * n.Z, 1f - 2f * n.Z * n.Z, 0f),
            new Vector4(-2f * n.X * d, -2f * n.Y * d, -2f * n.Z * d, 1f)
        );
    }

    /// <summary>Replaces the near plane of a projection by any other plane.</summary>
    private static Matrix4x4 CalculateObliqueMatrix(Matrix4x4 projection, Vector4 plane)
    {
        // Finds the corner of the view volume opposite the clip plane, in camera space. The plane
        // is scaled so that its product with the corner is 2, which gives a depth of 2 - 1 = 1
        // there, the far limit. Points on the plane get 0 - w = -w, the near limit. Only the third
        // row changes, so screen positions stay as they were.
        Vector4 corner = projection.Inverse * new Vector4(plane.X < 0f ? -1f : 1f, plane.Y < 0f ? -1f : 1f, 1f, 1f);
        Vector4 row = plane * (2f / Vector4.Dot(plane, corner));
        projection.M20 = row.X - projection.M30;
        projection.M21 = row.Y - projection.M31;
        projection.M22 = row.Z - projection.M32;
        projection.M23 = row.W - projection.M33;
        return projection;
    }

    private Camera GetReflectionCamera(Camera viewing)
    {
        // The null check makes a cached camera that was destroyed give way to a new one, which
        // overwrites the entry below.
        if (_reflectionCamerasCache.TryGetValue(viewing, out Camera? cached) && cached != null)
            return cached;
        var holder = new SceneObject($"Mirror Reflection Camera id{InstanceId} for {viewing.InstanceId}")
        {
            HideFlags = HideFlags.HideInHierarchy | HideFlags.DontSave,
        };
        holder.Transform.SetPositionAndRotation(Transform.Position, Transform.Rotation);
        holder.SetActive(false);
        Camera camera = holder.AddComponent<Camera>();
        // These settings are copied only when the camera is created. Later changes of the viewing
        // camera reach the mirror through the matrices, which are set at each draw.
        camera.Clear = viewing.Clear;
        camera.BackgroundColor = viewing.BackgroundColor;
        camera.NearPlane = viewing.NearPlane;
        camera.FarPlane = viewing.FarPlane;
        camera.IsOrthographic = viewing.IsOrthographic;
        camera.FieldOfView = viewing.FieldOfView;
        camera.Aspect = viewing.Aspect;
        camera.OrthographicSize = viewing.OrthographicSize;
        _reflectionCamerasCache[viewing] = camera;
        return camera;
    }

    private void CreateReflectionTexture()
    {
        RenderTextureAllocator.ReleaseTemporary(_reflectionTexture);
        int size = SizeWithoutProfile;
        if (GraphicsQualityProfile.CurrentProfile is { } profile)
        {
            size = profile.PlanarReflectionResolution;
        }
        else
        {
            Logger.LogWarning(
                nameof(PlanarReflection),
                "There is no GraphicsQualityManager in this scene to get the reflection texture resolution."
            );
        }
        CameraTextureFormat maxFormat = GraphicsQualityLevel.QualityProfile?.MaxCameraTextureFormat ?? CameraTextureFormat.LDR;
        // The smaller enum value wins, so the quality profile caps the authored format. Without a
        // profile the cap is LDR.
        var format = (CameraTextureFormat)Math.Min((int)_textureFormat, (int)maxFormat);
        _reflectionTexture = RenderTextureAllocator.GetTemporary(size, size, DepthBits, GraphicsHelper.GetCameraTextureFormat(format));
        _reflectionTexture.Name = $"_PlanarReflection{InstanceId}";
        _reflectionTexture.Wrap = WrapMode2D.Repeat;
        _reflectionTexture.Anisotropy = 0;
        _reflectionTexture.Filter = FilterMode.Linear;
    }
}
