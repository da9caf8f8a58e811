using Database;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Catalogs.GameSettings;

public sealed class KivoGameSettingsCatalogData : IDatabaseData
{
    [DtdSerializeField] internal KivoGameSettingsDescription? _description;

    public KivoGameSettingsDescription? Description { get => _description; set => _description = value; }

    public Type GetCatalogType() => typeof(KivoGameSettingsCatalog);
    public void OnPreSerialize(ICatalog catalog) => _description?.OnPreSerialize(catalog);
    public void OnPostDeserialize(ICatalog catalog) => _description?.OnPostDeserialize(catalog);
}

/// <summary>The game-wide settings of the series.</summary>
public sealed partial class KivoGameSettingsCatalog : ICatalog<KivoGameSettingsCatalogData>
{
    public KivoGameSettingsDescription? Description { get => _data.Description; set => _data.Description = value; }

    public bool HasDescription() => Description is not null;
    public void SetDescription(KivoGameSettingsDescription desc) => Description = desc;
    public bool RemoveDescription(KivoGameSettingsDescription desc) => RemoveDescription(desc.UniqueID);

    /// <summary>Drops the settings if they are the ones with this number.</summary>
    public bool RemoveDescription(int uniqueID)
    {
        if (Description?.UniqueID != uniqueID) return false;
        Description = null;
        return true;
    }

    public override void Clear()
    {
        Description = null;
        IsCatalogLoaded = false;
    }

    public override IFileCategory[] GetFileCategories() => [IFileCategory.KivoGameSettings];
}
