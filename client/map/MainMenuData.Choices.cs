using QuorProfile;
using Zorvik.Inputs;

// Choices of players, race settings and championship standings. Menus write these fields directly.
public sealed partial class MainMenuData
{
    public sealed class PlayerInformationsContainer
    {
        /// <summary>The player's device, which may be disconnected. null if another player has taken it over.</summary>
        public InputDevice? _inputdevice;

        /// <summary>The chosen car from the menu's list. Races use a copy of it.</summary>
        public QuorVehicleProfile? _vehicleProfile;
        public PlayerControls? _playerControls;

        /// <summary>The player's number in a championship. It doesn't change when other players leave.</summary>
        internal int _championshipNumber = -1;

        private bool _hasSubstituteKeys;

        /// <summary>Whether the player's own device is connected. Keys that replace a gamepad don't count.</summary>
        internal bool HasDevice => _inputdevice is { IsAttached: true } && !_hasSubstituteKeys;

        /// <summary>
        /// Sets the player's device. If this is a keyboard that replaces a lost gamepad, <see cref="HasDevice"/> is false until the player gets
        /// another device.
        /// </summary>
        internal void AssignDevice(InputDevice device)
        {
            if (device != _inputdevice)
            {
                _inputdevice = device;
                _hasSubstituteKeys = device is KeyboardInputDevice { IsReplacement: true };
            }
        }
    }

    public sealed class RaceSettings
    {
        /// <summary>The number of laps minus 1.</summary>
        public int _lapCountSettings;

        /// <summary>Whether the circuit is driven in the opposite direction.</summary>
        public bool _reverse;
        public bool _collisions = true;

        /// <summary>0 for no rivals, otherwise the rivals' <see cref="GameDifficulty"/> plus 1.</summary>
        public int _aiSettings;
        public bool _racingLine = true;
    }

    /// <summary>One car's standing in a championship.</summary>
    /// <param name="activePlayer">Whether a human player drives the car.</param>
    public sealed class ChampionshipRanking(QuorVehicleProfile? vehicleProfile, string nickname, bool activePlayer)
    {
        private const int NoRaceYet = -1;

        public readonly bool _activePlayerRanking = activePlayer;
        public string _nickname = nickname;
        public QuorVehicleProfile? _vehicleProfile = vehicleProfile;
        public int _points;

        /// <summary>Position in the last race, from 1.</summary>
        public int _previousRaceRanking = NoRaceYet;

        public static int ComputePointsFromPosition(int position) =>
            position switch
            {
                1 => 7,
                2 => 5,
                3 => 3,
                4 => 1,
                _ => 0,
            };

        public void UpdateRanking(int position)
        {
            _points += ComputePointsFromPosition(position);
            _previousRaceRanking = position;
        }

        public void Delete() => _vehicleProfile = null;
    }
}
