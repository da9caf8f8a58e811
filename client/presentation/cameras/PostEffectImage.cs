using Zorvik.Graphics;

namespace Zorvik.UI;

/// <summary>
/// Displays the output of a 3D camera. The camera is disabled while the image is hidden, because it would draw to the whole screen.
/// </summary>
public sealed class PostEffectImage : UiBehaviour
{
    private const int DepthBits = 24;

    [Authored]
    internal IZorvikCamera? _camera;

    /// <summary>Whether the camera uses the aspect ratio of its texture.</summary>
    [Authored]
    internal bool _keepDefaultAspectRatio;

    /// <summary>Texture pixels per screen pixel, in each direction.</summary>
    [Authored]
    internal float _superSamplingRatio = 1f;

    private RawImage? _rawImage;
    private RenderTexture? _texture;
    private IZorvikCamera? _renderingCamera;
    private float _widthRatio = 1f;
    private float _heightRatio = 1f;

    public IZorvikCamera? Camera
    {
        get => _camera;
        set => _camera = value;
    }

    public bool KeepDefaultAspectRatio
    {
        get => _keepDefaultAspectRatio;
        set => _keepDefaultAspectRatio = value;
    }

    public int RenderTextureWidth => (int)(Screen.Width * _widthRatio * _superSamplingRatio);
    public int RenderTextureHeight => (int)(Screen.Height * _heightRatio * _superSamplingRatio);

    /// <summary>Sets the camera whose output is displayed.</summary>
    /// <param name="camera">Null uses the default camera.</param>
    public void SetRenderingCamera(IZorvikCamera? camera)
    {
        IZorvikCamera? newCamera = camera.Alive ?? _camera;
        if (ReferenceEquals(newCamera, _renderingCamera))
            return;
        ReleaseTexture();
        _renderingCamera = newCamera;
        if (IsActiveAndEnabled)
            Refresh();
    }

    protected override void OnEnable()
    {
        if (_renderingCamera == null)
            _renderingCamera = _camera;
        _rawImage = GetComponent<RawImage>();
        Refresh();
    }

    protected override void OnDisable() => ReleaseTexture();

    protected override void OnDestroy() => _renderingCamera = null;

    protected override void OnRectChanged()
    {
        if (IsActiveAndEnabled)
            Refresh();
    }

    /// <summary>Adapts the texture when the image has more or fewer pixels after a resize.</summary>
    protected override void OnLateFrame()
    {
        if (_texture != null && (_texture.Width != RenderTextureWidth || _texture.Height != RenderTextureHeight))
            Refresh();
    }

    private void Refresh()
    {
        if (_renderingCamera == null || _rawImage == null)
        {
            Logger.LogError(nameof(PostEffectImage), "Camera and raw image cannot be null.", this);
            return;
        }
        if (!ComputeRatios())
            return;
        _renderingCamera.Camera.Rect = _rawImage.UvRect = IZorvikCamera.ViewportOne;
        MakeTexture();
        _renderingCamera.SetSourceResolution(RenderTextureWidth, RenderTextureHeight);
        _renderingCamera.SetColorDestination(_texture);
        _renderingCamera.Camera.Enabled = true;
        if (_keepDefaultAspectRatio)
            _renderingCamera.Camera.ResetAspect();
        _rawImage.Texture = _texture;
    }

    /// <summary>Computes the size of the image relative to the canvas. Returns false if the image or the canvas has no size.</summary>
    private bool ComputeRatios()
    {
        if (GetComponentInParent<Canvas>(includeInactive: true) is not { } canvas)
        {
            Logger.LogWarning(GetType().FullName, "Could not find canvas or image transform !");
            return false;
        }
        Vector2 own = UiRect.Size;
        Vector2 whole = ((UiRect)canvas.Transform).Size;
        if (!(own.X > 0f && own.Y > 0f && whole.X > 0f && whole.Y > 0f))
            return false;
        _widthRatio = own.X / whole.X;
        _heightRatio = own.Y / whole.Y;
        return true;
    }

    private void MakeTexture()
    {
        if (_texture != null && _texture.Width == RenderTextureWidth && _texture.Height == RenderTextureHeight)
            return;
        ReleaseTexture();
        _texture = RenderTextureAllocator.GetTemporary(RenderTextureWidth, RenderTextureHeight, DepthBits, RenderTextureFormat.Rgba8);
    }

    private void ReleaseTexture()
    {
        if (_texture is null)
            return;
        if (_rawImage != null)
            _rawImage.Texture = null;
        if (_renderingCamera != null)
        {
            _renderingCamera.SetColorDestination(null);
            _renderingCamera.Camera.Enabled = false;
        }
        RenderTextureAllocator.ReleaseTemporary(_texture);
        _texture = null;
    }
}
