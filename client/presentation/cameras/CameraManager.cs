/// <summary>Manages the active cameras and the audio listener. A frame is a named stack of cameras, and its top camera draws.</summary>
public sealed class CameraManager : Singleton<CameraManager>
{
    public static readonly string MainCameraTag = Camera.MainTag;
    public static readonly string MainFrameTag = "Main Frame";

    [Authored]
    internal CameraManagerInterpolator _interpolatorTemplate = null!;

    /// <summary>The camera that draws while no game mode runs.</summary>
    [Authored]
    internal Camera? _defaultCamera;

    [Authored]
    internal float _dopplerScale = 1f;

    [Authored]
    internal bool _useDefaultListenerWhenNoStackedCameras;

    [Authored]
    internal bool _debugMode;

    // The camera of the main frame. It may have been destroyed with its car or scene.
    private static Camera? _mainFrameCurrentCamera;

    /// <summary>
    /// Keyed by frame tag. The main frame exists from OnEnable to OnDisable, even with no camera.
    /// Other frames are created by the first push or replace and disposed of when their last camera
    /// is popped.
    /// </summary>
    private readonly Dictionary<string, CameraManagerFrame> _cameraFrames = [];
    private Listeners<Action<CameraManagerFrame, CameraInterpolationEventType>> _interpolationEvent;
    private Listeners<Action<Camera>> _mainCameraChangedEvent;
    private SoundListener? _defaultAudioListener;
    private CameraManagerFrame? _audioFrame;
    private bool _isUsingNoStackedCameraDefaultListener;

    /// <summary>
    /// The field is static and outlives the manager, so it is also cleared when the game loop ends.
    /// </summary>
    static CameraManager() => GameLoop.Ended += static () => _mainFrameCurrentCamera = null;

    public event Action<CameraManagerFrame, CameraInterpolationEventType> Interpolation
    {
        add => _interpolationEvent.Add(value);
        remove => _interpolationEvent.Remove(value);
    }

    public event Action<Camera> MainCameraChanged
    {
        add => _mainCameraChangedEvent.Add(value);
        remove => _mainCameraChangedEvent.Remove(value);
    }

    /// <summary>The camera that shows the world to the player, or null.</summary>
    public static Camera? MainFrameCurrentCamera => _mainFrameCurrentCamera.Alive;
    public static Transform? MainFrameCurrentCameraTransform => MainFrameCurrentCamera?.Transform;

    public CameraManagerFrame? MainFrame => _cameraFrames.GetValueOrDefault(MainFrameTag);
    /// <summary>
    /// During a blend this is already the camera being blended to, while MainFrameCurrentCamera is
    /// the interpolator's own camera.
    /// </summary>
    public Camera? TopCamera => MainFrame?.TopCamera;
    public Camera[]? StackedCameras => MainFrame?.StackedCameras;
    public Camera? DefaultCamera => _defaultCamera;
    public bool DebugMode => _debugMode;

    /// <param name="durationOverride">In seconds. A negative value keeps the default duration.</param>
    /// <param name="frameTag">Empty for the main frame.</param>
    /// <returns>Whether a blend has started.</returns>
    public bool PushCamera(
        Camera? camera,
        CameraTransition transition,
        float durationOverride = -1f,
        string frameTag = "",
        CameraInterpolationAlgorithm algorithm = CameraInterpolationAlgorithm.Linear
    ) => GetOrCreateFrame(frameTag).PushCamera(camera, transition, durationOverride, algorithm);

    /// <inheritdoc cref="PushCamera"/>
    public bool ReplaceCamera(
        Camera? camera,
        CameraTransition transition,
        float durationOverride = -1f,
        string frameTag = "",
        CameraInterpolationAlgorithm algorithm = CameraInterpolationAlgorithm.Linear
    ) => GetOrCreateFrame(frameTag).ReplaceCamera(camera, transition, durationOverride, algorithm);

    /// <summary>
    /// Unlike a push, a pop does not create a missing frame. It logs an error and changes nothing.
    /// </summary>
    public void PopCamera(
        CameraTransition transition,
        float durationOverride = -1f,
        string frameTag = "",
        CameraInterpolationAlgorithm algorithm = CameraInterpolationAlgorithm.Linear
    )
    {
        if (_cameraFrames.TryGetValue(NameOf(frameTag), out CameraManagerFrame? frame))
            frame.PopCamera(transition, durationOverride, algorithm);
        else
            Logger.LogError(nameof(CameraManager), $"Trying to pop a camera from a frame that does not exist ({frameTag}) !");
    }

    /// <summary>
    /// Null if the frame does not exist or has no current camera. Asking does not create the frame.
    /// </summary>
    public Camera? GetFrameCurrentCamera(string frameTag) => _cameraFrames.GetValueOrDefault(NameOf(frameTag))?.CurrentCamera;

    /// <summary>Returns the pitch factor for a moving emitter: up to 1.73 when it approaches, down to 0.58 when it moves away.</summary>
    public float ComputeDopplerEffectScale(Vector3 emitterPosition, Vector3 emitterVelocity, Vector3 cameraPosition, Vector3 cameraVelocity)
    {
        Vector3 direction = (cameraPosition - emitterPosition).Normalized;
        // The relative speed along the line from emitter to camera, as a fraction of the speed of
        // sound. It is negative when the two approach and positive when they move apart.
        float speed = Vector3.Dot(cameraVelocity - emitterVelocity, direction) * _dopplerScale / Constants.SoundVelocity;
        // Limiting the fraction to 0.5 either way keeps the divisor below at 0.5 or more and gives
        // the two extremes, the square roots of 3 and of 1/3.
        float part = Maths.Sign(speed) * MathF.Min(0.5f, MathF.Abs(speed));
        // An emitter approaching at a tenth of the speed of sound, with a scale of 1, gives -0.1
        // and so the square root of 1.1 / 0.9, about 1.11.
        return MathF.Sqrt((1f - part) / (1f + part));
    }

    protected override void OnWake()
    {
        if (!Enabled)
            Logger.LogError(nameof(CameraManager), "Singleton is disabled : this shouldn't happen !");
        base.OnWake();
    }

    protected override void OnEnable()
    {
        // CreateFrame returns null only for a tag in use. OnDisable removes every frame, so the
        // main tag is free again at the next enable.
        CameraManagerFrame main = CreateFrame(MainFrameTag)!;
        main.CurrentCameraChanged += OnMainCameraChanged;
        // OnMainCameraChanged gives the main tag to each camera that starts drawing in this frame.
        // Untagging those that stop keeps former cameras from holding the tag too.
        main.UntagInactiveCamera = true;
        GiveAudioToFrame(main);
        // Without a game manager the frames still work, but the default camera is not switched
        // with the game mode.
        if (GameManager.TryGetInstance is not { } game)
            return;
        game.GameModeStarted += OnGameModeStarted;
        game.GameModeStopped += OnGameModeStopped;
    }

    protected override void OnDisable()
    {
        if (GameManager.TryGetInstance is { } game)
        {
            game.GameModeStarted -= OnGameModeStarted;
            game.GameModeStopped -= OnGameModeStopped;
        }
        if (MainFrame is { } main)
            main.CurrentCameraChanged -= OnMainCameraChanged;
        // DisposeOfFrame removes entries from the dictionary, so the loop runs over a copy of the
        // keys.
        foreach (string tag in _cameraFrames.Keys.ToArray())
            DisposeOfFrame(tag);
        // With the frames gone, null hands the audio to the default listener and drops the
        // reference to the last audio frame.
        GiveAudioToFrame(null);
        _mainFrameCurrentCamera = null;
    }

    protected override void OnDestroy()
    {
        _interpolationEvent = default;
        _mainCameraChangedEvent = default;
        base.OnDestroy();
    }

    private static string NameOf(string frameTag) => frameTag.Length == 0 ? MainFrameTag : frameTag;

    /// <summary>
    /// The lookup has just failed when CreateFrame runs, so its duplicate branch cannot be taken
    /// and the result is not null.
    /// </summary>
    private CameraManagerFrame GetOrCreateFrame(string frameTag) =>
        _cameraFrames.GetValueOrDefault(NameOf(frameTag)) ?? CreateFrame(NameOf(frameTag))!;

    private CameraManagerFrame? CreateFrame(string tag)
    {
        if (_cameraFrames.ContainsKey(tag))
        {
            Logger.LogError(nameof(CameraManager), "CreateFrame is being called with an already existing tag !");
            return null;
        }
        var frame = new CameraManagerFrame(tag, _interpolatorTemplate, untagInactiveCamera: false);
        frame.Interpolation += OnInterpolation;
        _cameraFrames.Add(tag, frame);
        frame.CameraAction += OnCameraAction;
        return frame;
    }

    private void DisposeOfFrame(string tag)
    {
        if (!_cameraFrames.TryGetValue(tag, out CameraManagerFrame? frame))
        {
            Logger.LogError(nameof(CameraManager), "DisposeOfFrame is being called with an unknow tag !");
            return;
        }
        frame.CameraAction -= OnCameraAction;
        frame.Interpolation -= OnInterpolation;
        frame.Delete();
        // Delete has emptied the stack, so SelectAudioFrame cannot choose this frame although it
        // is still in the dictionary. GiveAudioToFrame then silences it through _audioFrame.
        if (frame.HasAudio)
            GiveAudioToFrame(SelectAudioFrame());
        _cameraFrames.Remove(tag);
    }

    private void OnCameraAction(string tag, Camera camera, FrameAction action)
    {
        // The tag is present whenever this runs: CreateFrame adds the frame before subscribing,
        // and DisposeOfFrame unsubscribes before removing it.
        CameraManagerFrame frame = _cameraFrames[tag];
        if (action == FrameAction.Push)
        {
            // A push takes the audio if only the default listener is on, or if the main frame does
            // not hold it yet. A push to another frame does not take it from a frame that is being
            // heard.
            if (_defaultAudioListener is { Enabled: true } || (frame == MainFrame && _audioFrame != frame))
                GiveAudioToFrame(frame);
        }
        else if (action == FrameAction.Pop && frame.TopCamera is null)
        {
            // Only a Pop gets here. A Replace can empty the stack for a moment too, but the frame
            // must survive it to receive the next camera.
            if (frame != MainFrame)
                DisposeOfFrame(tag);
            else
            {
                // The main frame is kept for later pushes. Only its camera reference is dropped,
                // and its audio goes to another frame with cameras or to the default listener.
                _mainFrameCurrentCamera = null;
                if (frame.HasAudio)
                    GiveAudioToFrame(SelectAudioFrame());
            }
        }
    }

    private void OnMainCameraChanged(Camera camera)
    {
        // Tag and static reference are set before the event, so a subscriber that reads
        // MainFrameCurrentCamera already gets the new camera.
        camera.Tag = MainCameraTag;
        _mainFrameCurrentCamera = camera;
        _mainCameraChangedEvent.Alive?.Invoke(camera);
    }

    private void OnInterpolation(CameraManagerFrame frame, CameraInterpolationEventType type) =>
        _interpolationEvent.Alive?.Invoke(frame, type);

    private void OnGameModeStarted(IGameMode mode) => ShowDefaultCamera(false);

    private void OnGameModeStopped(IGameMode mode) => ShowDefaultCamera(true);

    /// <summary>
    /// Switches the scene object directly, outside the frames, so the default camera does not
    /// become MainFrameCurrentCamera and raises no MainCameraChanged.
    /// </summary>
    private void ShowDefaultCamera(bool isShown)
    {
        if (_defaultCamera != null)
            _defaultCamera.SceneObject.SetActive(isShown);
    }

    /// <summary>Switches to the audio listener of a frame, or to the default listener. Only one listener is active at a time.</summary>
    private void GiveAudioToFrame(CameraManagerFrame? frame)
    {
        if (frame is { HasAudio: true } && !_isUsingNoStackedCameraDefaultListener)
            return;
        if (_defaultAudioListener is { Enabled: true })
            _defaultAudioListener.Enabled = false;
        if (_audioFrame is { HasAudio: true })
            _audioFrame.SetAudioListening(false);
        _audioFrame = frame;
        // A frame with an empty stack gets the audio only if the setting is off. With it on,
        // OnEnable creates the default listener for the empty main frame, and the first push calls
        // this again to switch over to the frame.
        if (frame is not null && (frame.TopCamera is not null || !_useDefaultListenerWhenNoStackedCameras))
        {
            if (!frame.HasAudio)
                frame.SetAudioListening(true);
        }
        else if (_defaultAudioListener is null)
        {
            _defaultAudioListener = SceneObject.AddComponent<SoundListener>();
            _isUsingNoStackedCameraDefaultListener = frame is not null;
        }
        else
            _defaultAudioListener.Enabled = true;
    }

    private CameraManagerFrame? SelectAudioFrame() =>
        MainFrame is { TopCamera: not null } main ? main : _cameraFrames.Values.FirstOrDefault(static frame => frame.TopCamera is not null);
}
