/*
 * Gathers the general settings in one record with an id: some plain values, and a nested record
 * for each larger topic. The nested records start as new instances with their own default values.
 * KivoGameSettingsCatalog holds the record, and the two serialization hooks are called through it
 * or its data class. OnPostDeserialize must run after reading and before use, because it replaces
 * two of the nested records if they are null.
 */
using Zorvik.Catalogs;
using Zorvik.Kivo.Catalogs.AdsSettings;
using Zorvik.Kivo.Catalogs.AssistanceSettings;
using Zorvik.Kivo.Catalogs.ChristmasPass;
using Zorvik.Kivo.Catalogs.CreditsSettings;
using Zorvik.Kivo.Catalogs.DuelSettings;
using Zorvik.Kivo.Catalogs.EloSystemSettings;
using Zorvik.Kivo.Catalogs.ESport;
using Zorvik.Kivo.Catalogs.Experience;
using Zorvik.Kivo.Catalogs.HapticFeedback;
using Zorvik.Kivo.Catalogs.OnBoardingSettings;
using Zorvik.Kivo.Catalogs.PlayerProfileSettings;
using Zorvik.Kivo.Catalogs.TooltipsSettings;
using Zorvik.Kivo.Catalogs.VIPSettings;
using Zorvik.Kivo.Race;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Catalogs.GameSettings;

/// <summary>Settings that designers can change without a new version of the game. In shipped data, none of the nested settings is null.</summary>
public sealed class KivoGameSettingsDescription(int uniqueID) : StoredRecord, IUnique
{
    /// <summary>
    /// KivoGameSettingsCatalog.RemoveDescription compares this id and removes the settings only if
    /// it matches.
    /// </summary>
    [DtdSerializeField]
    internal int _uniqueID = uniqueID;

    [DtdSerializeField]
    internal long _nextMaintenanceDateUTCTicks; // Stored; nothing reads it.

    [DtdSerializeField]
    internal bool _temporarilyDebugDisable;

    /// <summary>Servers that replace the built-in ones; empty if there are none.</summary>
    [DtdSerializeField]
    internal string _overriddenRootServerAddress = "";

    /// <summary>
    /// Handled like the root address but independently of it: RaiseLoadedEvent stores each one
    /// under its own key, so one can be replaced without the other.
    /// </summary>
    [DtdSerializeField]
    internal string _overriddenPingAddress = "";

    [DtdSerializeField]
    internal bool _setAIOpponentsAsComputer = true; // Stored; nothing reads it.

    /// <summary>Whether AI rivals ignore the player's winning or losing streak.</summary>
    [DtdSerializeField]
    internal bool _disableAiWinningStreak;

    /// <summary>Number of wins after which the player may be asked to rate the game.</summary>
    [DtdSerializeField]
    internal int _requiredWinCountForRating = 3;

    /// <summary>At a grid start, the last second of the countdown runs slower, by a random factor in this range.</summary>
    [DtdSerializeField]
    internal float _gridStartMinSlowRatio = 0.33f;

    /// <summary>
    /// The upper end of the range, so it must not be below the minimum. The initial range is 0.33
    /// to 0.95.
    /// </summary>
    [DtdSerializeField]
    internal float _gridStartMaxSlowRatio = 0.95f;

    /// <summary>
    /// Starts empty, so a lookup must allow for a segment type without an entry.
    /// </summary>
    [DtdSerializeField]
    internal Dictionary<SegmentType, List<float>> _duelAIRivalPIOffset = []; // Stored; nothing reads it.

    /// <summary>
    /// The text of the credits is built from this record on each call of GenerateCreditsText;
    /// nothing is cached.
    /// </summary>
    [DtdSerializeField]
    internal KivoCreditsSettingsDescription _creditsSettings = new();

    [DtdSerializeField]
    internal KivoRaceDifficultyModifiersDescription _raceDifficultyModifiers = new();

    [DtdSerializeField]
    internal KivoSingleModeDifficultyDescription _singleModeDifficultyDescription = new();

    [DtdSerializeField]
    internal KivoAdsSettingsDescription _kivoAdsSettings = new();

    /// <summary>
    /// Starts without ticket probabilities, so KivoTicketsCumulativeProbabilities returns an empty
    /// array until the data supplies some.
    /// </summary>
    [DtdSerializeField]
    internal KivoDuelSettingsDescription _kivoDuelSettings = new();

    [DtdSerializeField]
    internal KivoEloSystemSettingsDescription _kivoEloSystemSettings = new(); // Stored; nothing reads it.

    /// <summary>
    /// Starts without races, so the getters that take a raceIndex throw until the data supplies
    /// some; FindOnBoardingRace returns null instead.
    /// </summary>
    [DtdSerializeField]
    internal KivoOnBoardingSettingsDescription _kivoOnBoardingSettings = new();

    [DtdSerializeField]
    internal KivoPlayerProfileSettingsDescription _kivoPlayerProfileSettings = new();

    [DtdSerializeField]
    internal KivoTooltipsSettingsDescription _kivoTooltipsSettings = new();

    /// <summary>
    /// Can be null between reading and OnPostDeserialize, which then puts a default instance here.
    /// </summary>
    [DtdSerializeField]
    internal KivoAssistanceSettingsDescription _assistanceSettings = new();

    [DtdSerializeField]
    internal KivoShopPromoSettingsDescription _shopPromoSettings = new();

    [DtdSerializeField]
    internal KivoRaceXpSettingsDescription _kivoRacesXpSettings = new();

    [DtdSerializeField]
    internal KivoVIPSettingsDescription _kivoVIPSettings = new();

    /// <summary>
    /// Each vibration builds its intensity curve on the first request and keeps it, so keyframes
    /// that change later have no effect on that curve.
    /// </summary>
    [DtdSerializeField]
    internal KivoHapticFeedbackDescription _hapticFeedback = new();

    /// <summary>
    /// Replaced by a default instance in OnPostDeserialize if it is null, like the assistance
    /// settings.
    /// </summary>
    [DtdSerializeField]
    internal KivoSafetyRatingSettingsDescription _kivoSafetyRatingSettingsDescription = new();

    [DtdSerializeField]
    internal KivoChristmasPassDescription _kivoChristmasPassDescription = new();

    [DtdSerializeField]
    internal KivoESportDescription _kivoESportDescription = new();

    public int UniqueID => _uniqueID;
    public long NextMaintenanceDateUTCTicks => _nextMaintenanceDateUTCTicks;
    public bool TemporarilyDebugDisable => _temporarilyDebugDisable;
    public string OverriddenRootServerAddress => _overriddenRootServerAddress;
    public string OverriddenPingAddress => _overriddenPingAddress;
    public bool SetAIOpponentsAsComputer => _setAIOpponentsAsComputer;
    public bool DisableAiWinningStreak => _disableAiWinningStreak;
    public int RequiredWinCountForRating => _requiredWinCountForRating;
    public float GridStartMinSlowRatio => _gridStartMinSlowRatio;
    public float GridStartMaxSlowRatio => _gridStartMaxSlowRatio;
    /// <summary>
    /// Hands out the stored dictionary itself, as the properties below do with the nested records,
    /// so a change made by a caller changes these settings for everyone.
    /// </summary>
    public Dictionary<SegmentType, List<float>> DuelAIRivalPIOffset => _duelAIRivalPIOffset;
    public KivoCreditsSettingsDescription CreditsSettings => _creditsSettings;
    public KivoRaceDifficultyModifiersDescription RaceDifficultyModifiers => _raceDifficultyModifiers;
    public KivoSingleModeDifficultyDescription SingleModeDifficultyDescription => _singleModeDifficultyDescription;
    public KivoAdsSettingsDescription KivoAdsSettings => _kivoAdsSettings;
    public KivoDuelSettingsDescription KivoDuelSettings => _kivoDuelSettings;
    public KivoEloSystemSettingsDescription KivoEloSystemSettings => _kivoEloSystemSettings;
    public KivoOnBoardingSettingsDescription KivoOnBoardingSettings => _kivoOnBoardingSettings;
    public KivoPlayerProfileSettingsDescription KivoPlayerProfileSettings => _kivoPlayerProfileSettings;
    public KivoTooltipsSettingsDescription KivoTooltipsSettings => _kivoTooltipsSettings;
    /// <summary>
    /// Read this after OnPostDeserialize, which may put a new object in the field.
    /// </summary>
    public KivoAssistanceSettingsDescription KivoAssistanceSettings => _assistanceSettings;
    public KivoShopPromoSettingsDescription ShopPromoSettings => _shopPromoSettings;
    public KivoRaceXpSettingsDescription KivoRacesXpSettings => _kivoRacesXpSettings;
    public KivoVIPSettingsDescription KivoVIPSettings => _kivoVIPSettings;
    public KivoHapticFeedbackDescription HapticFeedback => _hapticFeedback;
    public KivoSafetyRatingSettingsDescription KivoSafetyRatingSettingsDescription => _kivoSafetyRatingSettingsDescription;
    public KivoChristmasPassDescription KivoChristmasPassDescription => _kivoChristmasPassDescription;
    public KivoESportDescription KivoESportDescription => _kivoESportDescription;

    /// <summary>
    /// Passes the hook to two nested records only. Another one that needs it must be added both
    /// here and in OnPostDeserialize.
    /// </summary>
    public void OnPreSerialize(ICatalog catalog)
    {
        // The null checks matter although the types don't allow null: a record that was read but
        // hasn't been through OnPostDeserialize may have null here.
        _assistanceSettings?.OnPreSerialize(catalog);
        _kivoSafetyRatingSettingsDescription?.OnPreSerialize(catalog);
    }

    public void OnPostDeserialize(ICatalog catalog)
    {
        // Creates the record before its hook runs, so defaults go through the same step as data
        // that was read. An existing record is kept, so calling this again replaces nothing.
        _assistanceSettings ??= new KivoAssistanceSettingsDescription();
        _assistanceSettings.OnPostDeserialize(catalog);
        _kivoSafetyRatingSettingsDescription ??= new KivoSafetyRatingSettingsDescription();
        _kivoSafetyRatingSettingsDescription.OnPostDeserialize(catalog);
    }
}
