/*
 * Holds the braking, steering and anti-skidding levels of one mode, and copies the levels of the
 * selected mode into the player's settings. TryApplyAssistancesProfileToPlayerSettings needs both
 * a loaded race settings catalog and a player profile. For whichever is missing it subscribes to
 * an event, and the handler runs the whole method again, so the two may arrive in either order.
 * Once both are there, ApplyAssistancesProfileToPlayerSettings does the copying.
 */
using RaceSettings;
using Zorvik.Catalogs;
using Zorvik.Common.Player;
using Zorvik.GameManagement;
using Zorvik.Serialization;

/// <summary>The level of each driving aid in one of the named modes, from 0 (off) to 4 (full strength).</summary>
public sealed class AssistancesProfile : StoredRecord
{
    /// <summary>
    /// The numbers are also indexes into the AssistancesProfiles list of the settings, so the order
    /// of that list must match. Expert, for example, reads entry 2. Entry 0 isn't read for Custom,
    /// whose levels come from the player's settings.
    /// </summary>
    public enum Mode
    {
        /// <summary>The player's own levels.</summary>
        Custom = 0,
        Veteran = 1,
        Expert = 2,
        Pro = 3,
        Novice = 4,
        Off = 5,
        Count = 6,
    }

    [DtdSerializeField]
    internal Mode _mode = Mode.Novice;

    [DtdSerializeField]
    internal int _brakeAssistance;

    [DtdSerializeField]
    internal int _steeringAssistance;

    [DtdSerializeField]
    internal int _antiSkiddingAssistance;

    public AssistancesProfile() { }

    public AssistancesProfile(Mode mode) => _mode = mode;

    public Mode AssistancesMode => _mode;
    public int BrakeAssistance => _brakeAssistance;
    public int SteeringAssistance => _steeringAssistance;
    public int AntiSkiddingAssistance => _antiSkiddingAssistance;

    /// <summary>Sets the player's driving aids to the levels of the selected mode. Waits until the player and the modes are available.</summary>
    public static void TryApplyAssistancesProfileToPlayerSettings()
    {
        RaceSettingsCatalog? catalog = DatabaseManager.TryGetInstance?.GetCatalog<RaceSettingsCatalog>();
        if (catalog is not { IsCatalogLoaded: true })
            RaceSettingsCatalogBuilder.CatalogLoadedEvent += OnRaceSettingsCatalogLoaded;
        GameManager? game = GameManager.TryGetInstance;
        if (game?.PlayerProfile is not { } player)
        {
            if (game?.GetGameContext<IPlayerProfileGameContext>() is { } players)
                players._PlayerLoginHandler += OnPlayerLoggedIn;
        }
        else if (catalog is { IsCatalogLoaded: true, Description: { } settings })
            ApplyAssistancesProfileToPlayerSettings(player.SettingsProfile, settings.AssistanceSettingsDescription);
    }

    /// <summary>Sets the player's driving aids to the levels of the selected mode. An unknown mode is replaced by the mode for beginners.</summary>
    public static void ApplyAssistancesProfileToPlayerSettings(ISettingsProfile settings, AssistanceSettingsDescription assistanceSettings)
    {
        if (settings.AssistancesMode == Mode.Custom)
        {
            // The custom values are already strengths from 0 to 1, so they need no conversion from
            // levels.
            settings.BrakingAssistance = settings.CustomAssistBrakes;
            settings.SteeringAssistance = settings.CustomAssistSteering;
            settings.AntiSkiddingAssistance = settings.CustomAssistStability;
            return;
        }
        List<AssistancesProfile> modes = assistanceSettings.AssistancesProfiles;
        // ElementAtOrDefault gives null for an index outside the list. The replacement is written
        // to the settings, so the selected mode itself changes to Novice.
        if (modes.ElementAtOrDefault((int)settings.AssistancesMode) is null)
            settings.AssistancesMode = Mode.Novice;
        // The list may lack an entry for Novice as well; the driving aids then keep their values.
        if (modes.ElementAtOrDefault((int)settings.AssistancesMode) is not { } chosen)
            return;
        // Levels are divided by 4, so level 3 becomes 0.75.
        settings.BrakingAssistance = ISettingsProfile.AssistanceFromInt(chosen.BrakeAssistance);
        settings.SteeringAssistance = ISettingsProfile.AssistanceFromInt(chosen.SteeringAssistance);
        settings.AntiSkiddingAssistance = ISettingsProfile.AssistanceFromInt(chosen.AntiSkiddingAssistance);
    }

    private static void OnRaceSettingsCatalogLoaded(ICatalog catalog) => TryApplyAssistancesProfileToPlayerSettings();

    private static void OnPlayerLoggedIn(IPlayerProfile profile)
    {
        if (GameManager.TryGetInstance?.GetGameContext<IPlayerProfileGameContext>() is { } players)
            players._PlayerLoginHandler -= OnPlayerLoggedIn;
        // Starts over instead of applying directly, because the catalog may still be missing at
        // login.
        TryApplyAssistancesProfileToPlayerSettings();
    }
}
