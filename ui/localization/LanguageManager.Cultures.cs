using System.Globalization;

namespace Zorvik.Localization;

// The game's language codes, and each language's format of numbers and dates.
public abstract partial class LanguageManager
{
    public const string CHINESE_TRADITIONAL_CODE = "zht";
    public const string CHINESE_SIMPLIFIED_CODE = "zhs";

    /// <summary>The platforms' code for both kinds of Chinese.</summary>
    public const string CHINESE_DEFAULT_CODE = "zho";

    /// <summary>The languages for which <see cref="LocalizedSceneObjectSelector"/> creates objects.</summary>
    public static readonly string[] LANGUAGE_CODES =
    [
        "spa",
        "ita",
        "rus",
        "jpn",
        "tur",
        "bra",
        "prt",
        "kor",
        "fra",
        English,
        "ger",
        CHINESE_TRADITIONAL_CODE,
        CHINESE_SIMPLIFIED_CODE,
    ];

    /// <summary>Maps the platform's language codes to the game's.</summary>
    public static readonly Dictionary<string, string> LANGUAGE_CODE_REMAPPING = new()
    {
        ["deu"] = "ger",
        ["ces"] = "cze",
        ["ell"] = "gre",
        ["fre"] = "fra",
        ["dut"] = "nld",
        ["por"] = "prt",
        ["bra"] = "bra",
    };

    public static readonly Dictionary<string, string> CHINESE_CODES = new()
    {
        ["zh-Hans"] = CHINESE_SIMPLIFIED_CODE,
        ["zh"] = CHINESE_SIMPLIFIED_CODE,
        ["zh-CN"] = CHINESE_SIMPLIFIED_CODE,
        ["zh-SG"] = CHINESE_SIMPLIFIED_CODE,
        ["zh-Hant"] = CHINESE_TRADITIONAL_CODE,
        ["zh-HK"] = CHINESE_TRADITIONAL_CODE,
        ["zh-MO"] = CHINESE_TRADITIONAL_CODE,
        ["zh-TW"] = CHINESE_TRADITIONAL_CODE,
    };

    private static readonly CultureInfo DEFAULT_CULTURE = CultureInfo.CurrentCulture;

    /// <summary>The cultures for the game's language codes. For other codes, the first matching culture of the platform is used.</summary>
    private static readonly Dictionary<string, string> _cultures = new()
    {
        [English] = "en-US",
        ["fra"] = "fr-FR",
        ["fre"] = "fr-FR",
        ["ger"] = "de-DE",
        ["deu"] = "de-DE",
        ["spa"] = "es-ES",
        ["ita"] = "it-IT",
        ["rus"] = "ru-RU",
        ["jpn"] = "ja-JP",
        ["tur"] = "tr-TR",
        ["kor"] = "ko-KR",
        ["prt"] = "pt-PT",
        ["por"] = "pt-PT",
        ["bra"] = "pt-BR",
        ["cze"] = "cs-CZ",
        ["ces"] = "cs-CZ",
        ["gre"] = "el-GR",
        ["ell"] = "el-GR",
        ["nld"] = "nl-NL",
        ["dut"] = "nl-NL",
        [CHINESE_SIMPLIFIED_CODE] = "zh-CN",
        [CHINESE_TRADITIONAL_CODE] = "zh-TW",
    };

    [ThreadStatic]
    private static Stack<CultureInfo>? _culturesToRestore;

    public string ApplyLanguageRemappings(string languageCode) => LANGUAGE_CODE_REMAPPING.GetValueOrDefault(languageCode, languageCode);

    /// <summary>
    /// Replaces the platforms' code for Chinese by the code for simplified or traditional Chinese, depending on the culture. Returns other codes
    /// unchanged.
    /// </summary>
    public static string HandleChineseCodeRemapping(string languageCode, string cultureName) =>
        languageCode == CHINESE_DEFAULT_CODE ? CHINESE_CODES.GetValueOrDefault(cultureName, CHINESE_SIMPLIFIED_CODE) : languageCode;

    /// <summary>Uses a language's format for numbers and dates from now on.</summary>
    public void ApplyCulture(string languageCode)
    {
        if (Find(languageCode, isNeutral: false) is not { } culture)
        {
            Logger.Log(nameof(LanguageManager), $"Could not found specific culture for : {languageCode}");
            return;
        }
        CultureInfo.CurrentCulture = culture;
        Logger.Log(nameof(LanguageManager), $"Applying the following culture : {culture.Name} - {culture.DisplayName}");
    }

    /// <summary>Returns a language's format of numbers and dates. The object is shared, so don't modify it.</summary>
    public static CultureInfo FindSpecificCulture(string threeLetterISOCode) => FindCulture(threeLetterISOCode, isNeutral: false);

    /// <summary>Returns the culture without a country.</summary>
    public static CultureInfo FindNeutralCulture(string threeLetterISOCode) => FindCulture(threeLetterISOCode, isNeutral: true);

    /// <summary>Returns the culture of the device's language.</summary>
    public static CultureInfo GetCurrentCulture() => GetCultureInfo(Device.Language);

    public static string GetCurrent2LettersCountryCode() => GetCurrentCulture().TwoLetterISOLanguageName.ToUpperInvariant();

    public static string GetCurrent3LettersCountryCode() => GetCurrentCulture().ThreeLetterISOLanguageName.ToLowerInvariant();

    /// <summary>
    /// Switches to the US format of numbers and dates, for texts that programs read. Call <see cref="RestoreCurrentCulture"/> in a finally block.
    /// </summary>
    public static void SwitchToUSCulture()
    {
        _culturesToRestore ??= [];
        _culturesToRestore.Push(CultureInfo.CurrentCulture);
        CultureInfo.CurrentCulture = CultureInfo.GetCultureInfo("en-US");
    }

    /// <summary>Restores the previous culture.</summary>
    public static void RestoreCurrentCulture()
    {
        if (_culturesToRestore is { Count: > 0 } cultures)
            CultureInfo.CurrentCulture = cultures.Pop();
    }

    private static CultureInfo FindCulture(string code, bool isNeutral) => Find(code, isNeutral) ?? DEFAULT_CULTURE;

    private static CultureInfo? Find(string code, bool isNeutral)
    {
        if (_cultures.TryGetValue(code, out string? name))
        {
            CultureInfo culture = CultureInfo.GetCultureInfo(name);
            return isNeutral ? culture.Parent : culture;
        }
        return Array.Find(CultureInfo.GetCultures(isNeutral ? CultureTypes.NeutralCultures : CultureTypes.SpecificCultures), culture =>
            culture.ThreeLetterISOLanguageName == code
        );
    }

    /// <summary>Finds a culture by the English name of its language.</summary>
    private static CultureInfo GetCultureInfo(string englishName) =>
        englishName switch
        {
            "ChineseSimplified" => CultureInfo.GetCultureInfo("zh-CN"),
            "ChineseTraditional" or "Chinese" => CultureInfo.GetCultureInfo("zh-TW"),
            _ => Array.Find(CultureInfo.GetCultures(CultureTypes.AllCultures), culture => culture.EnglishName == englishName)
                ?? DEFAULT_CULTURE,
        };

    /// <summary>Returns the language that determines the shape of Chinese characters. The default is Japanese.</summary>
    private static string GetFontLanguage(string code) =>
        code switch
        {
            "kor" => "ko",
            CHINESE_SIMPLIFIED_CODE => "zh",
            CHINESE_TRADITIONAL_CODE => "zh-Hant",
            _ => "ja",
        };
}
