/// <summary>Holds the developers' switches. Ask it at each use: the asset may be replaced.</summary>
public sealed class DunvikDebugManager : TrueSingleton<DunvikDebugManager>
{
    private static readonly string DunvikDebugSettingsFilename = nameof(DunvikDebugSettings);

    private DunvikDebugSettings? _debugSettings;

    /// <summary>The shipped asset, else one with every switch at its default.</summary>
    public DunvikDebugSettings DebugSettings
    {
        get => _debugSettings != null ? _debugSettings : Reload();
        set => _debugSettings = value;
    }

    public DunvikDebugSettings Reload()
    {
        if (_debugSettings == null) _debugSettings = Resources.Load<DunvikDebugSettings>(DunvikDebugSettingsFilename);
        if (_debugSettings == null) _debugSettings = DataAsset.Create<DunvikDebugSettings>();
        return _debugSettings;
    }

    /// <summary>The car that everybody has, for races that were started without one.</summary>
    public QuorProfile.QuorVehicleProfile? CreateDefaultRaceProfile() => new VehicleProfileGeneratorSettings().GenerateProfile();
}
