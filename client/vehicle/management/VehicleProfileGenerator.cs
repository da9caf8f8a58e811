using QuorProfile;

/// <summary>Generates cars according to its settings.</summary>
public sealed class VehicleProfileGenerator : DataAsset
{
    [Authored]
    internal VehicleProfileGeneratorSettings _instance = new();

    public VehicleProfileGeneratorSettings Instance => _instance;

    /// <inheritdoc cref="VehicleProfileGeneratorSettings.GenerateProfile"/>
    public QuorVehicleProfile? GenerateProfile() => _instance.GenerateProfile();

    public QuorVehicleProfile? GenerateRandomProfile() => _instance.GenerateRandomProfile();
}

/// <summary>Generates a car for each of several settings.</summary>
public sealed class VehicleProfileGeneratorDatabase : DataAsset
{
    [Authored]
    internal List<VehicleProfileGeneratorSettings> _profileList = [];

    public List<VehicleProfileGeneratorSettings> ProfileList => _profileList;

    public List<QuorVehicleProfile?> GenerateAllProfiles() => _profileList.ConvertAll(static settings => settings.GenerateRandomProfile());
}
