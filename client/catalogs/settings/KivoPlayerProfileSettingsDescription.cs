/*
 * Holds catalog values that a new player's profile starts from, together with the limits on names,
 * numbers and flags. The fields carry defaults that stored data can replace, and the properties
 * pass them on unchanged. IsForbiddenName and IsForbiddenNumber test one choice against the
 * forbidden lists and the profanity rules, while GetAllowedNumbers and GetAllowedFlagsCountryCodes
 * build lists of choices. The flags come from the flag database at the time of the call, not from
 * a field here.
 */
using Zorvik.Catalogs;
using Zorvik.Graphics;
using Zorvik.Kivo.Tools;
using Zorvik.Network;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Catalogs.PlayerProfileSettings;

/// <summary>The defaults for new players, and the limits for players' choices.</summary>
public sealed class KivoPlayerProfileSettingsDescription : StoredRecord
{
    /// <summary>The maximum difference between the cups of an AI rival and the player's.</summary>
    [DtdSerializeField]
    internal int _aiCupsPointsOffset = 100;

    [DtdSerializeField]
    internal string _defaultNickname = "PLAYER";

    /// <summary>
    /// Three characters long, which just fits the default of _maxShortNameLength.
    /// </summary>
    [DtdSerializeField]
    internal string _defaultShortName = "PLA";

    [DtdSerializeField]
    internal int _defaultNumber = 22;

    [DtdSerializeField]
    internal int _defaultHelmetUID = 27527;

    /// <summary>Ids of the default banner and badge; -1 if there is none.</summary>
    [DtdSerializeField]
    internal int _defaultGamertagBannerUID = -1;

    [DtdSerializeField]
    internal int _defaultGamertagBadgeUID = -1;

    [DtdSerializeField]
    internal string _defaultFlagCountryCode = "GB";

    [DtdSerializeField]
    internal int _defaultCarModelDescUID = DefaultCustomization.Car;

    [DtdSerializeField]
    internal bool _defaultDebugLog = true;

    [DtdSerializeField]
    internal GraphicsQualityMode _defaultGraphicsQualityMode = GraphicsQualityMode.Medium;

    /// <summary>
    /// Exclusive upper bound: with 100, the highest number that GetAllowedNumbers offers is 99.
    /// </summary>
    [DtdSerializeField]
    internal int _maxPilotNumberExcluded = 100;

    /// <summary>
    /// IsForbiddenName does not look at this limit, so a name's length has to be checked
    /// separately.
    /// </summary>
    [DtdSerializeField]
    internal int _maxNicknameLength = 16;

    [DtdSerializeField]
    internal int _maxShortNameLength = 3;

    /// <summary>The displayed values for a safety rating of 0 and of 1.</summary>
    [DtdSerializeField]
    internal float _minSafetyRatingDisplayValue;

    [DtdSerializeField]
    internal float _maxSafetyRatingDisplayValue = 5f;

    [DtdSerializeField]
    internal ProfanityRules _baseProfanityRules = new();

    /// <summary>
    /// Matching is exact and case-sensitive. Entries only take effect if their length equals
    /// OFFICIAL_SHORT_NAMES_LENGTH, because IsForbiddenName skips the list for names of other
    /// lengths.
    /// </summary>
    [DtdSerializeField]
    internal List<string> _forbiddenShortNames = [];

    [DtdSerializeField]
    internal List<int> _forbiddenNumbers = [];

    [DtdSerializeField]
    internal string _forbiddenValueFilesPath = ""; // Stored; nothing reads it.

    public int AICupsPointsOffset => _aiCupsPointsOffset;
    public string DefaultNickname => _defaultNickname;
    public string DefaultShortName => _defaultShortName;
    public int DefaultNumber => _defaultNumber;
    public int DefaultHelmetUID => _defaultHelmetUID;
    public int DefaultGamertagBannerUID => _defaultGamertagBannerUID;
    public int DefaultGamertagBadgeUID => _defaultGamertagBadgeUID;
    public string DefaultFlagCountryCode => _defaultFlagCountryCode;
    public int DefaultCarModelDescUID => _defaultCarModelDescUID;
    public bool DefaultDebugLog => _defaultDebugLog;
    public GraphicsQualityMode DefaultGraphicsQualityMode => _defaultGraphicsQualityMode;
    public int MaxPilotNumberExcluded => _maxPilotNumberExcluded;
    public int MaxNicknameLength => _maxNicknameLength;
    public int MaxShortNameLength => _maxShortNameLength;
    public float MinSafetyRatingDisplayValue => _minSafetyRatingDisplayValue;
    public float MaxSafetyRatingDisplayValue => _maxSafetyRatingDisplayValue;
    public ProfanityRules BaseProfanityRules => _baseProfanityRules;
    /// <summary>
    /// Returns the stored list itself, so changes by a caller also change what IsForbiddenName
    /// rejects.
    /// </summary>
    public List<string> ForbiddenShortNames => _forbiddenShortNames;
    public List<int> ForbiddenNumbers => _forbiddenNumbers;

    /// <summary>The countries whose flags players may show.</summary>
    public List<string> AllowedFlagsCountryCodes => GetAllowedFlagsCountryCodes();

    /// <summary>Returns whether the name violates the profanity rules or is the short name of an official driver.</summary>
    public bool IsForbiddenName(string name) =>
        (name.Length == KivoConstants.OFFICIAL_SHORT_NAMES_LENGTH && _forbiddenShortNames.Contains(name))
        || !_baseProfanityRules.IsNameAllowed(name);

    /// <summary>
    /// Zero and negative numbers are forbidden without being listed.
    /// </summary>
    public bool IsForbiddenNumber(int number) => number < 1 || _forbiddenNumbers.Contains(number);

    /// <summary>
    /// The second argument of Range is a count, and a negative one throws. Except drops the listed
    /// numbers and keeps ascending order: forbidding 7 makes 8 follow 6. Each call builds a new
    /// list.
    /// </summary>
    public List<int> GetAllowedNumbers() => [.. Enumerable.Range(0, _maxPilotNumberExcluded).Except(_forbiddenNumbers)];

    /// <summary>
    /// Gives an empty list while the flag database or its flags are null. Distinct keeps one entry
    /// where several flags share a country code. The AllowedFlagsCountryCodes property repeats this
    /// work on each read, so keep the result when looping.
    /// </summary>
    public List<string> GetAllowedFlagsCountryCodes() =>
        [.. (DatabaseManager.Instance.FlagDatabase?.Flags ?? []).Select(static flag => flag.CountryCode).Distinct()];
}
