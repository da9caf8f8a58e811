/// <summary>A stack of cameras. The top one draws.</summary>
public class CameraManagerFrame : IDeletable
{
    private readonly string _frameTag;
    /// <summary>
    /// The last entry is the top. A destroyed camera stays in the list until TopCamera is read.
    /// </summary>
    private readonly List<Camera> _stackedCameras = [];
    private CameraManagerInterpolator? _interpolator;
    /// <summary>
    /// The listener of the camera that draws, or null if that camera has none. It is enabled only
    /// while the frame has the audio.
    /// </summary>
    private SoundListener? _currentListener;
    private bool _hasAudio;
    private Listeners<Action<CameraManagerFrame, CameraInterpolationEventType>> _interpolationEvent;
    private Listeners<Action<Camera>> _currentCameraChangedEvent;
    private Listeners<Action<string, Camera, FrameAction>> _cameraActionEvent;

    public CameraManagerFrame(string frameTag, CameraManagerInterpolator? interpolatorTemplate, bool untagInactiveCamera)
    {
        _frameTag = frameTag;
        UntagInactiveCamera = untagInactiveCamera;
        // Without a template there is no interpolator, and PushOnStack cuts whatever transition
        // was asked for.
        if (interpolatorTemplate == null)
            return;
        _interpolator = EngineObject.Clone(interpolatorTemplate, CameraManager.Instance.Transform);
        _interpolator.Setup(this);
        _interpolator.Interpolation += FireEvent;
    }

    public event Action<CameraManagerFrame, CameraInterpolationEventType> Interpolation
    {
        add => _interpolationEvent.Add(value);
        remove => _interpolationEvent.Remove(value);
    }

    public event Action<Camera> CurrentCameraChanged
    {
        add => _currentCameraChangedEvent.Add(value);
        remove => _currentCameraChangedEvent.Remove(value);
    }

    public event Action<string, Camera, FrameAction> CameraAction
    {
        add => _cameraActionEvent.Add(value);
        remove => _cameraActionEvent.Remove(value);
    }

    public CameraManagerInterpolator? Interpolator => _interpolator;
    public string Tag => _frameTag;
    public Camera? TopCamera
    {
        get
        {
            // Reading the property also cleans the stack, so two reads can differ if the top
            // camera was destroyed in between.
            RemoveDestroyedCameras();
            return _stackedCameras.Count > 0 ? _stackedCameras[^1] : null;
        }
    }

    /// <summary>The cameras that were pushed, the top one first.</summary>
    public Camera[] StackedCameras => [.. Enumerable.Reverse(_stackedCameras)];

    /// <summary>The camera that draws. During a blend it is the interpolator's own.</summary>
    public Camera? CurrentCamera { get; private set; }
    public Transform? CurrentCameraTransform { get; private set; }
    public bool UntagInactiveCamera { get; set; }

    public bool HasAudio
    {
        get => _hasAudio;
        set
        {
            if (_hasAudio != value)
                SetAudioListening(value);
        }
    }

    /// <summary>
    /// During a blend the current camera is the interpolator's own, so a push in mid-blend starts
    /// the new blend from the view on screen.
    /// </summary>
    public bool PushCamera(Camera? camera, CameraTransition transition, float durationOverride, CameraInterpolationAlgorithm algorithm) =>
        PushOnStack(camera, transition, CurrentCamera.Alive, durationOverride, algorithm);

    public bool ReplaceCamera(Camera? camera, CameraTransition transition, float durationOverride, CameraInterpolationAlgorithm algorithm)
    {
        // Replacing the top camera with itself does nothing and does not restart a blend.
        if (camera != null && TopCamera == camera)
            return false;
        Camera? leaving = CurrentCamera.Alive;
        // Only the top camera is swapped: with A below B, replacing by C leaves A below C.
        // Replacing by A leaves just A, because PushOnStack does not add a camera that is already
        // on top.
        if (TopCamera is not null)
            PopFromStack(isReplaced: true);
        return PushOnStack(camera, transition, leaving, durationOverride, algorithm);
    }

    public void PopCamera(CameraTransition transition, float durationOverride, CameraInterpolationAlgorithm algorithm)
    {
        // The stack can be empty because its cameras were destroyed. Nothing is popped then, but
        // the current camera and a running blend are still cleared.
        if (TopCamera is null)
        {
            ClearCurrent();
            return;
        }
        Camera? leaving = CurrentCamera.Alive;
        PopFromStack(isReplaced: false);
        // The pop may have removed the last camera, so the top is read again. In that case the
        // manager may already have deleted this frame from within the Pop event.
        if (TopCamera is null)
            ClearCurrent();
        else if (transition != CameraTransition.Cut && leaving is not null)
            StartInterpolate(transition, leaving, durationOverride, algorithm);
        else
            CutToTop(leaving);
    }

    public bool PushOnStack(
        Camera? camera,
        CameraTransition transition,
        Camera? leaving,
        float durationOverride,
        CameraInterpolationAlgorithm algorithm
    )
    {
        if (CameraManager.Instance.DebugMode)
            Logger.Log(nameof(CameraManagerFrame), $"Frame {_frameTag} | Camera pushed : {camera} on top of {leaving} ({transition})");
        if (camera == null)
        {
            Logger.LogError(nameof(CameraManagerFrame), "Cannot push a null camera !");
            return false;
        }
        // A camera that is already on top is not stacked twice and raises no Push, but the
        // transition to it still runs.
        if (TopCamera != camera)
        {
            _stackedCameras.Add(camera);
            // Raised after the camera is stacked, because CameraManager.GiveAudioToFrame looks at
            // TopCamera to choose between this frame and the default listener.
            _cameraActionEvent.All?.Invoke(_frameTag, camera, FrameAction.Push);
        }
        // A blend needs a camera to start from. The first push into an empty frame has none and is
        // a cut.
        if (transition != CameraTransition.Cut && leaving is not null && _interpolator is not null)
        {
            StartInterpolate(transition, leaving, durationOverride, algorithm);
            return true;
        }
        CutToTop(leaving);
        return false;
    }

    public void PopFromStack(bool isReplaced)
    {
        Camera? top = TopCamera;
        if (CameraManager.Instance.DebugMode)
            Logger.Log(nameof(CameraManagerFrame), $"Frame {_frameTag} | Camera popped : {top}");
        if (top is null)
            return;
        // The object goes off but the camera component is left enabled, so showing it again needs
        // only the object.
        _ActivateCamera(top, isObjectActive: false, isCameraEnabled: true);
        _stackedCameras.RemoveAt(_stackedCameras.Count - 1);
        // Raised after the removal, so that TopCamera already tells the manager whether the stack
        // is empty.
        _cameraActionEvent.All?.Invoke(_frameTag, top, isReplaced ? FrameAction.Replace : FrameAction.Pop);
    }

    public void CutToTop(Camera? leaving)
    {
        // While blending, StopInterpolation turns off the interpolator's camera and both ends, so
        // the leaving camera needs no separate step.
        if (_interpolator is { Interpolating: true })
            _interpolator.StopInterpolation();
        else if (leaving is not null)
            _ActivateCamera(leaving, isObjectActive: false, isCameraEnabled: true);
        // Must come last: the steps above may have turned off this very camera, as the target of
        // the stopped blend or as the leaving one.
        if (TopCamera is { } top)
            _ActivateCamera(top, isObjectActive: true, isCameraEnabled: true);
    }

    public void StartInterpolate(
        CameraTransition transition,
        Camera leaving,
        float durationOverride,
        CameraInterpolationAlgorithm algorithm
    ) => _interpolator?.Interpolate(transition, leaving, TopCamera!, durationOverride, algorithm);

    /// <summary>Activates or deactivates a camera. If it draws afterwards, it becomes the <see cref="CurrentCamera"/>.</summary>
    public void _ActivateCamera(Camera? camera, bool isObjectActive, bool isCameraEnabled)
    {
        if (camera == null)
        {
            Log.Error("_ActivateCamera camera null !");
            return;
        }
        if (camera.SceneObject.ActiveSelf != isObjectActive)
            camera.SceneObject.SetActive(isObjectActive);
        if (camera.Enabled != isCameraEnabled)
            camera.Enabled = isCameraEnabled;
        // Object on and camera enabled means it draws. Object on and camera disabled is an end of
        // a blend that keeps moving unseen. Object off is a camera at rest.
        bool isDrawing = isObjectActive && isCameraEnabled;
        RefreshCurrentListener(camera, isDrawing);
        if (isDrawing)
        {
            // Replaced only when another camera draws or by ClearCurrent, not when this one is
            // turned off. Callers therefore read it through Alive.
            CurrentCamera = camera;
            CurrentCameraTransform = camera.Transform;
            // Raised on each activation that draws, even if the camera was already the current
            // one.
            _currentCameraChangedEvent.All?.Invoke(camera);
        }
        else if (UntagInactiveCamera)
            camera.Tag = "Untagged";
    }

    public void RefreshCurrentListener(Camera camera, bool isDrawing)
    {
        SoundListener? listener = camera.GetComponent<SoundListener>();
        // A drawing camera takes over, even with no listener, which silences the previous one. A
        // camera that stops drawing gives up only its own listener, so turning off an old camera
        // after the new one is on leaves the new sound alone.
        bool isChanged = isDrawing ? _currentListener != listener : listener is not null && _currentListener == listener;
        if (isChanged)
        {
            SoundListener? previous = _currentListener;
            _currentListener = isDrawing ? listener : null;
            if (previous != null)
                previous.Enabled = false;
            if (_currentListener is not null)
                _currentListener.Enabled = _hasAudio;
        }
        else if (listener is not null && !isDrawing)
            listener.Enabled = false;
    }

    public void SetAudioListening(bool isListening)
    {
        // Remembered even when no camera draws. RefreshCurrentListener applies it to the listener
        // of the next one.
        _hasAudio = isListening;
        if (_currentListener != null)
            _currentListener.Enabled = isListening;
    }

    public void FireEvent(CameraInterpolationEventType type) => _interpolationEvent.All?.Invoke(this, type);

    /// <summary>Clears the stack without destroying its cameras.</summary>
    public virtual void Delete()
    {
        if (_interpolator != null)
        {
            // The interpolator's OnDisable stops a running blend and raises Interpolate_Ended.
            // Unsubscribed first, this frame no longer passes that on.
            _interpolator.Interpolation -= FireEvent;
            EngineObject.Destroy(_interpolator.SceneObject);
        }
        // PopCamera can still be running when the manager deletes the frame, and its ClearCurrent
        // then skips the interpolator because of this null.
        _interpolator = null;
        _stackedCameras.Clear();
    }

    /// <summary>Removes cameras that were destroyed with their car or scene.</summary>
    private void RemoveDestroyedCameras()
    {
        // Runs backwards so that a removal does not shift entries still to be checked.
        for (int i = _stackedCameras.Count - 1; i >= 0; i--)
            if (_stackedCameras[i] == null)
                _stackedCameras.RemoveAt(i);
    }

    private void ClearCurrent()
    {
        if (_interpolator is { Interpolating: true })
            _interpolator.StopInterpolation();
        // No CurrentCameraChanged is raised for the change to null. The manager learns of an
        // emptied stack through the Pop action.
        CurrentCamera = null;
        CurrentCameraTransform = null;
    }
}
