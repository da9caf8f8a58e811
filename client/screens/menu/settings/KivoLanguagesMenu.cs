using Zorvik.Localization;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>A button for each language, with the language's own name.</summary>
public sealed class KivoLanguagesMenu : Component
{
    private const string LANGUAGE_NAME_UID = "COMMON_LOCALIZED_LANGUAGE_NAME";
    private const int ButtonsPerRow = 4;

    /// <summary>Template for the buttons, whose colours show which language is selected.</summary>
    [Authored]
    internal SwapableColorButton _templateButton = null!;

    [Authored]
    internal UiRect _root = null!;

    /// <summary>Template for each row of buttons.</summary>
    [Authored]
    internal HorizontalLayout? _horizontalLayout;

    /// <summary>Shows the name of the current language outside this menu.</summary>
    [Authored]
    internal Label? _panelButtonText;

    private readonly List<ButtonContainer> _buttons = [];
    private readonly List<HorizontalLayout> _rows = [];
    private string[] _availableLanguages = [];
    private int _currentLanguageButtonIndex = -1;

    public void Init()
    {
        if (_horizontalLayout == null)
            return;
        ClearButtons();
        LanguageManager languages = LanguageManager.Instance;
        LocalizationCatalog? catalog = DatabaseManager.Instance.Database.LocalizationCatalog;
        _availableLanguages = languages.AvailableLanguages;
        foreach (string code in _availableLanguages)
        {
            if (!languages.IsWhiteListed(code))
                continue;
            if (_buttons.Count % ButtonsPerRow == 0)
                _rows.Add(Copy(_horizontalLayout, _root));
            Zorvik.Localization.Localization? texts = catalog?.Localizations.GetValueOrDefault(code);
            SwapableColorButton button = Copy(_templateButton, _rows[^1].Transform);
            string name = texts?.LocalizedName ?? code;
            button._text!.Text = texts?.HasString(LANGUAGE_NAME_UID) == true ? texts.GetString(LANGUAGE_NAME_UID) : name;
            _buttons.Add(new ButtonContainer(button, code, name, this));
            if (code == languages.SelectedLanguageCode)
                Select(_buttons.Count - 1);
        }
    }

    public void ClearButtons()
    {
        foreach (ButtonContainer container in _buttons)
            container.Clear();
        foreach (HorizontalLayout row in _rows)
            if (row != null)
                Destroy(row.SceneObject);
        _buttons.Clear();
        _rows.Clear();
        _currentLanguageButtonIndex = -1;
    }

    /// <param name="code">Code of a language that has a button in this menu.</param>
    public void ChangeLanguage(string code)
    {
        if (_currentLanguageButtonIndex >= 0)
            _buttons[_currentLanguageButtonIndex].Show(false);
        Select(_buttons.FindIndex(container => container.LanguageCode == code));
        LanguageManager.Instance.ChangeLanguage(code, save: true);
    }

    protected override void OnFirstFrame()
    {
        _templateButton.SceneObject.SetActive(false);
        Init();
    }

    protected override void OnDestroy() => ClearButtons();

    private static T Copy<T>(T template, Transform parent)
        where T : Component
    {
        T copy = Clone(template, parent);
        copy.SceneObject.SetActive(true);
        return copy;
    }

    private void Select(int index)
    {
        _currentLanguageButtonIndex = index;
        _buttons[index].Show(true);
        if (_panelButtonText != null)
            _panelButtonText.Text = _buttons[index].LocalizedLanguage;
    }

    /// <summary>The button that selects a language.</summary>
    private readonly struct ButtonContainer
    {
        private readonly SwapableColorButton _button;
        private readonly KivoLanguagesMenu _menu;

        public ButtonContainer(SwapableColorButton button, string languageCode, string localizedLanguage, KivoLanguagesMenu menu)
        {
            _button = button;
            _menu = menu;
            LanguageCode = languageCode;
            LocalizedLanguage = localizedLanguage;
            _button.Button!.Clicked.AddListener(OnClicked);
        }

        public string LanguageCode { get; }
        public string LocalizedLanguage { get; }

        public void Show(bool isSelected) => _button.Selected(isSelected);

        public void Clear()
        {
            if (_button != null)
                _button.Button?.Clicked.RemoveAllListeners();
        }

        private void OnClicked() => _menu.ChangeLanguage(LanguageCode);
    }
}
