namespace Zorvik.Graphics;

public enum PostEffectPresence
{
    Required = 0,

    /// <summary>Effects are enabled if the level's quality settings allow them.</summary>
    Optional = 1,
    Unwanted = 2,
    Count = 3,
}

/// <summary>Adds events and image effects to a camera of the 3D world.</summary>
public abstract partial class IZorvikCamera : GraphicsComponent
{
    public static readonly Rect ViewportOne = new(0f, 0f, 1f, 1f);

    private static Listeners<Action<IZorvikCamera>> _onAddCameraInScene;
    private static Listeners<Action<IZorvikCamera>> _onRemoveCameraFromScene;

    [Authored]
    internal Rect _cameraViewPort = ViewportOne;

    [Authored]
    internal PostEffectPresence _presence = PostEffectPresence.Optional;

    [Authored]
    internal bool _enabledPostEffects = true;

    private Camera? _camera;
    private CameraHook<Action<Camera>> _beforeCullingCameraAction;
    private CameraHook<Action<Camera>> _beforeRenderCameraAction;
    private CameraHook<Action<Camera>> _afterRenderCameraAction;
    private CameraHook<RegisterGrabBufferAction> _registerCommandBufferAction;

    static IZorvikCamera() =>
        GameLoop.Ended += static () =>
        {
            ActiveCameras = [];
            _onAddCameraInScene = default;
            _onRemoveCameraFromScene = default;
        };

    public static event Action<IZorvikCamera> OnAddCameraInScene
    {
        add => _onAddCameraInScene.Add(value);
        remove => _onAddCameraInScene.Remove(value);
    }

    public static event Action<IZorvikCamera> OnRemoveCameraFromScene
    {
        add => _onRemoveCameraFromScene.Add(value);
        remove => _onRemoveCameraFromScene.Remove(value);
    }

    public event Action<Camera> BeforeCullingCameraAction
    {
        add => _beforeCullingCameraAction.Add(value);
        remove => _beforeCullingCameraAction.Remove(value);
    }

    public event Action<Camera> BeforeRenderCameraAction
    {
        add => _beforeRenderCameraAction.Add(value);
        remove => _beforeRenderCameraAction.Remove(value);
    }

    public event Action<Camera> AfterRenderCameraAction
    {
        add => _afterRenderCameraAction.Add(value);
        remove => _afterRenderCameraAction.Remove(value);
    }

    public event RegisterGrabBufferAction RegisterCommandBufferAction
    {
        add => _registerCommandBufferAction.Add(value);
        remove => _registerCommandBufferAction.Remove(value);
    }

    /// <summary>The enabled cameras, in the order in which they were enabled.</summary>
    public static List<IZorvikCamera> ActiveCameras { get; set; } = [];

    public Camera Camera => _camera != null ? _camera! : _camera = GetComponent<Camera>()!;
    public PostEffectPresence Presence
    {
        get => _presence;
        set => _presence = value;
    }

    /// <summary>The part of the screen that shows the image, from 0 to 1.</summary>
    public virtual Rect CameraViewPort
    {
        get => _cameraViewPort;
        set
        {
            _cameraViewPort = value;
            if (!_enabledPostEffects || !IsActiveAndEnabled)
                Camera.Rect = value;
            else
                UpdateBufferResolution();
        }
    }

    public static void RaiseAddCameraInScene(IZorvikCamera? camera)
    {
        if (camera != null)
            _onAddCameraInScene.Alive?.Invoke(camera);
    }

    public static void RaiseRemoveCameraFromScene(IZorvikCamera? camera)
    {
        if (camera is not null)
            _onRemoveCameraFromScene.Alive?.Invoke(camera);
    }

    public void SendBeforeCullingCamera() => Send(_beforeCullingCameraAction.Handlers);

    public void SendBeforeRenderCamera() => Send(_beforeRenderCameraAction.Handlers);

    public void SendAfterRenderCamera() => Send(_afterRenderCameraAction.Handlers);

    /// <summary>Returns how many handlers need a copy of the current image.</summary>
    public int SendRegisterCommandBuffers()
    {
        int count = 0;
        foreach (RegisterGrabBufferAction handler in _registerCommandBufferAction.Handlers)
        {
            try
            {
                handler(Camera, ref count);
            }
            catch (Exception error)
            {
                Log.Exception(error, this);
            }
        }
        return count;
    }

    public bool ArePostEffectsAllowed() =>
        _presence switch
        {
            PostEffectPresence.Required => true,
            PostEffectPresence.Unwanted => false,
            _ => GraphicsQualityLevel.TryGetInstance?.ArePostEffectsAllowed() ?? true,
        };

    public abstract void EnablePostEffects();
    public abstract void DisablePostEffects();

    protected override void OnEnable()
    {
        ActiveCameras.Add(this);
        if (!ArePostEffectsAllowed())
            _enabledPostEffects = false;
    }

    protected override void OnFirstFrame()
    {
        if (ArePostEffectsAllowed())
            return;
        if (_enabledPostEffects)
            DisablePostEffects();
        _enabledPostEffects = false;
    }

    protected override void OnDisable()
    {
        ActiveCameras.Remove(this);
        RemoveGrabCommandBuffer();
    }

    private void Send(ReadOnlySpan<Action<Camera>> handlers)
    {
        foreach (Action<Camera> handler in handlers)
        {
            try
            {
                handler(Camera);
            }
            catch (Exception error)
            {
                Log.Exception(error, this);
            }
        }
    }
}
