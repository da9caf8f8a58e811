/*
 * Keeps two pairs of quality mode and profile, one for the device and one for the level, and
 * prefers the level's. Initialize records the native screen size, subscribes to size changes and
 * then starts the computation of the device's mode. ApplyLevelGraphicsQualityMode looks up a
 * profile, stores it and applies its variant for the current number of players;
 * ApplyGeneralGraphicsQualityMode changes the device's pair first and then takes the same path.
 * Static properties such as QualityMode read this state through TryGetInstance and fall back to a
 * default while there is no manager.
 */
namespace Zorvik.Graphics;

/// <summary>Determines the graphics quality that this device supports, and the quality profile in use.</summary>
public sealed partial class GraphicsQualityManager : Singleton<GraphicsQualityManager>
{
    /// <summary>Overrides the mode that the player has chosen or the hardware allows. AutomaticOrDefault overrides nothing.</summary>
    [Authored]
    internal GraphicsQualityMode _graphicsQualityMode;

    [Authored(isOptional: false)]
    internal DeviceGraphicsQualityMapping? _deviceQualityMapping;

    [Authored]
    internal IOSGraphicsQualityMapping? _iOSQualityMapping;

    [Authored(isOptional: false)]
    internal AndroidGraphicsQualityMapping? _androidQualityMapping;

    /// <summary>
    /// If this is null, or the level's mode is AutomaticOrDefault, GetTargetResolution returns the
    /// native resolution.
    /// </summary>
    [Authored(isOptional: false)]
    internal GraphicsQualityMapping? _qualityMapping;

    [Authored]
    internal bool _debugMode;

    [Authored]
    internal Vector2 _maxiOSResolution = new(2048f, 1536f);

    /// <summary>
    /// Both sides are limits, and the tighter one scales the whole picture. A native 2400x1080 gets
    /// the scale min(0.8, 1) = 0.8 and becomes 1920x864, which keeps the aspect ratio.
    /// </summary>
    [Authored]
    internal Vector2 _maxAndroidResolution = new(1920f, 1080f);

    [Authored]
    internal GraphicsQualityProfileCollection _graphicsQualityProfiles = new();

    private GraphicsQualityMode _currentGraphicsQualityMode;
    private GraphicsQualityMode _currentLevelGraphicsQualityMode;
    private IGraphicsQualityProfile? _currentGraphicsQualityProfile;
    private IGraphicsQualityProfile? _currentLevelGraphicsQualityProfile;
    private MultiPlayerMode _currentMultiPlayerMode;

    public static bool HasQualityProfile => TryGetInstance?.StoredProfile is not null;

    /// <summary>The quality profile in use. It depends on how many players share the screen.</summary>
    public static IGraphicsQualityProfile? QualityProfile =>
        TryGetInstance is { StoredProfile: { } profile } manager ? profile.GetProfile(manager._currentMultiPlayerMode) : null;

    /// <summary>
    /// AutomaticOrDefault is 0, so the combined bits differ from it as soon as one of the two modes
    /// is set: 0 | 2 gives 2. The combined value itself is not a meaningful mode.
    /// </summary>
    public static bool HasQualityMode =>
        TryGetInstance is { } manager
        && (manager._currentLevelGraphicsQualityMode | manager._currentGraphicsQualityMode) != GraphicsQualityMode.AutomaticOrDefault;

    public static GraphicsQualityMode QualityMode
    {
        get
        {
            if (TryGetInstance is not { } manager)
                return GraphicsQualityMode.AutomaticOrDefault;
            // Without a live profile the two current modes are ignored, and the override is
            // returned even if it is AutomaticOrDefault.
            if (manager.StoredProfile is null)
                return manager._graphicsQualityMode;
            return manager._currentLevelGraphicsQualityMode != GraphicsQualityMode.AutomaticOrDefault
                ? manager._currentLevelGraphicsQualityMode
                : manager._currentGraphicsQualityMode;
        }
    }

    /// <summary>Whether several players share the screen. Graphics must not depend on a single camera then.</summary>
    public static bool IsScreenShared => TryGetInstance is { CurrentMultiPlayerMode: not MultiPlayerMode.SinglePlayer };

    /// <summary>
    /// Looks only at the device's mode. Obsolete counts as ready too, and a profile may still be
    /// missing.
    /// </summary>
    public static bool IsReady => TryGetInstance is { CurrentGraphicsQualityMode: not GraphicsQualityMode.AutomaticOrDefault };
    public static bool IsObsolete => TryGetInstance is { CurrentGraphicsQualityMode: GraphicsQualityMode.Obsolete };

    /// <summary>The naming rules for scenes and bundles. Requires an active profile.</summary>
    public static ResourceQualitiesFormatting ResourceQualitiesFormatting =>
        QualityProfile!.GetResourceQualitiesFormatting(TryGetInstance?._currentMultiPlayerMode ?? MultiPlayerMode.SinglePlayer);

    /// <summary>A mode that overrides the player's choice. A change applies to the running level immediately.</summary>
    public GraphicsQualityMode GraphicsQualityMode
    {
        get => _graphicsQualityMode;
        set
        {
            if (_graphicsQualityMode == value)
                return;
            _graphicsQualityMode = value;
            // Returning to AutomaticOrDefault applies DEFAULT_QUALITY_MODE to the level; it
            // doesn't bring back the device's mode.
            ApplyLevelGraphicsQualityMode(value);
        }
    }

    public DeviceGraphicsQualityMapping? DeviceQualityMapping => _deviceQualityMapping;
    public IOSGraphicsQualityMapping? IOSQualityMapping => _iOSQualityMapping;
    public AndroidGraphicsQualityMapping? AndroidQualityMapping => _androidQualityMapping;
    public GraphicsQualityMapping? QualityMapping => _qualityMapping;
    public bool DebugMode
    {
        get => _debugMode;
        set => _debugMode = value;
    }

    public Vector2 MaxIOSResolution => _maxiOSResolution;
    public Vector2 MaxAndroidResolution => _maxAndroidResolution;
    public GraphicsQualityProfileCollection GraphicsQualityProfiles => _graphicsQualityProfiles;

    /// <summary>The mode that was selected for this device.</summary>
    public GraphicsQualityMode CurrentGraphicsQualityMode => _currentGraphicsQualityMode;

    /// <summary>The mode that was applied last, by loading a level or changing the quality.</summary>
    public GraphicsQualityMode CurrentLevelGraphicsQualityMode => _currentLevelGraphicsQualityMode;

    /// <summary>How many players share the screen in the loaded race mode.</summary>
    public MultiPlayerMode CurrentMultiPlayerMode => _currentMultiPlayerMode;

    /// <summary>
    /// Alive is read on each reference before the fallback, so a level profile that is no longer
    /// alive gives way to the device's profile.
    /// </summary>
    private IGraphicsQualityProfile? StoredProfile => _currentLevelGraphicsQualityProfile.Alive ?? _currentGraphicsQualityProfile.Alive;

    public static void SetVSyncMode(IGraphicsQualityProfile.VSyncMode vSyncMode) => QualitySettings.VSyncCount = (int)vSyncMode;

    /// <summary>Sets the target frame rate. It is used only if vertical sync is off.</summary>
    public static void SetTargetFrameRate(IGraphicsQualityProfile.TargetFrameRate targetFrameRate)
    {
        // Reads the current VSyncCount, so call SetVSyncMode first when changing both. The
        // conflict is only logged, and the rate is still stored below.
        if (QualitySettings.VSyncCount != 0 && targetFrameRate != IGraphicsQualityProfile.TargetFrameRate.FpsDefault)
            LogError($"Target frame rate ({targetFrameRate}) will be ignored as VsyncCount is not 0 : {QualitySettings.VSyncCount}");
        if (TryGetInstance is { _debugMode: true })
            Log($"Target frame rate : {targetFrameRate}, VsyncCount : {QualitySettings.VSyncCount}");
        Clock.TargetFrameRate = targetFrameRate switch
        {
            IGraphicsQualityProfile.TargetFrameRate.FpsDefault => -1,
            IGraphicsQualityProfile.TargetFrameRate.Fps60 => 60,
            IGraphicsQualityProfile.TargetFrameRate.Fps30 => 30,
            _ => Clock.TargetFrameRate,
        };
    }

    /// <summary>
    /// Only stores the value. Properties use it at once, but the settings of the matching profile
    /// variant take effect only when a mode is applied afterwards.
    /// </summary>
    public void SetMultiplayerMode(MultiPlayerMode multiPlayerMode) => _currentMultiPlayerMode = multiPlayerMode;

    /// <summary>Returns whether the quality profile in use supports a kind of rendering.</summary>
    public bool IsActiveParadigm(GraphicParadigm paradigm)
    {
        // One shared flag is enough: a paradigm that combines several flags is active if the
        // profile has any of them.
        if (StoredProfile is { } profile)
            return (paradigm & profile.GetProfile(_currentMultiPlayerMode)!.GraphicParadigm) > 0;
        LogError("There is no active quality profile to determine current active Graphic Paradigm.");
        return true;
    }

    /// <summary>
    /// Finds the profile before it changes any state, so a mode without a profile leaves the
    /// level's previous profile and mode in place.
    /// </summary>
    public void ApplyLevelGraphicsQualityMode(GraphicsQualityMode mode)
    {
        if (mode == GraphicsQualityMode.AutomaticOrDefault)
        {
            LogWarning($"Cannot apply the default profile. {DEFAULT_QUALITY_MODE} takes its place.");
            mode = DEFAULT_QUALITY_MODE;
        }
        if (GetGraphicsQualityProfile(mode) is not { } profile)
        {
            LogWarning($"Cannot apply null {mode} profile!");
            return;
        }
        _currentLevelGraphicsQualityProfile = profile;
        // The profile is stored before this call and the mode after it. Code that runs inside
        // Apply therefore already sees the new profile through QualityProfile, but still the old
        // level mode. The profile needs a variant for the current number of players, because a
        // null here throws.
        profile.GetProfile(_currentMultiPlayerMode)!.Apply();
        _currentLevelGraphicsQualityMode = mode;
        if (_debugMode)
        {
            Logger.Log(
                nameof(GraphicsQualityManager),
                $"Apply Quality Profile for mode {_currentMultiPlayerMode} -> {profile.Name}",
                profile
            );
        }
    }

    /// <summary>Changes the device's mode and applies it to the current level. The mode isn't stored.</summary>
    public void ApplyGeneralGraphicsQualityMode(GraphicsQualityMode mode)
    {
        if (mode == GraphicsQualityMode.AutomaticOrDefault)
        {
            LogError("Cannot set AutomaticOrDefault quality profile.");
            return;
        }
        SetGraphicsMode(mode);
        // The lookup uses the field, not the parameter, so the device's profile follows the mode
        // that the field holds after SetGraphicsMode.
        _currentGraphicsQualityProfile = GetGraphicsQualityProfile(_currentGraphicsQualityMode);
        ApplyLevelGraphicsQualityMode(mode);
    }

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
    }

    protected override void Initialize()
    {
        base.Initialize();
        // Must happen before a level reduces the resolution. On phones GetNativeResolution keeps
        // this value while both sides are nonzero, so a capture taken after a reduction from
        // 2400x1080 to 1920x864 would make the smaller size the base of all later scaling.
        _nativeResolution = CurrentResolution;
        Screen.Resized += NotifyResolutionChanged;
        ComputeGraphicsMode();
    }

    protected override void OnDestroy()
    {
        // The handler is static and would stay subscribed after this manager is gone. The next
        // manager would then add it a second time, and each size change would be announced twice.
        Screen.Resized -= NotifyResolutionChanged;
        base.OnDestroy();
    }

    private static void Log(string message) => Logger.Log(nameof(GraphicsQualityManager), message);

    private static void LogWarning(string message) => Logger.LogWarning(nameof(GraphicsQualityManager), message);

    private static void LogError(string message) => Logger.LogError(nameof(GraphicsQualityManager), message);
}

public sealed class GraphicsQualityProfileCollection : SerializableDictionary<GraphicsQualityMode, IGraphicsQualityProfile>;
