using Zorvik.Localization;

namespace Vehicle;

internal static class CatalogTexts
{
    /// <summary>Returns the text for a key, or null if there is none in the player's language.</summary>
    public static string? Find(string key) =>
        DatabaseManager.TryGetInstance?.GetCatalog<LocalizationCatalog>() is { } texts && texts.HasString(key)
            ? texts.GetString(key)
            : null;
}
