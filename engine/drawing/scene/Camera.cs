namespace Engine;

/// <summary>What a camera wipes before it draws.</summary>
public enum CameraClear
{
    Color = 2,
    Depth = 3,
    Nothing = 4,
}

/// <summary>Hears a camera beside it work.</summary>
public interface ICameraHooks
{
    /// <summary>Called before it is decided what the camera sees: objects and layers may still change.</summary>
    void BeforeCull(Camera camera)
    {
    }

    /// <summary>Called before anything is drawn: targets, values and command lists may still change.</summary>
    void BeforeRender(Camera camera)
    {
    }

    void AfterRender(Camera camera)
    {
    }
}

/// <summary>An eye in the scene. Enabled cameras draw in the order of their depth; any camera can draw at any moment.</summary>
public sealed partial class Camera : Component
{
    public const string MainTag = "MainCamera";
    public const int EverythingMask = -1;

    private const int DefaultLayerMask = 1;

    private static readonly List<Camera> _all = [];

    [Authored] internal float _depth;
    [Authored] internal int _cullingMask = EverythingMask;
    [Authored] internal Rect _rect = new(0f, 0f, 1f, 1f);
    [Authored] internal CameraClear _clear = CameraClear.Color;
    [Authored] internal Color _background = new(0.19f, 0.3f, 0.47f);
    [Authored] internal float _fieldOfView = 60f;
    [Authored] internal bool _isOrthographic;
    [Authored] internal float _orthographicSize = 5f;
    [Authored] internal float _near = 0.3f;
    [Authored] internal float _far = 1000f;
    [Authored(Optional = true)] internal RenderTexture? _targetTexture;

    private readonly float[] _layerDistances = new float[32];
    private RenderBuffer _colorTarget, _depthTarget;
    private bool _hasLayerDistances;

    public static IReadOnlyList<Camera> All => _all;

    /// <summary>The first enabled camera with the main camera's tag.</summary>
    public static Camera? Main
    {
        get
        {
            foreach (Camera camera in _all)
                if (camera.Tag == MainTag) return camera;
            return null;
        }
    }

    /// <summary>
    /// Set while something opaque lies over the whole screen, such as a loading screen: cameras that would draw below it rest.
    /// </summary>
    public static bool IsScreenCovered { get; set; }

    /// <summary>The camera's picture ends up on the screen though it draws into a buffer, so that it rests below an opaque cover too.</summary>
    public bool IsShownOnScreen { get; set; }

    /// <summary>Whether 3D edges meet the screen directly. Panels and letters smooth their own.</summary>
    internal static bool DrawsWorldOnScreen
    {
        get
        {
            foreach (Camera camera in _all)
                if (camera.SeesWorld && camera.Target.IsScreen) return true;
            return false;
        }
    }

    internal bool SeesWorld => (_cullingMask & DefaultLayerMask) != 0;

    /// <summary>The camera that is drawing right now.</summary>
    public static Camera? Current { get; internal set; }

    /// <summary>The camera's place in the order of drawing.</summary>
    public float Depth { get => _depth; set => _depth = value; }

    /// <summary>The layers it sees, as bits.</summary>
    public int CullingMask { get => _cullingMask; set => _cullingMask = value; }

    public CameraClear Clear { get => _clear; set => _clear = value; }
    public Color BackgroundColor { get => _background; set => _background = value; }

    /// <summary>The part of the target that it fills, from 0 to 1.</summary>
    public Rect Rect { get => _rect; set => _rect = value; }

    /// <summary>The part of the target that it fills, in pixels.</summary>
    public Rect PixelRect
    {
        get
        {
            DrawTarget target = Target;
            Rect rect = Rect.FromMinMax(MathF.Max(0f, _rect.XMin), MathF.Max(0f, _rect.YMin), MathF.Min(1f, _rect.XMax), MathF.Min(1f, _rect.YMax));
            return new Rect(rect.X * target.Width, rect.Y * target.Height, rect.Width * target.Width, rect.Height * target.Height);
        }
        set
        {
            DrawTarget target = Target;
            _rect = new Rect(value.X / target.Width, value.Y / target.Height, value.Width / target.Width, value.Height / target.Height);
        }
    }

    public int PixelHeight => (int)PixelRect.Height;

    /// <summary>The texture into which the camera draws; none means the screen.</summary>
    public RenderTexture? TargetTexture
    {
        get => _targetTexture == null ? null : _targetTexture;
        set
        {
            _targetTexture = value;
            _colorTarget = _depthTarget = default;
        }
    }

    /// <summary>Keeps a picture of the depths, which shaders read as _CameraDepthTexture.</summary>
    public bool NeedsDepthTexture { get; set; }

    /// <summary>See-through things are sorted by their distance from the eye instead of along its view.</summary>
    public bool SortsByDistance { get; set; }

    /// <summary>Per-layer distances are measured from the eye instead of along its view.</summary>
    public bool HasSphericalLayerDistances { get; set; }

    /// <summary>How far each of the 32 layers is seen; 0 means to the far plane.</summary>
    public float[] LayerDistances
    {
        get => [.. _layerDistances];
        set
        {
            if (value.Length != 32) throw new ArgumentException("A camera takes one distance for each of the 32 layers");
            value.CopyTo(_layerDistances, 0);
            _hasLayerDistances = value.Any(distance => distance > 0f);
        }
    }

    internal DrawTarget Target
    {
        get
        {
            if (_colorTarget.Texture is { IsDestroyed: false } || _depthTarget.Texture is { IsDestroyed: false }) return new DrawTarget(_colorTarget.Texture, _depthTarget.Texture);
            return DrawTarget.Of(TargetTexture);
        }
    }

    /// <summary>Colour from one texture, depth from another. Two empty ones mean the screen.</summary>
    public void SetTargetBuffers(RenderBuffer color, RenderBuffer depth)
    {
        _targetTexture = null;
        (_colorTarget, _depthTarget) = (color, depth);
    }

    protected override void OnEnable() => _all.Add(this);
    protected override void OnDisable() => _all.Remove(this);
}
