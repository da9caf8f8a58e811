using QuorProfile;
using Zorvik.Common.Player;
using Zorvik.Inputs;

namespace RaceData;

/// <summary>The car of one player, and what he drives it with.</summary>
public sealed class PlayerVehicleData(QuorVehicleProfile? vehicleProfile, InputDevice deviceRelated, PlayerControls playerControls)
{
    /// <summary>A player who drives with the main device, as his settings say.</summary>
    public PlayerVehicleData(QuorVehicleProfile? vehicleProfile)
        : this(vehicleProfile, InputManager.MainDevice, new PlayerControls(GameManager.Instance.PlayerProfile!.SettingsProfile))
    {
    }

    public QuorVehicleProfile? VehicleProfile { get; } = vehicleProfile;
    public InputDevice DeviceRelated { get; } = deviceRelated;
    public PlayerControls PlayerControls { get; } = playerControls;
}
