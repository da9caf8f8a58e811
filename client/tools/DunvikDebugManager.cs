using QuorProfile;
using SeasonalContent;
using Vehicle;

/// <summary>Provides the developers' settings. Read them at each use, because the asset may be replaced.</summary>
public sealed class DunvikDebugManager : TrueSingleton<DunvikDebugManager>
{
    private static readonly string DunvikDebugSettingsFilename = nameof(DunvikDebugSettings);

    private DunvikDebugSettings? _debugSettings;

    /// <summary>The shipped asset, or default settings if there is none.</summary>
    public DunvikDebugSettings DebugSettings
    {
        get => _debugSettings.Alive ?? Reload();
        set => _debugSettings = value;
    }

    public DunvikDebugSettings Reload()
    {
        TryRetrieveDebugSettingsOnDisk();
        return _debugSettings!;
    }

    /// <summary>Returns a car for races that were started without one.</summary>
    public QuorVehicleProfile? CreateDefaultRaceProfile()
    {
        if (DebugSettings.DefaultVehicleProfile is { } generator)
            return generator.GenerateRandomProfile();
        Log.Warning(
            "[DunvikDebugManager] CreateDefaultRaceProfile is being called but there is no DefaultVehicleProfile set in the debug settings. "
                + "Trying to default to first model available."
        );
        if (DatabaseManager.TryGetInstance?.GetCatalog<Catalog>() is not { } catalog)
            Log.Error("[DunvikDebugManager] CreateDefaultRaceProfile is being called but there is no Vehicle Catalog.");
        else if (catalog.Models.FirstOrDefault() is { } first)
            return first.CreateDefaultProfile(randomPaint: true);
        else
            Log.Error("[DunvikDebugManager] No description found ! We cannot make magic here.");
        return null;
    }

    /// <summary>Returns the phases that the debug settings force to be open, or null if the content follows its dates.</summary>
    public List<SeasonalContentAgent>? FindActiveSeasonalAgents(ISeasonalContentDescription seasonalContenDescription)
    {
        List<SeasonalContentAgent>? found = null;
        foreach (DunvikDebugSettings.DebugSeasonalContentAgent forced in DebugSettings.ActiveSeasonalAgents)
        {
            if (forced.SeasonalContentUid != seasonalContenDescription.UniqueID)
                continue;
            if (seasonalContenDescription.GetAgent(forced.SeasonalContentPhase) is { Count: > 0 } agents)
                (found ??= []).AddRange(agents);
        }
        return found;
    }

    private void TryRetrieveDebugSettingsOnDisk()
    {
        if (_debugSettings == null)
            _debugSettings = Resources.Load<DunvikDebugSettings>(DunvikDebugSettingsFilename);
        if (_debugSettings == null)
            _debugSettings = DataAsset.Create<DunvikDebugSettings>();
    }

    protected override void OnNullify()
    {
        if (_debugSettings is { IsStoredAsset: true } stored && stored != null)
            Resources.Unload(stored);
        _debugSettings = null;
        base.OnNullify();
    }
}
