/*
 * Keeps the game's general settings as a single optional record, not as a collection. The data
 * class holds the record and passes the serialization hooks on to it, while the catalog reads and
 * replaces it through _data. ReadDescription has to run before RaiseLoadedEvent, which copies the
 * server addresses from the record to the stored preferences.
 */
using Database;
using Zorvik.Kivo.Tools;
using Zorvik.Network;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Catalogs.GameSettings;

public sealed class KivoGameSettingsCatalogData : IDatabaseData
{
    [DtdSerializeField]
    internal KivoGameSettingsDescription? _description;

    public KivoGameSettingsDescription? Description
    {
        get => _description;
        set => _description = value;
    }

    public Type GetCatalogType() => typeof(KivoGameSettingsCatalog);

    public void OnPreSerialize(ICatalog catalog) => _description?.OnPreSerialize(catalog);

    public void OnPostDeserialize(ICatalog catalog) => _description?.OnPostDeserialize(catalog);
}

/// <summary>The game's general settings, for example for duels, advertisements and the tutorial.</summary>
public sealed partial class KivoGameSettingsCatalog
    : ICatalog<KivoGameSettingsCatalog, KivoGameSettingsCatalogData, KivoGameSettingsCatalogBuilder>
{
    public KivoGameSettingsDescription? Description
    {
        get => _data.Description;
        set => _data.Description = value;
    }

    public bool HasDescription() => Description is not null;

    public void SetDescription(KivoGameSettingsDescription desc) => Description = desc;

    public bool RemoveDescription(KivoGameSettingsDescription desc) => RemoveDescription(desc.UniqueID);

    /// <summary>Removes the settings if they have this id.</summary>
    public bool RemoveDescription(int uniqueID)
    {
        // Without settings the left side is null, which differs from any id, so the method returns
        // false here too.
        if (Description?.UniqueID != uniqueID)
            return false;
        Description = null;
        return true;
    }

    public override void Clear()
    {
        // Drops the settings but leaves the addresses that StoreAddress has already saved.
        Description = null;
        IsCatalogLoaded = false;
    }

    public override IFileCategory[] GetFileCategories() => [IFileCategory.KivoGameSettings];

    /// <summary>Stores the server addresses from the settings for the next connection, then raises the event.</summary>
    public override void RaiseLoadedEvent()
    {
        if (Description is null)
            Logger.LogWarning(nameof(KivoGameSettingsCatalog), "Catalog description is not loaded yet: something wrong happened!");
        else
        {
            StoreAddress(KivoConstants.OVERRIDDEN_ROOT_SERVER_ADDRESS, Description.OverriddenRootServerAddress);
            StoreAddress(KivoConstants.OVERRIDDEN_PING_ADDRESS, Description.OverriddenPingAddress);
        }
        // Runs even if the settings are missing, so listeners must expect Description to be null.
        base.RaiseLoadedEvent();
    }

    internal void ReadDescription(KivoGameSettingsDescription desc)
    {
        // The hook comes first because it fills in missing nested settings before the record can
        // be reached through Description.
        desc.OnPostDeserialize(this);
        Description = desc;
    }

    private static void StoreAddress(string key, string address)
    {
        // An empty address means that there is no replacement; the key keeps the value it had.
        if (string.IsNullOrEmpty(address))
            return;
        if (ServiceAddress.IsKnown(address))
            StoredPrefsHelper.SetString(key, address);
        else
            Logger.LogError(nameof(KivoGameSettingsCatalog), $"The settings contain an unknown server : {address}");
    }
}
