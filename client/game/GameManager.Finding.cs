/*
 * Fills a GameModeRuntimeData entry from the objects of a loaded level. One table gives the
 * component type of a mode, the other the settings type it requires. FindModeAndSettings looks up
 * both under the level's root, settings first, and keeps what the entry already has, so it can run
 * again with another root until IsValid returns true.
 */
using Zorvik.Common.MainMenu;

// The component of each mode, and how to find it in a loaded level.
public sealed partial class GameManager
{
    /// <summary>
    /// A mode without an entry here can't be found: FindGameMode logs an error and returns null.
    /// </summary>
    internal static readonly Dictionary<DunvikGameModes, Type> GameModesTypes = new()
    {
        [DunvikGameModes.Map] = typeof(Map.Map),
        [DunvikGameModes.MainMenu] = typeof(MainMenu),
        [DunvikGameModes.VehicleDealer] = typeof(VehicleDealer),
        [DunvikGameModes.TimeAttack] = typeof(Zorvik.Race.TimeAttackMode),
        [DunvikGameModes.Derby] = typeof(Zorvik.Race.DerbyMode),
        [DunvikGameModes.RaceDebug] = typeof(RaceDebug),
        [DunvikGameModes.Single] = typeof(Zorvik.Kivo.Race.SingleRaceMode),
        [DunvikGameModes.Duel] = typeof(Zorvik.Kivo.Race.DuelRaceMode),
        [DunvikGameModes.GrandPrix] = typeof(Zorvik.Kivo.Race.GrandPrixRaceMode),
        [DunvikGameModes.Sandbox] = typeof(Zorvik.Race.Sandbox.SandboxRaceMode),
        [DunvikGameModes.SavegameExplanatory] = typeof(SavegameExplanatory),
        [DunvikGameModes.EULA] = typeof(EULAGameMode),
    };

    /// <summary>The type of settings that each mode needs from its scene. Modes that aren't listed need none.</summary>
    internal static readonly Dictionary<DunvikGameModes, Type> GameModeSettingsTypes = new()
    {
        [DunvikGameModes.TimeAttack] = typeof(RaceModeSettings),
        [DunvikGameModes.Derby] = typeof(RaceModeSettings),
        [DunvikGameModes.Single] = typeof(RaceModeSettings),
        [DunvikGameModes.Duel] = typeof(RaceModeSettings),
        [DunvikGameModes.GrandPrix] = typeof(RaceModeSettings),
        [DunvikGameModes.Sandbox] = typeof(RaceModeSettings),
    };

    /// <summary>
    /// Settings count as missing only for modes listed in GameModeSettingsTypes. Map is valid with
    /// its component alone, while Derby also needs its RaceModeSettings.
    /// </summary>
    private static bool IsValid(GameModeRuntimeData entry) =>
        entry.RuntimeGameMode is not null && (entry.RuntimeSettings is not null || !GameModeSettingsTypes.ContainsKey(entry.ModeType));

    /// <summary>Finds the entry's missing mode and settings. Also searches inactive objects, since the root of a new level is inactive.</summary>
    private void FindModeAndSettings(GameModeRuntimeData entry, SceneObject? root)
    {
        if (root == null)
            return;
        if (entry.RuntimeSettings is null && GameModeSettingsTypes.TryGetValue(entry.ModeType, out Type? settings))
            entry.RuntimeSettings = FindSettings(settings, root);
        if (entry.RuntimeGameMode is not null)
            return;
        entry.RuntimeGameMode = FindGameMode(entry.ModeType, root);
        // The mode's own settings are a fallback: `??=` keeps those found in the level. Modes that
        // aren't listed in GameModeSettingsTypes can get settings only here.
        if (entry.RuntimeGameMode is { ModeSettings: { } own } && own != null)
            entry.RuntimeSettings ??= own;
    }

    /// <summary>Finds the settings of a mode. Deactivates the level's settings for other modes.</summary>
    private static IGameModeSettings? FindSettings(Type type, SceneObject root)
    {
        IGameModeSettings? found = null;
        foreach (IGameModeSettings settings in root.GetComponentsInChildren<IGameModeSettings>(includeInactive: true))
        {
            // The type must match exactly, so settings of a derived type are deactivated. The
            // first match wins: of two RaceModeSettings, the second is deactivated like those of
            // another type.
            if (found is null && settings.GetType() == type)
                found = settings;
            else
                settings.SceneObject.SetActive(false);
        }
        return found;
    }

    private IGameMode? FindGameMode(DunvikGameModes modeType, SceneObject root)
    {
        if (!GameModesTypes.TryGetValue(modeType, out Type? type))
        {
            Logger.LogError(nameof(GameManager), $"Wanted mode type ({modeType}) not found in game mode types");
            return null;
        }
        // Unlike the search for settings, this also accepts derived types.
        foreach (IGameMode mode in root.GetComponentsInChildren<IGameMode>(includeInactive: true))
            if (type.IsInstanceOfType(mode))
                return mode;
        // A missing component is an error only in a scene that some rule lists in AttachedScenes.
        // For other scenes, the method returns null without logging.
        if (_rulesByMode.Exists(rule => rule.AttachedScenes.Contains(root.Scene.Name)))
            Logger.LogError(nameof(GameManager), $"No component of type ({type.FullName}) found in level root object : {root.Name}");
        return null;
    }
}
