namespace Zorvik.Localization;

/// <summary>Reads the texts of a language from its file.</summary>
public sealed partial class LocalizationCatalogBuilder : ICatalogBuilder<LocalizationCatalog, LocalizationCatalogBuilder>;
