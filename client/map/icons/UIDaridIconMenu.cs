using Zorvik.Graphics;

namespace Zorvik.UI;

/// <summary>Draws icons for places in the world, either on the screen or at the place itself.</summary>
public class UIDaridIconMenu : IMenu
{
    [Authored]
    internal Camera? _worldCamera;

    [Authored]
    internal UiRect _iconsParent = null!;

    /// <summary>The height that is reserved for a header at the top, in canvas units.</summary>
    [Authored]
    internal float _paddingTop;

    [Authored]
    internal Transform? _iconParent3D;

    [Authored]
    internal UIDaridIconCanvas3D? _canvas3D;

    [Authored]
    internal UIDaridIconCanvas3D? _canvas3DNoRay;

    private readonly List<UIDaridIcon> _currentIcons = [];
    private Vector2 _canvasResolution;
    private Vector2 _halfCanvasResolution;
    private Vector2 _screenSize;
    private float _realCanvasheight;
    private float _invScreenWidth = 1f;
    private float _invScreenHeight = 1f;
    private Listeners<Action<UIDaridIcon>> _iconAddedEvent;
    private Listeners<Action<UIDaridIcon>> _iconRemovedEvent;

    public event Action<UIDaridIcon> IconAdded
    {
        add => _iconAddedEvent.Add(value);
        remove => _iconAddedEvent.Remove(value);
    }

    public event Action<UIDaridIcon> IconRemoved
    {
        add => _iconRemovedEvent.Add(value);
        remove => _iconRemovedEvent.Remove(value);
    }

    public Camera? WorldCamera => _worldCamera.Alive;
    public UiRect IconsParent => _iconsParent;
    public float PaddingTop
    {
        get => _paddingTop;
        set => _paddingTop = value;
    }

    /// <summary>The icons in the order in which they were added.</summary>
    public IReadOnlyList<UIDaridIcon> CurrentIcons => _currentIcons;

    // Overridden if there is a camera that can be moved freely.
    public virtual float GetCameraDistance() => 0f;

    public virtual float GetCameraDistanceRatio() => 0f;

    /// <summary>
    /// Computes the size of the area for icons. Its width is always the canvas's reference width. Its height depends on the screen's aspect ratio.
    /// </summary>
    public void InitializeResolution(int width, int height)
    {
        if (Screen.Height < Screen.Width && width < height)
        {
            Logger.LogWarning(
                nameof(UIDaridIconMenu),
                $"Incorrect screen resolution order : {width} x {height} (real Screen values are different !) : invert it"
            );
            (width, height) = (height, width);
        }
        if (Canvas?.GetComponentInParent<CanvasScaler>(includeInactive: true) is not { } scaler)
        {
            Log.Error("[UIDaridIconMenu] Canvas scaler is null!");
            return;
        }
        _canvasResolution = scaler.ReferenceResolution;
        _invScreenWidth = 1f / width;
        _invScreenHeight = 1f / height;
        _screenSize = new Vector2(width, height);
        _realCanvasheight = (float)height / width * _canvasResolution.X;
        _halfCanvasResolution = new Vector2(_canvasResolution.X, _realCanvasheight) * 0.5f;
        // On a wide screen, the canvas is wider than its reference width. Scale the menu up to fill it.
        float scale = MathF.Max(1f, width * _canvasResolution.Y / (height * _canvasResolution.X));
        Transform.LocalScale = new Vector3(scale, scale, 1f);
    }

    public override void Show()
    {
        InitializeResolution(Screen.Width, Screen.Height);
        base.Show();
    }

    public override void FadeIn()
    {
        InitializeResolution(Screen.Width, Screen.Height);
        base.FadeIn();
    }

    public void AddIcon(UIDaridIcon icon)
    {
        _currentIcons.Add(icon);
        icon.Menu = this;
        _iconAddedEvent.Alive?.Invoke(icon);
    }

    /// <summary>Adds an icon to the screen. The icon follows a place in the world.</summary>
    public void AddIcon2D(UIDaridIcon icon, UiRect? forcedIconParent)
    {
        UiRect parent = forcedIconParent != null ? forcedIconParent! : _iconsParent;
        icon.ModifierRoot = parent.SceneObject;
        icon.Transform.SetParent(parent, keepWorldPlace: false);
        AddIcon(icon);
    }

    /// <summary>Adds an icon in the world, on its own canvas.</summary>
    public void AddIcon3D(
        UIDaridIcon icon,
        Transform followedTransform,
        Transform? forcedIconParent,
        UIDaridIconCanvas3D canvas3DTemplate,
        float yawAngle
    )
    {
        Transform parent = forcedIconParent != null ? forcedIconParent! : _iconParent3D!;
        icon.ModifierRoot = parent.SceneObject;
        UIDaridIconCanvas3D canvas = Clone(canvas3DTemplate);
        canvas.AddDaridIcon(icon, this);
        icon.FollowedTransform = followedTransform;
        canvas.Transform.Position = followedTransform.Position;
        canvas.Transform.SetParent(parent);
        canvas.YawAngle = yawAngle;
        icon.AutoUpdatePosition = false;
        icon.OutScreenMode = false;
        icon.CanUpdate2DPosition = false;
        AddIcon(icon);
    }

    public bool RemoveIcon(UIDaridIcon icon)
    {
        if (!_currentIcons.Remove(icon))
            return false;
        _iconRemovedEvent.Alive?.Invoke(icon);
        return true;
    }

    public void ChangeWorldCamera(Camera? camera)
    {
        if (camera == null)
            Logger.LogError(nameof(ChangeWorldCamera), "Camera null !!");
        else
            _worldCamera = camera;
    }

    /// <summary>Returns the canvas position of a point in the world, relative to the centre.</summary>
    public Vector3 GetUIPosition(Vector3 pos3D)
    {
        if (WorldCamera is not { } camera)
        {
            Logger.LogError(nameof(GetUIPosition), "Camera null !!");
            return Vector3.Zero;
        }
        Vector3 seen = camera.WorldToScreenPoint(pos3D);
        if (seen.Z < 0f && seen.X >= 0f && seen.X <= _screenSize.X && seen.Y >= 0f && seen.Y <= _screenSize.Y)
        {
            // The place is behind the camera but would appear on the screen. Move it far outside.
            Vector2 centre = _screenSize * 0.5f;
            Vector2 way = new Vector2(seen.X, seen.Y) - centre;
            seen = centre + way.Normalized * _screenSize.X;
        }
        return new Vector3(
            _canvasResolution.X * (seen.X * _invScreenWidth - 0.5f),
            _realCanvasheight * (seen.Y * _invScreenHeight - 0.5f),
            0f
        );
    }

    /// <summary>Returns the nearest position at which the whole icon is on the screen.</summary>
    public Vector3 GetUIOutScreenPosition(Vector3 pos2D, Vector2 scale, Bounds iconBounds)
    {
        (Vector2 min, Vector2 max) = GetRoom(scale, iconBounds);
        return new Vector3(Limit(pos2D.X, min.X, max.X), Limit(pos2D.Y, min.Y, max.Y), pos2D.Z);

        static float Limit(float value, float min, float max) =>
            value < min ? min
            : value > max ? max
            : value;
    }

    public bool IsPointOnScreen(Vector2 pos) => IsInside(pos, GetRoom(Vector2.One, default));

    public bool IsBoundsOnScreen(Vector2 pos, Vector2 scale, Bounds iconBounds) => IsInside(pos, GetRoom(scale, iconBounds));

    /// <summary>Always returns null.</summary>
    public virtual UIDaridIcon? GetIconUnderScreenPoint(Vector2 screenPoint) => null;

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        InitializeResolution(Screen.Width, Screen.Height);
        GraphicsQualityManager.ResolutionChangeHandle += OnResolutionChanged;
    }

    protected override void OnFrame()
    {
        if (_screenSize != new Vector2(Screen.Width, Screen.Height))
            InitializeResolution(Screen.Width, Screen.Height);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        GraphicsQualityManager.ResolutionChangeHandle -= OnResolutionChanged;
        _iconAddedEvent = default;
        _iconRemovedEvent = default;
        RemoveIcons();
        _worldCamera = null;
    }

    private void RemoveIcons()
    {
        UIDaridIcon[] icons = [.. _currentIcons];
        _currentIcons.Clear();
        foreach (UIDaridIcon icon in icons)
        {
            if (icon == null)
                continue;
            _iconRemovedEvent.Alive?.Invoke(icon);
            Destroy(icon.SceneObject);
        }
    }

    /// <summary>Returns the range of positions at which the whole icon is on the screen.</summary>
    private (Vector2 Min, Vector2 Max) GetRoom(Vector2 scale, Bounds bounds)
    {
        Vector2 half = _halfCanvasResolution;
        Vector2 extents = (Vector2)bounds.Extents;
        Vector2 centre = (Vector2)bounds.Center;
        return (scale * (extents - centre) - half, half - new Vector2(0f, _paddingTop) - scale * (extents + centre));
    }

    private static bool IsInside(Vector2 pos, (Vector2 Min, Vector2 Max) room) =>
        pos.X >= room.Min.X && pos.X <= room.Max.X && pos.Y >= room.Min.Y && pos.Y <= room.Max.Y;

    private void OnResolutionChanged(Resolution resolution) => InitializeResolution(resolution.Width, resolution.Height);
}
