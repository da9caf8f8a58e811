/*
 * Decides which quality mode the device runs in and stores it with its profile.
 * ComputeGraphicsMode is the entry point: a mode set on the manager wins over the player's saved
 * choice, and without either the hardware decides. Both ways pass through the mapping by device
 * model and end in SetGraphicsMode, which steps down until it finds an enabled profile.
 * AutomaticOrDefault means "nothing requested" in a choice and "no limit" in a hardware check,
 * while a profile lookup treats it as the default mode.
 */
using System.Text;

namespace Zorvik.Graphics;

// Selects the device's quality mode, by the player's choice or by the hardware.
public sealed partial class GraphicsQualityManager
{
    public const GraphicsQualityMode DEFAULT_QUALITY_MODE = GraphicsQualityMode.VeryHigh;

    /// <summary>
    /// Choices are saved on the device under this key, so a new name would make the game forget
    /// them.
    /// </summary>
    internal const string ChosenModeKey = "GraphicsQuality";

    /// <summary>
    /// Each mode leads one step down and the chain ends at Obsolete, which has no entry. It must
    /// stay free of cycles, because SetGraphicsMode follows it in a loop.
    /// </summary>
    public static readonly IReadOnlyDictionary<GraphicsQualityMode, GraphicsQualityMode> LOWER_MODE = new Dictionary<
        GraphicsQualityMode,
        GraphicsQualityMode
    >
    {
        [GraphicsQualityMode.Q20] = GraphicsQualityMode.Q10,
        [GraphicsQualityMode.Q10] = GraphicsQualityMode.Q6,
        [GraphicsQualityMode.Q6] = GraphicsQualityMode.VeryHigh,
        [GraphicsQualityMode.VeryHigh] = GraphicsQualityMode.High,
        [GraphicsQualityMode.High] = GraphicsQualityMode.Medium,
        [GraphicsQualityMode.Medium] = GraphicsQualityMode.Low,
        [GraphicsQualityMode.Low] = GraphicsQualityMode.Obsolete,
    };

    /// <summary>The modes from lowest to highest. Devices that are too weak for `Mode` get `Else`. The strings are names for the log.</summary>
    private static readonly (GraphicsQualityMode Mode, GraphicsQualityMode Else, string InMemory, string InProcessor)[] _ladder =
    [
        (GraphicsQualityMode.Low, GraphicsQualityMode.Low, "low", "Low"),
        (GraphicsQualityMode.Medium, GraphicsQualityMode.Low, "medium", "medium"),
        (GraphicsQualityMode.High, GraphicsQualityMode.Medium, "high", "High"),
        (GraphicsQualityMode.VeryHigh, GraphicsQualityMode.High, "very high", "VeryHigh"),
        (GraphicsQualityMode.Q6, GraphicsQualityMode.VeryHigh, "Q6", "Q6"),
    ];

    /// <summary>The quality that the player has chosen for this device. Some settings only take effect when the next level is loaded.</summary>
    public GraphicsQualityMode ChosenMode
    {
        // A saved number without a matching profile counts as no choice. A disabled profile is
        // still accepted here; SetGraphicsMode replaces it later.
        get =>
            (GraphicsQualityMode)Preferences.GetInt(ChosenModeKey) is var chosen && _graphicsQualityProfiles.ContainsKey(chosen)
                ? chosen
                : GraphicsQualityMode.AutomaticOrDefault;
        set
        {
            // Has to be stored before ComputeGraphicsMode, which reads the choice back through the
            // getter. If a mode is set on the manager, that one still wins and the choice is only
            // saved.
            Preferences.SetInt(ChosenModeKey, (int)value);
            Preferences.Save();
            ComputeGraphicsMode();
            ApplyGeneralGraphicsQualityMode(_currentGraphicsQualityMode);
        }
    }

    public void ComputeGraphicsMode()
    {
        _currentGraphicsQualityMode = GraphicsQualityMode.AutomaticOrDefault;
        _currentGraphicsQualityProfile = null;
        GraphicsQualityMode requestedMode =
            _graphicsQualityMode != GraphicsQualityMode.AutomaticOrDefault ? _graphicsQualityMode : ChosenMode;
        if (requestedMode != GraphicsQualityMode.AutomaticOrDefault)
            SetGraphicsMode(GetModeFromDeviceBrand(requestedMode));
        else
            GetGraphicsModeFromHardware();
        // Looked up from the stored mode rather than the requested one, because SetGraphicsMode
        // may have gone lower. The result is null if the final mode has no profile.
        _currentGraphicsQualityProfile = GetGraphicsQualityProfile(_currentGraphicsQualityMode);
    }

    public void GetGraphicsModeFromHardware()
    {
        if (_debugMode)
            PrintDeviceInformations();
        // The mapping by device model comes last, so it can override what the hardware checks
        // found, even the fixed mode of the consoles.
        SetGraphicsMode(
            GetModeFromDeviceBrand(
                Device.Platform switch
                {
                    Engine.Platform.IPhonePlayer => GetModeOnIOS(),
                    Engine.Platform.tvOS or Engine.Platform.PS4 or Engine.Platform.XboxOne or Engine.Platform.Switch =>
                        DEFAULT_QUALITY_MODE,
                    _ => GetModeFromParts(),
                }
            )
        );
    }

    /// <summary>Returns the best mode for the device's memory. AutomaticOrDefault means that the memory sets no limit.</summary>
    public GraphicsQualityMode GetModeFromMemory()
    {
        int memory = Device.MemoryMegabytes;
        // The first step whose requirement fails decides. A device that has enough memory for Low
        // and Medium but not for High gets Medium; one that fails even Low still gets Low. Modes
        // without a profile are skipped and set no limit.
        foreach ((GraphicsQualityMode mode, GraphicsQualityMode instead, string name, _) in _ladder)
        {
            if (GetGraphicsQualityProfile(mode) is not { } profile || profile.MatchMemoryRequirement())
                continue;
            if (_debugMode)
                Log($"Device does not match memory requirement of {name} : {memory} < {profile.MemoryRequired} -> {instead}");
            return instead;
        }
        if (_debugMode)
            Log($"Device matches memory requirement of Q6 : {memory}");
        return GraphicsQualityMode.AutomaticOrDefault;
    }

    /// <summary>
    /// Climbs the same ladder as GetModeFromMemory, but a device that passes every step gets Q6
    /// instead of AutomaticOrDefault, as no further check follows that could choose a mode.
    /// </summary>
    public GraphicsQualityMode GetModeFromCPU()
    {
        foreach ((GraphicsQualityMode mode, GraphicsQualityMode instead, _, string name) in _ladder)
        {
            if (GetGraphicsQualityProfile(mode) is not { } profile || profile.MatchCPURequirement())
                continue;
            Report("does not match", name, '<', profile, instead);
            return instead;
        }
        if (GetGraphicsQualityProfile(GraphicsQualityMode.Q6) is { } best)
            Report("matches", "Q6", '>', best, GraphicsQualityMode.Q6);
        return GraphicsQualityMode.Q6;

        void Report(string matches, string requirement, char sign, IGraphicsQualityProfile profile, GraphicsQualityMode result)
        {
            if (_debugMode)
            {
                Log(
                    $"Device {matches} CPU requirement of {requirement} : {Device.ProcessorMegahertz}MHz x {Device.ProcessorCount} {sign} "
                        + $"{profile.CpuFrequencyRequired}MHz x {profile.CpuProcessorCountRequired} -> {result}"
                );
            }
        }
    }

    /// <summary>
    /// Without a mapping, the mode passes through unchanged.
    /// </summary>
    public GraphicsQualityMode GetModeFromDeviceBrand(GraphicsQualityMode previousMode) =>
        _deviceQualityMapping != null ? _deviceQualityMapping.GetModeFromDeviceModel(Device.Model, previousMode) : previousMode;

    /// <summary>Sets a mode. If the mode is disabled, sets the next lower one that is enabled.</summary>
    public void SetGraphicsMode(GraphicsQualityMode mode)
    {
        if (!IsEnabled(mode))
        {
            // The first step down needs no new check, as the mode is already known to be disabled.
            // If VeryHigh and High are disabled and Medium is enabled, the loop logs two errors
            // and stops at Medium. It also stops at Obsolete, so it ends even if no mode is
            // enabled.
            do
            {
                LogError($"Mode {mode} is not supported. Go to lower mode instead.");
                mode = GetLowerMode(mode);
            } while (mode is not (GraphicsQualityMode.AutomaticOrDefault or GraphicsQualityMode.Obsolete) && !IsEnabled(mode));
            LogWarning($"Force to use mode {mode} as any upper mode is not supporter.");
        }
        // Can be Obsolete if nothing lower was enabled. The shader quality is then left as it is,
        // unless Obsolete has a profile.
        _currentGraphicsQualityMode = mode;
        // Shaders are compiled for this quality from now on. The other settings are applied later.
        if (GetGraphicsQualityProfile(mode) is { } chosen)
            IGraphicsQualityProfile.ApplyShaderQuality(chosen.ShaderQuality);

        // A mode without a profile counts as disabled.
        bool IsEnabled(GraphicsQualityMode candidate) =>
            _graphicsQualityProfiles.TryGetValue(candidate, out IGraphicsQualityProfile? profile) && profile.Enabled;
    }

    public static GraphicsQualityMode GetLowerMode(GraphicsQualityMode mode)
    {
        if (LOWER_MODE.TryGetValue(mode, out GraphicsQualityMode lower))
            return lower;
        // Reached for modes that have no entry, such as Obsolete itself. Returning Obsolete ends
        // the search in SetGraphicsMode.
        LogError($"Cannot find lower mode for {mode}");
        return GraphicsQualityMode.Obsolete;
    }

    /// <summary>
    /// Returns null for a mode without a profile, so callers have to check. A disabled profile is
    /// returned like any other.
    /// </summary>
    public IGraphicsQualityProfile? GetGraphicsQualityProfile(GraphicsQualityMode mode)
    {
        if (mode == GraphicsQualityMode.AutomaticOrDefault)
            mode = DEFAULT_QUALITY_MODE;
        return _graphicsQualityProfiles.TryGetValue(mode, out IGraphicsQualityProfile? profile) ? profile : null;
    }

    public static void PrintDeviceInformations()
    {
        var report = new StringBuilder("Hardware : \n");
        (string Name, object Value)[] facts =
        [
            ("systemMemorySize", Device.MemoryMegabytes),
            ("Resolution", $"{Screen.Height} x {Screen.Width}"),
            ("DPI", Screen.Dpi),
            ("CPU Core", Device.ProcessorCount),
            ("CPU Frequency", Device.ProcessorMegahertz),
            ("graphicsDeviceName", GraphicsCard.Name),
            ("graphicsDeviceType", GraphicsCard.Api),
            ("graphicsDeviceVersion", GraphicsCard.Version),
            ("deviceModel", Device.Model),
            ("deviceType", Device.Platform),
        ];
        // The invariant culture keeps numbers such as the DPI in the same format on every device,
        // whatever its language.
        foreach ((string fact, object value) in facts)
            report.Append(System.Globalization.CultureInfo.InvariantCulture, $"- {fact} : {value}\n");
        Log(report.ToString());
    }

    /// <summary>
    /// Selects the mode by the memory or the graphics card, whichever gives the lower mode. If neither gives a mode, the processor decides.
    /// </summary>
    private GraphicsQualityMode GetModeFromParts()
    {
        if (_androidQualityMapping == null)
        {
            LogWarning("You must affect an AndroidMapping to the quality manager.");
            return GraphicsQualityMode.Low;
        }
        GraphicsQualityMode memory = GetModeFromMemory();
        GraphicsQualityMode card = _androidQualityMapping.GetModeFromGPUDeviceModel(
            GraphicsCard.Name,
            GraphicsCard.Version,
            Device.ProcessorCount,
            Device.ProcessorMegahertz
        );
        // Rank subtracts 1 and wraps around in a byte, so a value of 0 becomes 255 and loses
        // against real modes. Memory Medium and card High give Medium; memory AutomaticOrDefault
        // and card High give High. This relies on enum values that rise with the quality.
        if (Rank(memory) < Rank(card))
            return memory;
        if (card != GraphicsQualityMode.AutomaticOrDefault)
            return card;
        // Logged even outside debug mode, because neither the memory nor the graphics card gave a
        // mode for this device.
        PrintDeviceInformations();
        return GetModeFromCPU();

        // AutomaticOrDefault ranks highest.
        static byte Rank(GraphicsQualityMode mode) => unchecked((byte)(mode - 1));
    }

    private GraphicsQualityMode GetModeOnIOS()
    {
        // The model alone decides here; memory and processor aren't checked. The field only shows
        // whether a mapping was assigned, as the lookup itself is static.
        if (_iOSQualityMapping != null)
            return IOSGraphicsQualityMapping.GetModeFromDeviceModel(Device.Model);
        LogWarning("You must affect an iOSMapping to the quality manager.");
        return GraphicsQualityMode.Low;
    }
}
