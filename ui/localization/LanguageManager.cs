namespace Zorvik.Localization;

/// <summary>Replaces a device's language with another one for the game.</summary>
[Storable]
public sealed class LanguageOverride
{
    [Authored]
    internal string _originalLanguage = "";

    [Authored]
    internal string _replacementLanguage = "";

    public string OriginalLanguage => _originalLanguage;
    public string ReplacementLanguage => _replacementLanguage;
}

/// <summary>Selects the game's language and the matching format of numbers and dates.</summary>
public abstract partial class LanguageManager : Singleton<LanguageManager>
{
    public const string LANGUAGE_KEY = "language";

    internal const string English = "eng";

    private static Listeners<Action> _managerCreatedEvent;

    [Authored]
    internal string _defaultLanguageCode = English;

    [Authored]
    internal bool _forceLanguage;

    [Authored]
    internal string _forcedLanguageCode = English;

    /// <summary>The languages that the player may use. All if it is empty.</summary>
    [Authored]
    internal List<string> _whiteList = [];

    [Authored]
    internal OrdinalLocalization? _ordinalNumbers;

    [Authored]
    internal TimeSpanLocalization? _timeSpanUnits;

    [Authored]
    internal DateTimeLocalization? _dateTimeLocHelper;

    [Authored]
    internal UnitsLocalization? _units;

    [Authored]
    internal List<LanguageOverride> _languageOverrides = [];

    private string[] _availableLanguages = [];
    private bool _isLanguageDetected;
    private Listeners<Action<string>> _languageChangedEvent;
    private Listeners<Action> _languageDetectedEvent;
    private Listeners<Action> _managerDestroyedEvent;

    static LanguageManager() => GameLoop.Ended += static () => _managerCreatedEvent = default;

    /// <summary>
    /// Raised once, when the player's language has been selected, not when the manager is created. Objects can subscribe before the manager exists.
    /// </summary>
    public static event Action ManagerCreatedEvent
    {
        add => _managerCreatedEvent.Add(value);
        remove => _managerCreatedEvent.Remove(value);
    }

    public event Action<string> LanguageChangedEvent
    {
        add => _languageChangedEvent.Add(value);
        remove => _languageChangedEvent.Remove(value);
    }

    public event Action LanguageDetectedEvent
    {
        add => _languageDetectedEvent.Add(value);
        remove => _languageDetectedEvent.Remove(value);
    }

    public event Action ManagerDestroyedEvent
    {
        add => _managerDestroyedEvent.Add(value);
        remove => _managerDestroyedEvent.Remove(value);
    }

    /// <summary>A secret of this installation, from which the key of saved games is derived.</summary>
    public static string Identifier
    {
        get
        {
            if (KeyStore.Get(nameof(LanguageManager)) is { } stored)
                return stored;
            string made = Guid.NewGuid().ToString("N");
            KeyStore.Set(nameof(LanguageManager), made);
            return made;
        }
    }

    /// <summary>A three-letter code.</summary>
    public string SelectedLanguageCode { get; internal set; } = English;

    /// <summary>The languages that have texts.</summary>
    public string[] AvailableLanguages => _availableLanguages;
    public bool IsLanguageDetected => _isLanguageDetected;
    public bool ForceLanguage => _forceLanguage;
    public string ForcedLanguageCode => _forcedLanguageCode;
    public OrdinalLocalization? OrdinalNumbers => _ordinalNumbers;
    public TimeSpanLocalization? TimeSpanUnits => _timeSpanUnits;
    public DateTimeLocalization? DateTimeLocHelper => _dateTimeLocHelper;
    public UnitsLocalization? Units => _units;

    /// <summary>Changes the language. All changes go through this method.</summary>
    /// <param name="save">Whether the next launch uses it too.</param>
    public void ChangeLanguage(string languageCode, bool save)
    {
        string code = HandleChineseCodeRemapping(ApplyLanguageRemappings(languageCode), cultureName: "");
        SelectedLanguageCode = code;
        Logger.Log(nameof(LanguageManager), $"Selected language : {code}");
        if (save)
            SaveToPlayerProfile(code);
        LoadTexts(code);
        ApplyCulture(code);
        Fonts.Language = GetFontLanguage(code);
        _languageChangedEvent.Alive?.Invoke(code);
    }

    public static void SaveToPlayerProfile(string code) => StoredPrefsHelper.SetString(LANGUAGE_KEY, code);

    /// <summary>Returns the code of the stored language, or an empty string if there is none.</summary>
    public string LoadFromPlayerProfile() => StoredPrefsHelper.TryGetString(LANGUAGE_KEY, out string code) ? code : "";

    public bool IsLanguageAvailable(string languageCode) => Array.IndexOf(_availableLanguages, languageCode) >= 0;

    public bool IsWhiteListed(string languageCode) => _whiteList.Count == 0 || _whiteList.Contains(languageCode);

    public string ApplyLanguageOverrides(string languageCode)
    {
        LanguageOverride? found = _languageOverrides.Find(entry => entry.OriginalLanguage == languageCode);
        if (found is null)
            return languageCode;
        Logger.Log(
            nameof(LanguageManager),
            $"Found an override language : override {found.OriginalLanguage} with {found.ReplacementLanguage}"
        );
        return found.ReplacementLanguage;
    }

    /// <summary>Selects a language for messages that appear before the player is signed in.</summary>
    public void PrepareLanguage()
    {
        if (!_isLanguageDetected)
            ChangeLanguage(ChooseLanguage(), save: false);
    }

    /// <summary>Selects the language once the player is known.</summary>
    public void AutoDetectLanguage()
    {
        ChangeLanguage(ChooseLanguage(), save: true);
        _isLanguageDetected = true;
        _languageDetectedEvent.Alive?.Invoke();
        _managerCreatedEvent.Alive?.Invoke();
        _managerCreatedEvent = default;
    }

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
    }

    protected override void OnDestroy()
    {
        _managerDestroyedEvent.Alive?.Invoke();
        base.OnDestroy();
    }

    /// <summary>Returns the sorted codes of the languages that have texts.</summary>
    protected abstract string[] FindLanguages();

    /// <summary>Selects the texts of a language.</summary>
    protected abstract void LoadTexts(string languageCode);

    private bool CanUse(string code) => IsLanguageAvailable(code) && IsWhiteListed(code);

    private string ChooseLanguage()
    {
        _availableLanguages = FindLanguages();
        string stored = LoadFromPlayerProfile();
        if (_forceLanguage && CanUse(_forcedLanguageCode))
            return _forcedLanguageCode;
        if (!string.IsNullOrWhiteSpace(stored) && CanUse(stored))
            return stored;

        System.Globalization.CultureInfo culture = GetCurrentCulture();
        string code = culture.ThreeLetterISOLanguageName;
        Logger.Log(nameof(LanguageManager), $"Current culture : {code}");
        code = HandleChineseCodeRemapping(ApplyLanguageOverrides(ApplyLanguageRemappings(code)), culture.Name);
        if (CanUse(code))
            return code;
        Logger.LogWarning(nameof(LanguageManager), "Could not load device language, falling back to English.");
        return _defaultLanguageCode;
    }
}
