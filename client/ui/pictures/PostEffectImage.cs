using Zorvik.Graphics;

namespace Zorvik.UI;

/// <summary>
/// Shows on a screen what a camera of the 3D world sees, effects included, as finely as the picture is large. The camera works only while
/// the picture is shown: without its texture it would draw over the whole screen.
/// </summary>
public sealed class PostEffectImage : UiBehaviour
{
    private const int DepthBits = 24;

    [Authored(Optional = true)] internal IZorvikCamera? _camera;

    /// <summary>Things keep the shape that they have on the whole screen.</summary>
    [Authored] internal bool _keepDefaultAspectRatio;

    /// <summary>Dots of the texture for each dot of the screen, along each side.</summary>
    [Authored] internal float _superSamplingRatio = 1f;

    private RawImage? _rawImage;
    private RenderTexture? _texture;
    private IZorvikCamera? _renderingCamera;
    private float _widthRatio = 1f, _heightRatio = 1f;

    public IZorvikCamera? Camera { get => _camera; set => _camera = value; }
    public bool KeepDefaultAspectRatio { get => _keepDefaultAspectRatio; set => _keepDefaultAspectRatio = value; }
    public int RenderTextureWidth => (int)(Screen.Width * _widthRatio * _superSamplingRatio);
    public int RenderTextureHeight => (int)(Screen.Height * _heightRatio * _superSamplingRatio);

    /// <param name="camera">None means the usual one.</param>
    public void SetRenderingCamera(IZorvikCamera? camera)
    {
        IZorvikCamera? wanted = camera != null ? camera : _camera;
        if (ReferenceEquals(wanted, _renderingCamera)) return;
        ReleaseTexture();
        _renderingCamera = wanted;
        if (IsActiveAndEnabled) Refresh();
    }

    protected override void OnEnable()
    {
        if (_renderingCamera == null) _renderingCamera = _camera;
        _rawImage = GetComponent<RawImage>();
        Refresh();
    }

    protected override void OnDisable() => ReleaseTexture();
    protected override void OnDestroy() => _renderingCamera = null;

    protected override void OnRectChanged()
    {
        if (IsActiveAndEnabled) Refresh();
    }

    /// <summary>On a larger window the picture keeps its place but has more dots.</summary>
    protected override void OnLateFrame()
    {
        if (_texture != null && (_texture.Width != RenderTextureWidth || _texture.Height != RenderTextureHeight)) Refresh();
    }

    private void Refresh()
    {
        if (_renderingCamera == null || _rawImage == null)
        {
            Logger.LogError(nameof(PostEffectImage), "Camera and raw image cannot be null.", this);
            return;
        }
        if (!ComputeRatios()) return;
        _renderingCamera.Camera.Rect = _rawImage.UvRect = IZorvikCamera.ViewportOne;
        MakeTexture();
        _renderingCamera.SetSourceResolution(RenderTextureWidth, RenderTextureHeight);
        _renderingCamera.SetColorDestination(_texture);
        _renderingCamera.Camera.Enabled = true;
        if (_keepDefaultAspectRatio) _renderingCamera.Camera.ResetAspect();
        _rawImage.Texture = _texture;
    }

    /// <summary>Answers false while the picture or its canvas has no size yet.</summary>
    private bool ComputeRatios()
    {
        if (GetComponentInParent<Canvas>(includeInactive: true) is not { } canvas)
        {
            Logger.LogWarning(GetType().FullName, "Could not find canvas or image transform !");
            return false;
        }
        Vector2 own = UiRect.Size, whole = ((UiRect)canvas.Transform).Size;
        if (!(own.X > 0f && own.Y > 0f && whole.X > 0f && whole.Y > 0f)) return false;
        (_widthRatio, _heightRatio) = (own.X / whole.X, own.Y / whole.Y);
        return true;
    }

    private void MakeTexture()
    {
        if (_texture != null && _texture.Width == RenderTextureWidth && _texture.Height == RenderTextureHeight) return;
        ReleaseTexture();
        _texture = RenderTextureAllocator.GetTemporary(RenderTextureWidth, RenderTextureHeight, DepthBits, RenderTextureFormat.Rgba8);
    }

    private void ReleaseTexture()
    {
        if (_texture is null) return;
        if (_rawImage != null) _rawImage.Texture = null;
        if (_renderingCamera != null)
        {
            _renderingCamera.SetColorDestination(null);
            _renderingCamera.Camera.Enabled = false;
        }
        RenderTextureAllocator.ReleaseTemporary(_texture);
        _texture = null;
    }
}
