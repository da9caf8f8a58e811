namespace Zorvik.Graphics;

// The buffer that the camera draws to, and the target of its image.
public abstract partial class IZorvikCamera
{
    private static readonly PropertyId _grabBufferProperty = "_ZorvikGrabBuffer";

    private readonly CommandList _grabFrame = new("Grab the picture so far");

    private int _sourceBufferWidth = -1;
    private int _sourceBufferHeight = -1;
    private RenderTexture? _grabbedBuffer;

    /// <summary>The texture that the camera draws to while effects are enabled.</summary>
    public RenderTexture? ColorSource { get; protected set; }

    /// <summary>The texture that receives the finished image; null for the screen.</summary>
    public RenderTexture? ColorDestination { get; private set; }

    public int BufferWidth => _sourceBufferWidth > 0 ? _sourceBufferWidth : (int)(_cameraViewPort.Width * Screen.Width);
    public int BufferHeight => _sourceBufferHeight > 0 ? _sourceBufferHeight : (int)(_cameraViewPort.Height * Screen.Height);

    /// <summary>Sets the resolution at which the camera renders, in pixels. 0 means the camera's size on the screen.</summary>
    public void SetSourceResolution(int width, int height)
    {
        if (!_enabledPostEffects)
        {
            Logger.LogWarning(GetType().Name, "Cannot set source resolution on a camera without post effects.");
            return;
        }
        _sourceBufferWidth = width;
        _sourceBufferHeight = height;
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
        if (texture is null)
            Camera.ResetAspect();
        else
            Camera.Aspect = (float)texture.Width / texture.Height;
        Camera.IsShownOnScreen = texture is null;
    }

    public abstract void CreateBuffers(int width, int height);

    public virtual bool NeedToRebuildBuffer(int width, int height) =>
        ColorSource == null || ColorSource.Width != width || ColorSource.Height != height;

    public virtual void UpdateBufferResolution()
    {
        if (ColorSource == null || !NeedToRebuildBuffer(BufferWidth, BufferHeight))
            return;
        CreateBuffers(BufferWidth, BufferHeight);
        BindBuffersToCamera(Camera);
    }

    public virtual void BindBuffersToCamera(Camera? camera)
    {
        if (camera == null || ColorSource == null)
            return;
        camera.SetTargetBuffers(ColorSource.ColorBuffer, ColorSource.DepthBuffer);
        Camera.Rect = ViewportOne;
    }

    public static void UnbindBufferToCamera(Camera camera) => camera.TargetTexture = null;

    public void ReleaseBuffer(RenderTexture? texture)
    {
        if (texture == null)
            return;
        if (RenderTexture.Active == texture)
            RenderTexture.Active = null;
        Camera.TargetTexture = null;
        Release(texture);
    }

    public static void Release(RenderTexture? texture)
    {
        if (texture != null)
            RenderTextureAllocator.ReleaseTemporary(texture);
    }

    /// <summary>
    /// Makes the camera draw directly to the whole screen. While post effects are enabled, this lasts only until the camera renders next.
    /// </summary>
    public void SetFullFrameViewport()
    {
        Camera.SetTargetBuffers(default, default);
        Camera.Rect = ViewportOne;
    }

    /// <summary>Returns the matrix from the full image to the camera's part of the screen.</summary>
    public Matrix4x4 CreateViewportMatrix()
    {
        Matrix4x4 matrix = Matrix4x4.Identity;
        matrix.M00 = _cameraViewPort.Width;
        matrix.M11 = _cameraViewPort.Height;
        matrix.M03 = _cameraViewPort.X;
        matrix.M13 = _cameraViewPort.Y;
        return matrix;
    }

    public static Matrix4x4 CreateFullFrameViewportMatrix() => Matrix4x4.Identity;

    /// <summary>Copies the image if a handler needs a copy, for example for a blur.</summary>
    protected void GrabFrameBufferIfNeeded()
    {
        if (SendRegisterCommandBuffers() > 0)
            GrabFrameBuffer();
    }

    protected void GrabFrameBuffer()
    {
        if (ColorSource == null)
            return;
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
        if (_grabbedBuffer is null)
            return;
        Camera.RemoveCommandList(CameraPoint.AfterOpaque, _grabFrame);
        Camera.RemoveCommandList(CameraPoint.AfterTransparent, _grabFrame);
        Release(_grabbedBuffer);
        _grabbedBuffer = null;
    }
}
