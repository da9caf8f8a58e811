using Zorvik.Localization;

namespace Zorvik.UI;

/// <summary>Fills a drop-down with the game's languages, each in its own words, and switches to the chosen one.</summary>
public sealed class LanguageChoice : Component
{
    [Authored] internal DropDown _choice = null!;

    /// <summary>Bound to the drop-down.</summary>
    public void OnChosen(int index) =>
        LanguageManager.Instance.ChangeLanguage(LanguageManager.Instance.AvailableLanguages[index], save: true);

    protected override void OnEnable()
    {
        LanguageManager languages = LanguageManager.Instance;
        _choice.Options = [.. languages.AvailableLanguages.Select(code => new DropDownOption(NameOf(languages, code)))];
        _choice.SetWithoutNotify(Array.IndexOf(languages.AvailableLanguages, languages.SelectedLanguageCode));
    }

    private static string NameOf(LanguageManager languages, string code) =>
        languages.Catalog?.Localizations.TryGetValue(code, out Localization.Localization? found) == true ? found.LocalizedName : code;
}
