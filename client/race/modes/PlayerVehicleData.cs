using QuorProfile;
using Zorvik.Common.Player;
using Zorvik.Inputs;

namespace RaceData;

/// <summary>A player's car and controls.</summary>
public sealed class PlayerVehicleData(QuorVehicleProfile? vehicleProfile, InputDevice deviceRelated, PlayerControls playerControls)
{
    /// <summary>Creates the data of a player with the main device and the controls from the settings.</summary>
    public PlayerVehicleData(QuorVehicleProfile? vehicleProfile)
        : this(vehicleProfile, InputManager.MainDevice, new PlayerControls(GameManager.Instance.PlayerProfile!.SettingsProfile)) { }

    public QuorVehicleProfile? VehicleProfile { get; } = vehicleProfile;
    public InputDevice DeviceRelated { get; } = deviceRelated;
    public PlayerControls PlayerControls { get; } = playerControls;
}
