using Zorvik.Localization;

namespace Vehicle;

internal static class CatalogTexts
{
    /// <summary>The text for a key; none when the player's language has no such text.</summary>
    public static string? Find(string key) => DatabaseManager.TryGetInstance?.GetCatalog<LocalizationCatalog>() is { } texts
        && texts.HasString(key) ? texts.GetString(key) : null;
}
