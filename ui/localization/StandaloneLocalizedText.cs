namespace Zorvik.Localization;

/// <summary>A text with its own translations, for screens that appear before any texts are loaded.</summary>
public sealed class StandaloneLocalizedText : Component
{
    private const string ENGLISH_ISO_LANGUAGE_NAME = "eng";

    [Authored]
    internal Loc[] _localizations = [];

    [Authored]
    internal Label? _richText;

    /// <summary>Used if there is no rich text.</summary>
    [Authored]
    internal PlainText? _engineText;

    [Authored]
    internal bool _debugMode;

    private string _languageCode = "";

    [Storable]
    public sealed class Loc
    {
        [Authored]
        internal string _text = "";

        [Authored]
        internal string _languageCode = "";

        public string Text => _text;
        public string LanguageCode => _languageCode;
    }

    /// <summary>The text in the current language, or else in English.</summary>
    public string LocalizedText
    {
        get
        {
            if (string.IsNullOrWhiteSpace(_languageCode))
                return "";
            if (FindLoc(_languageCode) is { } found)
                return found.Text;
            if (_debugMode)
                Logger.LogWarning(nameof(StandaloneLocalizedText), $"Failed to load language with code : {_languageCode}");
            return FindLoc(ENGLISH_ISO_LANGUAGE_NAME)?.Text ?? "";
        }
    }

    public string Text
    {
        get => Target is { } target ? target.Text : "";
        set
        {
            if (Target is { } target)
                target.Text = value;
        }
    }

    private TextGraphic? Target => _richText != null ? _richText : _engineText.Alive;

    public static string DetectLanguage() =>
        LanguageManager.TryGetInstance is { } manager ? manager.SelectedLanguageCode : LanguageManager.GetCurrent3LettersCountryCode();

    public Loc? FindLoc(string languageCode) => Array.Find(_localizations, entry => entry.LanguageCode == languageCode);

    /// <summary>Returns whether there is an English text.</summary>
    public bool CheckIntegrity()
    {
        if (FindLoc(ENGLISH_ISO_LANGUAGE_NAME) is not null)
            return true;
        Logger.LogWarning(nameof(StandaloneLocalizedText), "No localization defined for English (language code : eng).");
        return false;
    }

    public void SelectLocalization(string languageCode)
    {
        _languageCode = LanguageManager.LANGUAGE_CODE_REMAPPING.GetValueOrDefault(languageCode, languageCode);
        Text = LocalizedText;
    }

    public void OnLanguageChanged(string languageCode) => SelectLocalization(languageCode);

    protected override void OnFirstFrame()
    {
        if (!CheckIntegrity())
        {
            Enabled = false;
            return;
        }
        SelectLocalization(DetectLanguage());
        if (LanguageManager.HasInstance)
            LanguageManager.Instance.LanguageChangedEvent += OnLanguageChanged;
        else
            LanguageManager.ManagerCreatedEvent += OnManagerCreated;
    }

    protected override void OnDestroy()
    {
        LanguageManager.ManagerCreatedEvent -= OnManagerCreated;
        if (LanguageManager.HasInstance)
            LanguageManager.Instance.LanguageChangedEvent -= OnLanguageChanged;
    }

    private void OnManagerCreated()
    {
        LanguageManager.ManagerCreatedEvent -= OnManagerCreated;
        LanguageManager.Instance.LanguageChangedEvent += OnLanguageChanged;
        SelectLocalization(LanguageManager.Instance.SelectedLanguageCode);
    }
}
