using Database;
using Zorvik.Serialization;

namespace Zorvik.Localization;

/// <summary>The languages by code.</summary>
public sealed class LocalizationCatalogData : IDatabaseData
{
    [DtdSerializeField]
    internal Dictionary<string, Localization> _localizations = [];

    public Dictionary<string, Localization> Localizations
    {
        get => _localizations;
        set => _localizations = value;
    }

    public Type GetCatalogType() => typeof(LocalizationCatalog);

    public void OnPreSerialize(ICatalog catalog) { }

    public void OnPostDeserialize(ICatalog catalog) { }
}

/// <summary>The texts of all languages, and which language is selected.</summary>
public sealed partial class LocalizationCatalog : ICatalog<LocalizationCatalog, LocalizationCatalogData, LocalizationCatalogBuilder>
{
    private string _selectedLanguageCode = LanguageManager.English;
    private string[] _loadedLanguages = [];

    public Dictionary<string, Localization> Localizations => _data.Localizations;
    public string SelectedLanguageCode => _selectedLanguageCode;

    /// <summary>The codes of the loaded languages. The array is the same until the languages change.</summary>
    public string[] LoadedLanguages
    {
        get
        {
            if (!Localizations.Keys.SequenceEqual(_loadedLanguages))
                _loadedLanguages = [.. Localizations.Keys];
            return _loadedLanguages;
        }
    }

    public Localization? CurrentLocalization => Localizations.GetValueOrDefault(_selectedLanguageCode);

    /// <summary>
    /// Selects a language. The running game loads the texts of all languages with its database. If the game isn't running, this method loads them.
    /// </summary>
    public void LoadLanguage(string languageCode)
    {
        _selectedLanguageCode = languageCode;
        if (GameLoop.IsRunning)
            return;
        var loading = new ParallelAsyncOperations { AllowSceneActivation = true };
        loading.AddOperation(CreateLoadingOperation(null, LoadingType.Full));
        loading.Execute();
    }

    /// <summary>Returns whether the selected language is loaded.</summary>
    public bool IsLoaded() => HasLocalisation(_selectedLanguageCode);

    public bool HasLocalisation(string language) => Localizations.ContainsKey(language);

    public void AddLocalization(string language, Localization loc) => Localizations.Add(language, loc);

    public void RemoveLocalization(string language) => Localizations.RemoveInOrder(language);

    public void RemoveLocalization(int uniqueId) => TryRemoveLocalization(uniqueId);

    /// <summary>Adds a language, or replaces the one with the same code.</summary>
    internal void SetLocalization(Localization loc) => Localizations[loc.LanguageCode] = loc;

    internal bool TryRemoveLocalization(int uniqueId)
    {
        Localization? found = Localizations.FindValue(localization => localization.UniqueID == uniqueId);
        return found is not null && Localizations.RemoveInOrder(found.LanguageCode);
    }

    public bool HasString(string uniqueId) => CurrentLocalization?.HasString(uniqueId) == true;

    public string GetString(string uniqueId) => CurrentLocalization?.GetString(uniqueId) ?? "";

    /// <summary>Removes the texts but keeps the languages.</summary>
    public override void Clear()
    {
        foreach (Localization localization in Localizations.Values)
            localization.Clear();
        IsCatalogLoaded = false;
    }

    public override void RaiseLoadedEvent()
    {
        base.RaiseLoadedEvent();
        LocalizedStringsManager.Instance.OnTextsLoaded();
    }

    public override IFileCategory[] GetFileCategories() => [IFileCategory.Localization];
}
