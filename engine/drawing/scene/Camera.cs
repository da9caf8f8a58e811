namespace Engine;

/// <summary>What a camera clears before it draws.</summary>
public enum CameraClear
{
    Color = 2,
    Depth = 3,
    Nothing = 4,
}

/// <summary>Receives callbacks from the camera on the same object.</summary>
public interface ICameraHooks
{
    /// <summary>Called before culling: objects and layers may still change.</summary>
    void BeforeCull(Camera camera) { }

    /// <summary>Called before anything is drawn: targets, values and command lists may still change.</summary>
    void BeforeRender(Camera camera) { }

    void AfterRender(Camera camera) { }
}

/// <summary>Renders the scene. Enabled cameras draw each frame in the order of their depth; any camera can draw on request.</summary>
public sealed partial class Camera : Component
{
    public const string MainTag = "MainCamera";
    public const int EverythingMask = -1;

    private const int DefaultLayerMask = 1;

    private static readonly List<Camera> _all = [];

    [Authored]
    internal float _depth;

    [Authored]
    internal int _cullingMask = EverythingMask;

    [Authored]
    internal Rect _rect = new(0f, 0f, 1f, 1f);

    [Authored]
    internal CameraClear _clear = CameraClear.Color;

    [Authored]
    internal Color _background = new(0.19f, 0.3f, 0.47f);

    [Authored]
    internal float _fieldOfView = 60f;

    [Authored]
    internal bool _isOrthographic;

    [Authored]
    internal float _orthographicSize = 5f;

    [Authored]
    internal float _near = 0.3f;

    [Authored]
    internal float _far = 1000f;

    [Authored]
    internal RenderTexture? _targetTexture;

    private readonly float[] _layerDistances = new float[32];
    private RenderBuffer _colorTarget;
    private RenderBuffer _depthTarget;
    private bool _hasLayerDistances;

    public static IReadOnlyList<Camera> All => _all;

    /// <summary>The first enabled camera with the main camera's tag.</summary>
    public static Camera? Main
    {
        get
        {
            foreach (Camera camera in _all)
                if (camera.Tag == MainTag)
                    return camera;
            return null;
        }
    }

    /// <summary>
    /// Whether something opaque covers the whole scene, such as a loading screen. Cameras that draw to the screen are then skipped.
    /// </summary>
    public static bool IsScreenCovered { get; set; }

    /// <summary>
    /// Whether the camera's texture is displayed on the screen. The camera is then also skipped while <see cref="IsScreenCovered"/> is true.
    /// </summary>
    public bool IsShownOnScreen { get; set; }

    /// <summary>Whether a camera draws the 3D world directly to the screen. The screen then needs anti-aliasing.</summary>
    internal static bool DrawsWorldOnScreen
    {
        get
        {
            foreach (Camera camera in _all)
                if (camera.SeesWorld && camera.Target.IsScreen)
                    return true;
            return false;
        }
    }

    internal bool SeesWorld => (_cullingMask & DefaultLayerMask) != 0;

    /// <summary>The camera that is currently drawing.</summary>
    public static Camera? Current { get; internal set; }

    /// <summary>Position in the drawing order.</summary>
    public float Depth
    {
        get => _depth;
        set => _depth = value;
    }

    /// <summary>The visible layers, as bits.</summary>
    public int CullingMask
    {
        get => _cullingMask;
        set => _cullingMask = value;
    }

    public CameraClear Clear
    {
        get => _clear;
        set => _clear = value;
    }

    public Color BackgroundColor
    {
        get => _background;
        set => _background = value;
    }

    /// <summary>The part of the target that the camera fills, from 0 to 1.</summary>
    public Rect Rect
    {
        get => _rect;
        set => _rect = value;
    }

    /// <summary>The part of the target that the camera fills, in pixels.</summary>
    public Rect PixelRect
    {
        get
        {
            DrawTarget target = Target;
            Rect rect = Rect.FromMinMax(
                MathF.Max(0f, _rect.XMin),
                MathF.Max(0f, _rect.YMin),
                MathF.Min(1f, _rect.XMax),
                MathF.Min(1f, _rect.YMax)
            );
            return new Rect(rect.X * target.Width, rect.Y * target.Height, rect.Width * target.Width, rect.Height * target.Height);
        }
        set
        {
            DrawTarget target = Target;
            _rect = new Rect(value.X / target.Width, value.Y / target.Height, value.Width / target.Width, value.Height / target.Height);
        }
    }

    public int PixelHeight => (int)PixelRect.Height;

    /// <summary>The texture into which the camera draws; null for the screen.</summary>
    public RenderTexture? TargetTexture
    {
        get => _targetTexture.Alive;
        set
        {
            _targetTexture = value;
            _colorTarget = default;
            _depthTarget = default;
        }
    }

    /// <summary>Whether to create a depth texture, which shaders read as _CameraDepthTexture.</summary>
    public bool NeedsDepthTexture { get; set; }

    /// <summary>Whether objects are sorted by their distance from the camera instead of their depth along its view.</summary>
    public bool SortsByDistance { get; set; }

    /// <summary>Whether <see cref="LayerDistances"/> apply to the distance from the camera instead of the depth along its view.</summary>
    public bool HasSphericalLayerDistances { get; set; }

    /// <summary>The draw distance of each of the 32 layers; 0 means up to the far plane.</summary>
    public float[] LayerDistances
    {
        get => [.. _layerDistances];
        set
        {
            if (value.Length != 32)
                throw new ArgumentException("A camera needs one distance for each of the 32 layers");
            value.CopyTo(_layerDistances, 0);
            _hasLayerDistances = value.Any(distance => distance > 0f);
        }
    }

    internal DrawTarget Target
    {
        get
        {
            if (_colorTarget.Texture is { IsDestroyed: false } || _depthTarget.Texture is { IsDestroyed: false })
                return new DrawTarget(_colorTarget.Texture, _depthTarget.Texture);
            return DrawTarget.Of(TargetTexture);
        }
    }

    /// <summary>Sets colour and depth targets from different textures. If both are empty, the screen is the target.</summary>
    public void SetTargetBuffers(RenderBuffer color, RenderBuffer depth)
    {
        _targetTexture = null;
        _colorTarget = color;
        _depthTarget = depth;
    }

    protected override void OnEnable() => _all.Add(this);

    protected override void OnDisable() => _all.Remove(this);
}
