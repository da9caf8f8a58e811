using Database;
using Zorvik.Localization;

namespace Zorvik.Tests.Localization;

/// <summary>A loaded catalog of texts, in a database of its own.</summary>
internal static class TestTexts
{
    public static LocalizationCatalog Load(params (string Identifier, string Text)[] english)
    {
        var catalog = DataAsset.Create<LocalizationCatalog>();
        Add(catalog, "eng", english);
        catalog.IsCatalogLoaded = true;
        DatabaseManager manager = new SceneObject("database").AddComponent<DatabaseManager>();
        manager.Catalogs.Add(catalog);
        return catalog;
    }

    public static void Add(LocalizationCatalog catalog, string language, params (string Identifier, string Text)[] texts)
    {
        var localization = new Zorvik.Localization.Localization(catalog.Localizations.Count + 1, language);
        foreach ((string identifier, string text) in texts)
            localization.Strings[identifier] = text;
        catalog.AddLocalization(language, localization);
    }
}
