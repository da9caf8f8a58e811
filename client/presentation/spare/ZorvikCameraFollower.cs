/*
 * Makes this object's camera continue the picture of a lead camera. The lead's colour output is
 * redirected into a temporary texture, and this camera draws into the same texture while testing
 * against the depth buffer of the lead's source, so the lead's objects still hide those drawn
 * here. AfterRender then copies the result out. UpdateEnabling runs each frame and when a camera
 * blend ends on the lead; it copies the lead's active state and renews the texture if the source
 * has changed. OnDisable releases the texture and detaches both cameras.
 */
using Zorvik.Graphics;

namespace Zorvik.Rendering;

/// <summary>
/// Draws objects over the finished image of another camera, so that post effects don't change them. This object's camera draws last, so it needs the
/// greater Camera.Depth.
/// </summary>
public sealed class ZorvikCameraFollower : LegacyGraphicsComponent, ICameraHooks
{
    [Authored(isOptional: false)]
    internal ZorvikCamera? _leadCamera;

    /// <summary>
    /// Null until OnWake, and also afterwards if the object has no camera.
    /// </summary>
    private Camera? _camera;
    /// <summary>
    /// The lead's source for which the colour buffer was made. It belongs to the lead, so it is
    /// only forgotten here, not released.
    /// </summary>
    private RenderTexture? _sourceDepthBuffer;
    private RenderTexture? _colorBuffer;

    public ZorvikCamera? LeadCamera
    {
        get => _leadCamera;
        set => _leadCamera = value;
    }

    private bool IsLeadShown => _leadCamera != null && _leadCamera!.Enabled && _leadCamera.ColorSource != null;

    public void UpdateEnabling()
    {
        if (_leadCamera == null || _camera == null)
            return;
        _camera!.Enabled = _leadCamera!.Camera.IsActiveAndEnabled;
        UpdateColorDestination();
    }

    /// <summary>Creates the texture into which both cameras draw.</summary>
    public void UpdateColorDestination()
    {
        // Nothing is done while the buffer still fits the lead's source. A different source
        // texture, for example after a change of resolution, needs a new buffer and new targets.
        if (!IsLeadShown || (_colorBuffer != null && _sourceDepthBuffer == _leadCamera!.ColorSource))
            return;
        RenderTexture source = _leadCamera!.ColorSource!;
        RenderTextureAllocator.ReleaseTemporary(_colorBuffer);
        // The size must equal the source's, because its depth buffer is combined with this colour
        // buffer. The buffer needs no depth of its own, hence the 0.
        _colorBuffer = RenderTextureAllocator.GetTemporary(source.Width, source.Height, 0, source.ColorFormat);
        _leadCamera.SetColorDestination(_colorBuffer);
        _leadCamera.Camera.ResetAspect();
        _sourceDepthBuffer = source;
        _camera!.SetTargetBuffers(_colorBuffer.ColorBuffer, source.DepthBuffer);
    }

    public void OnInterpolation(CameraManagerFrame frame, CameraInterpolationEventType interpolationEvent)
    {
        // Updates at once when the blend arrives at the lead, instead of waiting for the next
        // OnFrame.
        if (
            interpolationEvent == CameraInterpolationEventType.Interpolate_Ended
            && _leadCamera != null
            && frame.CurrentCamera is { } current
            && current == _leadCamera!.Camera
        )
            UpdateEnabling();
    }

    void ICameraHooks.AfterRender(Camera camera)
    {
        if (_colorBuffer != null)
            Drawing.Copy(_colorBuffer, null);
    }

    protected override void OnWake()
    {
        _camera = GetComponent<Camera>();
        // Without a lead at this point, the steps below are skipped, including the subscription.
        // The lead must therefore be assigned before the object wakes.
        if (_leadCamera == null)
            return;
        // Both cameras share a depth buffer, which must have one sample per pixel.
        _leadCamera!.DisableMSAA = true;
        if (_camera != null)
            _camera!.Enabled = false;
        if (CameraManager.TryGetInstance is { } manager)
            manager.Interpolation += OnInterpolation;
    }

    protected override void OnEnable()
    {
        // The camera stays off until UpdateEnabling has seen an active lead.
        if (!MatchParadigm())
            DisableGraphicsComponent(this);
        else if (_leadCamera != null && _camera != null)
            _camera!.Enabled = false;
    }

    protected override void OnFrame() => UpdateEnabling();

    protected override void OnDisable()
    {
        // Without a buffer, no targets were redirected, so there is nothing to restore.
        if (_colorBuffer == null)
            return;
        RenderTextureAllocator.ReleaseTemporary(_colorBuffer);
        _colorBuffer = null;
        _sourceDepthBuffer = null;
        _camera!.SetTargetBuffers(default, default);
        if (IsLeadShown)
            _leadCamera!.SetColorDestination(null);
    }

    protected override void OnDestroy()
    {
        // Removing a handler that was never added has no effect, so this also works when OnWake
        // returned early.
        if (CameraManager.TryGetInstance is { } manager)
            manager.Interpolation -= OnInterpolation;
    }
}
