/*
 * Loads a level's cinematic, shows it on top of the camera stack and removes it again. The
 * constructor queues the load, OnInstantiated stores the created camera and interface, and Start
 * pushes the camera. The skip button or an animation event then leads to End, whose fade calls
 * PopIntroCamera to clean up and raise Finished. Start belongs after loading, since it finishes at
 * once if no camera has arrived; Delete can end the sequence at any stage.
 */
using Zorvik.Common;
using Zorvik.UI;
using Zorvik.UI.Animation;

/// <summary>Plays the intro cinematic of a level once, and then fades through black to the previous camera.</summary>
public sealed class CameraIntroManager
{
    private const string LogTag = "CameraIntro";
    private const int SeenValue = 1;

    private readonly string _playerPrefKey;
    private readonly Color _fadeColor = Color.Black;

    /// <summary>Seconds.</summary>
    private readonly float _fadeTime = 1f;

    private LoadCameraIntroOperation? _loadCameraIntroOperation;
    private Camera? _introCamera;
    private UICameraIntroCommon? _common;
    private AnimationEventCatcher? _introCameraAnimationEvent;
    private MenuContextCameraIntro? _menuContext;
    /// <summary>
    /// True while this object's camera is on the stack. Delete and PopIntroCamera both check and
    /// clear it, so the camera is popped only once.
    /// </summary>
    private bool _cameraPushed;
    private Listeners<Action> _finishedEvent;

    /// <param name="loading">The group that loads the level. The cinematic is added to it.</param>
    /// <inheritdoc cref="LoadCameraIntroOperation(string, string, int, List{SceneObject}, bool)"/>
    public CameraIntroManager(
        string folderName,
        string levelName,
        int elementID,
        IAsyncOperationGroup loading,
        List<SceneObject>? serialisedCameras,
        bool tryDefaultId,
        string additionalName = ""
    )
    {
        _playerPrefKey = GetPlayerPrefKey(levelName, additionalName, elementID);
        var load = new LoadCameraIntroOperation(folderName, additionalName, elementID, serialisedCameras, tryDefaultId);
        // An operation that could not initialise never joins the loading group. The fields stay
        // null, and Start then reports completion immediately.
        if (!load.IsInitialized())
        {
            load.Delete();
            return;
        }
        _loadCameraIntroOperation = load;
        load.Instantiated += OnInstantiated;
        loading.AddOperation(load);
    }

    /// <summary>Raised when the cinematic has ended, or when there is none.</summary>
    public event Action Finished
    {
        add => _finishedEvent.Add(value);
        remove => _finishedEvent.Remove(value);
    }

    public bool HaveIntroCamera => _introCamera != null;

    /// <summary>Returns whether the cinematic should be played. Normally, the player sees it only once.</summary>
    public static bool NeedIntroCamera(string levelName, int elementID, string additionalName = "") =>
        DunvikDebugManager.Instance.DebugSettings.AlwayShowLevelIntroCinematics
        || !StoredPrefsHelper.TryGetInt(GetPlayerPrefKey(levelName, additionalName, elementID), out int seen)
        || seen == 0;

    public void Start()
    {
        if (_introCamera == null || _loadCameraIntroOperation is null)
        {
            _finishedEvent.Alive?.Invoke();
            return;
        }
        // The menu context is optional: without a handler on the interface none is pushed, and
        // PopIntroCamera has none to leave.
        if (_common!.GetComponent<BaseUIHandler>() is { } handler)
        {
            _menuContext = new MenuContextCameraIntro(handler, null);
            MenuContextContainer.Instance.MenuContextManager.PushContext(_menuContext);
        }
        Root.SetActive(true);
        UIHeaderFinder.TryGetInstance?.Header?.Hide();
        CameraManager.Instance.PushCamera(_introCamera, CameraTransition.Cut);
        _cameraPushed = true;
        _common.MainCanvasGroup.SceneObject.SetActive(true);
    }

    /// <summary>Pops the cinematic's camera if it is still on the stack.</summary>
    public void Delete()
    {
        if (_cameraPushed && CameraManager.TryGetInstance is { MainFrame: not null } cameras)
            cameras.PopCamera(CameraTransition.Interpolation_UpdateTarget);
        _cameraPushed = false;
        // Must run before the fields below are cleared, because it finds the event sources through
        // them.
        Unsubscribe();
        if (Transitions.TransitionManager.TryGetInstance is { } transition)
            transition.TransitionFinishedEvent -= SubscribeToSkip;
        // Dropping the listeners means that Finished is not raised after Delete, even if a fade is
        // still running.
        _finishedEvent = default;
        _loadCameraIntroOperation?.Delete();
        _common = null;
        _introCameraAnimationEvent = null;
        _introCamera = null;
        _loadCameraIntroOperation = null;
    }

    /// <summary>
    /// The parent, if there is one, is activated and destroyed together with the camera. This reads
    /// _introCamera, so it must not be used once that field is null.
    /// </summary>
    private SceneObject Root => _introCamera!.Transform.Parent is { } parent ? parent.SceneObject : _introCamera.SceneObject;

    private static string GetPlayerPrefKey(string levelName, string additionalName, int elementID)
    {
        string suffix = additionalName.Length == 0 ? "" : $"_{additionalName}";
        // Level "Alp", additional name "B" and element 3 give "CameraIntro_Alp_B3"; without an
        // additional name the result is "CameraIntro_Alp3".
        return $"CameraIntro_{levelName}{suffix}{elementID}";
    }

    private void OnInstantiated(SceneObject camera, UICameraIntroCommon common)
    {
        // Inactive objects are included because the root may stay inactive until Start activates
        // it.
        _introCamera = camera.GetComponentInChildren<Camera>(includeInactive: true);
        if (_introCamera == null || common == null)
        {
            _introCamera = null;
            Logger.LogError(LogTag, "No Camera Intro");
            return;
        }
        _common = common;
        _introCameraAnimationEvent = camera.GetComponentInChildren<AnimationEventCatcher>(includeInactive: true);
        if (_introCameraAnimationEvent is not null)
            _introCameraAnimationEvent.AnimationEvent += OnAnimationEvent;
        // During a screen transition the skip button is connected only once the transition ends,
        // so a click cannot start a second fade over it.
        if (Transitions.TransitionManager.TryGetInstance is { IsInTransition: true } transition)
            transition.TransitionFinishedEvent += SubscribeToSkip;
        else
            SubscribeToSkip();
        // The cinematic counts as seen as soon as it has been created, whether or not it is later
        // watched to the end.
        StoredPrefsHelper.SetInt(_playerPrefKey, SeenValue);
    }

    private void SubscribeToSkip()
    {
        // Makes the subscription one-shot; otherwise each later transition would add End to the
        // button again.
        if (Transitions.TransitionManager.TryGetInstance is { } transition)
            transition.TransitionFinishedEvent -= SubscribeToSkip;
        _common?.SkipButton.Clicked.AddListener(End);
    }

    private void Unsubscribe()
    {
        if (_introCameraAnimationEvent != null)
            _introCameraAnimationEvent.AnimationEvent -= OnAnimationEvent;
        if (_common != null)
            _common.SkipButton.Clicked.RemoveListener(End);
    }

    private void OnAnimationEvent(int id) => End();

    private void End()
    {
        // Comes first so that a click and an animation event in quick succession cannot both start
        // a fade.
        Unsubscribe();
        // The interface fades in half of the total time: 0.5 s of 1 s.
        TweenAnimUtils.Fade(_common!.MainCanvasGroup, fadeIn: false, _fadeTime * 0.5f);
        FadeManager.TryCrossFade(_fadeColor, _fadeTime, 0f, _ => PopIntroCamera(), null);
    }

    private void PopIntroCamera()
    {
        // If the cinematic's camera was already popped by Delete, the top camera is another one.
        if (!_cameraPushed)
            return;
        CameraManager.TryGetInstance?.PopCamera(CameraTransition.Cut);
        _cameraPushed = false;
        UIHeaderFinder.TryGetInstance?.Header?.FadeIn();
        // A tween still running on the canvas group would otherwise act on an object destroyed
        // below.
        Tween.KillAll(_common!.MainCanvasGroup);
        // Return the focus to the menu below.
        _menuContext?.Leave();
        // Root is derived from _introCamera, so destruction has to precede clearing the field.
        EngineObject.Destroy(Root);
        EngineObject.Destroy(_common.SceneObject);
        _menuContext = null;
        _introCamera = null;
        _common = null;
        // Raised last, when the state is already cleared, so a listener may call Delete without a
        // second pop.
        _finishedEvent.Alive?.Invoke();
    }
}
