/*
 * Ties the camera to the engine's callbacks and manages its colour buffer. OnEnable sets up the
 * buffer and the effects, OnFrame adapts size, samples and format to the current settings, and
 * OnDisable takes the setup down. For each image, BeforeRender prepares the effects and
 * AfterRender composes them. These two share _hadHdr and _hadDepths, so a BeforeRender needs its
 * AfterRender to restore the saved state.
 */
using Zorvik.Rendering;
using static Zorvik.Graphics.IGraphicsQualityProfile;

namespace Zorvik.Graphics;

/// <summary>Renders a camera of the 3D world, with effects if they are enabled.</summary>
public sealed partial class ZorvikCamera : IZorvikCamera, ICameraHooks
{
    private const string HDROnKeyword = "_HDR_ON";

    /// <summary>
    /// Templates. InstantiateEffects copies them, so a change to this list shows after the next
    /// InitializePostEffects.
    /// </summary>
    [Authored]
    internal List<IPostProcessEffect> _postProcessEffects = [];

    [Authored]
    internal int _downSamplePass;

    [Authored]
    internal CameraTextureFormat _textureFormat;

    [Authored]
    internal bool _disableMSAA;

    private bool _hadHdr;
    private bool _hadDepths;

    /// <summary>The camera's own effects. The graphics manager and the level add others.</summary>
    public List<IPostProcessEffect> PostProcessEffects => _postProcessEffects;
    public int DownSamplePass
    {
        get => _downSamplePass;
        set => _downSamplePass = value;
    }

    /// <summary>The preferred format. The quality profile may limit it.</summary>
    public CameraTextureFormat TextureFormat
    {
        get => _textureFormat;
        set => _textureFormat = value;
    }

    public bool DisableMSAA
    {
        get => _disableMSAA;
        set => _disableMSAA = value;
    }

    public override GraphicParadigm GetParadigm() => GraphicParadigm.Legacy;

    /// <summary>
    /// The lower number of the camera's and the profile's format wins, so this relies on the values
    /// of CameraTextureFormat rising with quality. Without a profile it is LDR.
    /// </summary>
    public CameraTextureFormat GetTextureFormat() =>
        GraphicsQualityLevel.QualityProfile is { } profile
            ? (CameraTextureFormat)Math.Min((int)_textureFormat, (int)profile.MaxCameraTextureFormat)
            : CameraTextureFormat.LDR;

    /// <summary>
    /// The enum's number serves directly as the sample count of the buffer.
    /// </summary>
    public int GetAntialisingMSAAValue() =>
        _disableMSAA || GraphicsQualityLevel.QualityProfile is not { } profile ? (int)AntialisingMode.Disable : (int)profile.Antialiasing;

    /// <summary>
    /// Keeps the present buffer if a side is zero or no rebuild is needed. A new one isn't bound to
    /// the camera here; EnablePostEffects and PrepareEffects do that.
    /// </summary>
    public override void CreateBuffers(int width, int height)
    {
        if (width == 0 || height == 0)
        {
            Logger.LogError(nameof(ZorvikCamera), $"Cannot create a buffer with a null size : {width}x{height}", this);
            return;
        }
        if (!NeedToRebuildBuffer(width, height))
            return;
        ReleaseBuffer(ColorSource);
        ColorSource = RenderTextureAllocator.GetTemporary(
            width,
            height,
            24,
            GraphicsHelper.GetCameraTextureFormat(GetTextureFormat()),
            GetAntialisingMSAAValue()
        );
    }

    public void Clear() => DisablePostEffects();

    void ICameraHooks.BeforeCull(Camera camera) => SendBeforeCullingCamera();

    void ICameraHooks.BeforeRender(Camera camera)
    {
        GrabFrameBufferIfNeeded();
        SendBeforeRenderCamera();
        // The keyword is global and would reach cameras drawn afterwards, so its old value is kept
        // for AfterRender.
        _hadHdr = Shader.GlobalKeywords[HDROnKeyword];
        Shader.GlobalKeywords[HDROnKeyword] = GetTextureFormat() != CameraTextureFormat.LDR;
        // Must be read before PrepareEffects, which may set it to true.
        _hadDepths = camera.NeedsDepthTexture;
        PrepareEffects();
    }

    void ICameraHooks.AfterRender(Camera camera)
    {
        RemoveGrabCommandBuffer();
        // A failure in Composite must not leave the global keyword or the depth request changed
        // for later images.
        try
        {
            Composite();
        }
        finally
        {
            camera.NeedsDepthTexture = _hadDepths;
            Shader.GlobalKeywords[HDROnKeyword] = _hadHdr;
            SendAfterRenderCamera();
        }
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        // A camera that doesn't fit the paradigm switches itself off before it makes buffers or
        // announces itself.
        if (!MatchParadigm())
        {
            DisableGraphicsComponent(this);
            return;
        }
        if (_enabledPostEffects)
            EnablePostEffects();
        else
            Camera.Rect = CameraViewPort;
        RaiseAddCameraInScene(this);
    }

    protected override void OnFrame()
    {
        if (!_enabledPostEffects)
            return;
        UpdateBufferResolution();
        UpdateAntiAliasing();
        UpdateHDR();
    }

    protected override void OnDisable()
    {
        DisablePostEffects();
        Camera.Rect = CameraViewPort;
        base.OnDisable();
        RaiseRemoveCameraFromScene(this);
    }

    private void UpdateAntiAliasing()
    {
        int samples = GetAntialisingMSAAValue();
        if (ColorSource == null || ColorSource.Samples == samples)
            return;
        // The buffer is changed in place and bound again. Equal values return above, so this
        // happens when the setting changes and not in each frame.
        ColorSource.Samples = samples;
        BindBuffersToCamera(Camera);
    }

    private void UpdateHDR()
    {
        RenderTextureFormat format = GraphicsHelper.GetCameraTextureFormat(GetTextureFormat());
        if (ColorSource == null || ColorSource.ColorFormat == format)
            return;
        ColorSource.ColorFormat = format;
        BindBuffersToCamera(Camera);
    }
}
