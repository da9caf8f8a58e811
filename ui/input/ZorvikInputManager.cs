/*
 * Connects the engine's component callbacks to the static InputManager. Enabling sets the
 * InputManager up, either the frame or the physics callback then ticks it, and disabling resets
 * it. Focus, pause, quit and scene changes are passed on as they come.
 */
namespace Zorvik.Inputs;

/// <summary>Updates the input manager in each frame, before other components read input.</summary>
[FrameOrder(-1000)]
public sealed class ZorvikInputManager : SingletonComponent<ZorvikInputManager>
{
    [Authored]
    internal bool logDebugInfo;

    [Authored]
    internal bool invertYAxis;

    /// <summary>Whether devices are read in each physics step instead of each frame.</summary>
    [Authored]
    internal bool useFixedUpdate;

    [Authored]
    internal bool dontDestroyOnLoad;

    protected override void OnEnable()
    {
        // A component that fails the singleton setup configures nothing and does not subscribe to
        // scene changes.
        if (!SetupSingleton())
            return;
        // Assigned before SetupInternal, so that the setting is already in place during setup.
        InputManager.InvertYAxis = invertYAxis;
        if (InputManager.SetupInternal() && logDebugInfo)
            LogMessage($"ZorvikInput (version {InputManager.Version})", LogMessageType.Info);
        if (dontDestroyOnLoad)
            KeepAcrossScenes(SceneObject);
        Scenes.Entered += OnSceneWasLoaded;
    }

    protected override void OnFrame()
    {
        // There are no physics steps in a pause, but menus need input.
        if (!useFixedUpdate || Utility.IsZero(Clock.TimeScale))
            InputManager.UpdateInternal();
    }

    protected override void OnPhysicsStep()
    {
        // In slow motion this callback still does the ticking. Once the time scale is zero,
        // OnFrame takes over.
        if (useFixedUpdate)
            InputManager.UpdateInternal();
    }

    protected override void OnAppFocus(bool focused) => InputManager.OnApplicationFocus(focused);

    protected override void OnAppPause(bool paused) => InputManager.OnApplicationPause(paused);

    protected override void OnAppQuit() => InputManager.OnApplicationQuit();

    protected override void OnDisable()
    {
        Scenes.Entered -= OnSceneWasLoaded;
        // A component that left OnEnable early can get here too. Without this check, it would
        // reset the InputManager while the real instance still uses it.
        if (ReferenceEquals(Instance, this))
            InputManager.ResetInternal();
    }

    private static void OnSceneWasLoaded(Scene scene) => InputManager.OnLevelWasLoaded();

    private static void LogMessage(string text, LogMessageType type)
    {
        switch (type)
        {
            case LogMessageType.Info:
                Log.Info(text);
                break;
            case LogMessageType.Warning:
                Log.Warning(text);
                break;
            case LogMessageType.Error:
                Log.Error(text);
                break;
        }
    }
}

public enum LogMessageType
{
    Info = 0,
    Warning = 1,
    Error = 2,
}
