namespace Zorvik.Graphics;

// The buffer that the camera draws into, and where its picture goes.
public abstract partial class IZorvikCamera
{
    private static readonly PropertyId _grabBufferProperty = "_ZorvikGrabBuffer";

    private readonly CommandList _grabFrame = new("Grab the picture so far");

    private int _sourceBufferWidth = -1, _sourceBufferHeight = -1;
    private RenderTexture? _grabbedBuffer;

    /// <summary>The texture into which the camera draws while effects are on.</summary>
    public RenderTexture? ColorSource { get; protected set; }

    /// <summary>The texture to which the finished picture goes; none means the screen.</summary>
    public RenderTexture? ColorDestination { get; private set; }

    public int BufferWidth => _sourceBufferWidth > 0 ? _sourceBufferWidth : (int)(_cameraViewPort.Width * Screen.Width);
    public int BufferHeight => _sourceBufferHeight > 0 ? _sourceBufferHeight : (int)(_cameraViewPort.Height * Screen.Height);

    /// <summary>Draws in another size than the screen's; 0 or less follows the screen again.</summary>
    public void SetSourceResolution(int width, int height)
    {
        if (!_enabledPostEffects)
        {
            Logger.LogWarning(GetType().Name, "Cannot set source resolution on a camera without post effects.");
            return;
        }
        (_sourceBufferWidth, _sourceBufferHeight) = (width, height);
        UpdateBufferResolution();
    }

    public void SetColorDestination(RenderTexture? texture)
    {
        if (!_enabledPostEffects)
        {
            Logger.LogWarning(GetType().Name, "Cannot set color destination on a camera without post effects.");
            return;
        }
        ColorDestination = texture;
        if (texture is null) Camera.ResetAspect();
        else Camera.Aspect = (float)texture.Width / texture.Height;
        Camera.IsShownOnScreen = texture is null;
    }

    public abstract void CreateBuffers(int width, int height);

    public virtual bool NeedToRebuildBuffer(int width, int height) => ColorSource == null || ColorSource.Width != width || ColorSource.Height != height;

    public virtual void UpdateBufferResolution()
    {
        if (ColorSource == null || !NeedToRebuildBuffer(BufferWidth, BufferHeight)) return;
        CreateBuffers(BufferWidth, BufferHeight);
        BindBuffersToCamera(Camera);
    }

    public virtual void BindBuffersToCamera(Camera? camera)
    {
        if (camera == null || ColorSource == null) return;
        camera.SetTargetBuffers(ColorSource.ColorBuffer, ColorSource.DepthBuffer);
        Camera.Rect = ViewportOne;
    }

    public static void UnbindBufferToCamera(Camera camera) => camera.TargetTexture = null;

    public void ReleaseBuffer(RenderTexture? texture)
    {
        if (texture == null) return;
        if (RenderTexture.Active == texture) RenderTexture.Active = null;
        Camera.TargetTexture = null;
        Release(texture);
    }

    public static void Release(RenderTexture? texture)
    {
        if (texture != null) RenderTextureAllocator.ReleaseTemporary(texture);
    }

    /// <summary>Points the camera at the whole screen, for effects that draw there themselves. Its buffer comes back with the next picture.</summary>
    public void SetFullFrameViewport()
    {
        Camera.SetTargetBuffers(default, default);
        Camera.Rect = ViewportOne;
    }

    /// <summary>Leads from the whole of a picture to its place on the screen.</summary>
    public Matrix4x4 CreateViewportMatrix()
    {
        Matrix4x4 matrix = Matrix4x4.Identity;
        (matrix.M00, matrix.M11, matrix.M03, matrix.M13) = (_cameraViewPort.Width, _cameraViewPort.Height, _cameraViewPort.X, _cameraViewPort.Y);
        return matrix;
    }

    public static Matrix4x4 CreateFullFrameViewportMatrix() => Matrix4x4.Identity;

    /// <summary>Shaders that look through things find the picture behind them, first without what is see-through, then with it.</summary>
    protected void GrabFrameBufferIfNeeded()
    {
        if (SendRegisterCommandBuffers() > 0) GrabFrameBuffer();
    }

    protected void GrabFrameBuffer()
    {
        if (ColorSource == null) return;
        RemoveGrabCommandBuffer();
        _grabbedBuffer = RenderTextureAllocator.GetTemporary(ColorSource.Description with { Samples = 1, DepthBits = 0 });
        _grabFrame.Clear();
        _grabFrame.Copy((Texture)ColorSource, _grabbedBuffer);
        _grabFrame.SetGlobalTexture(_grabBufferProperty, (Texture)_grabbedBuffer);
        Camera.AddCommandList(CameraPoint.AfterOpaque, _grabFrame);
        Camera.AddCommandList(CameraPoint.AfterTransparent, _grabFrame);
    }

    protected void RemoveGrabCommandBuffer()
    {
        if (_grabbedBuffer is null) return;
        Camera.RemoveCommandList(CameraPoint.AfterOpaque, _grabFrame);
        Camera.RemoveCommandList(CameraPoint.AfterTransparent, _grabFrame);
        Release(_grabbedBuffer);
        _grabbedBuffer = null;
    }
}
