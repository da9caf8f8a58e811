namespace Zorvik.Localization;

// Selects the language of the built-in texts, once per session.
public static partial class LocalizationTools
{
    private static StaticLanguage _currentLanguage = StaticLanguage.eng;
    private static bool _languageRetrieved;

    static LocalizationTools() => GameLoop.Ended += ResetLanguage;

    /// <summary>Returns a built-in text, or an empty string for an unknown identifier.</summary>
    public static string RetrieveStaticLocalizedString(string identifier)
    {
        TryRetrieveCurrentLanguage();
        return STATIC_LOCALIZED_STRINGS.TryGetValue(identifier, out string[]? texts) ? texts[(int)_currentLanguage] : "";
    }

    /// <summary>Selects the forced language, or else the device's language.</summary>
    public static void TryRetrieveCurrentLanguage()
    {
        if (_languageRetrieved)
            return;
        if (LanguageManager.TryGetInstance is { ForceLanguage: true } manager)
        {
            TrySetCurrentLanguage(manager.ForcedLanguageCode);
            return;
        }
        string code = LanguageManager.GetCurrent3LettersCountryCode();
        TrySetCurrentLanguage(LanguageManager.LANGUAGE_CODE_REMAPPING.GetValueOrDefault(code, code));
    }

    /// <summary>Selects a language, or English if the language has no built-in texts.</summary>
    public static void TrySetCurrentLanguage(string languageCode)
    {
        if (
            languageCode
            is LanguageManager.CHINESE_DEFAULT_CODE
                or LanguageManager.CHINESE_SIMPLIFIED_CODE
                or LanguageManager.CHINESE_TRADITIONAL_CODE
        )
            languageCode = nameof(StaticLanguage.chi);
        _currentLanguage =
            Enum.TryParse(languageCode, out StaticLanguage language) && Enum.IsDefined(language) ? language : StaticLanguage.eng;
        _languageRetrieved = true;
    }

    internal static void ResetLanguage() => _languageRetrieved = false;

    /// <summary>Returns a text like "Updating local data : 3/12".</summary>
    public static string GetNFIsUpdateText(int currentNFIIndex, int totalNFIsToUpdate) =>
        RetrieveStaticLocalizedString("USERMESSAGE_LOCALFILESUPDATE")
            .Replace("%%itemAmount%%", currentNFIIndex.ToString())
            .Replace("%%count%%", totalNFIsToUpdate.ToString());

    /// <summary>Returns the unit for sizes in megabytes.</summary>
    public static string GetLocalizedMb()
    {
        TryRetrieveCurrentLanguage();
        return _currentLanguage == StaticLanguage.fra ? "Mo" : "MB";
    }
}
