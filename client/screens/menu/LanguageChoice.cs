using Zorvik.Localization;

namespace Zorvik.UI;

/// <summary>A drop-down with the languages, each by its own name. Switches to the selected one.</summary>
public sealed class LanguageChoice : Component
{
    [Authored]
    internal DropDown _choice = null!;

    /// <summary>Bound to the drop-down.</summary>
    public void OnChosen(int index) =>
        LanguageManager.Instance.ChangeLanguage(LanguageManager.Instance.AvailableLanguages[index], save: true);

    protected override void OnEnable()
    {
        LanguageManager languages = LanguageManager.Instance;
        _choice.Options = [.. languages.AvailableLanguages.Select(static code => new DropDownOption(GetLanguageName(code)))];
        _choice.SetWithoutNotify(Array.IndexOf(languages.AvailableLanguages, languages.SelectedLanguageCode));
    }

    private static string GetLanguageName(string code) =>
        DatabaseManager.Instance.Database.LocalizationCatalog?.Localizations.GetValueOrDefault(code)?.LocalizedName ?? code;
}
