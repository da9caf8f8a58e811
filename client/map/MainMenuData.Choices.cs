using QuorProfile;
using Zorvik.Inputs;

// What the lists of players, settings and standings hold. Menus write these fields as the players choose.
public sealed partial class MainMenuData
{
    public sealed class PlayerInformationsContainer
    {
        /// <summary>Also after he has lost it, and while he sits out.</summary>
        public InputDevice? _inputdevice;

        /// <summary>The car as it stands in the list from which the player chose it.</summary>
        public QuorVehicleProfile? _vehicleProfile;
        public PlayerControls? _playerControls;

        /// <summary>The player's number in a championship, which he keeps when others leave it.</summary>
        internal int _championshipNumber = -1;

        private bool _hasSubstituteKeys;

        /// <summary>It is plugged in. Keys that only stand in for a gamepad are no device of his own.</summary>
        internal bool HasDevice => _inputdevice is { IsAttached: true } && !_hasSubstituteKeys;

        /// <summary>Keys that he has borrowed stay borrowed when they have their own number again.</summary>
        internal void AssignDevice(InputDevice device)
        {
            if (device != _inputdevice) (_inputdevice, _hasSubstituteKeys) = (device, device is KeyboardInputDevice { IsReplacement: true });
        }
    }

    public sealed class RaceSettings
    {
        /// <summary>One less than the race has.</summary>
        public int _lapCountSettings;

        /// <summary>The circuit is driven the other way round.</summary>
        public bool _reverse;
        public bool _collisions = true;

        /// <summary>0 for no rivals, else one more than their <see cref="GameDifficulty"/>.</summary>
        public int _aiSettings;
        public bool _racingLine = true;
    }

    /// <summary>How one car stands in a championship.</summary>
    /// <param name="activePlayer">Somebody before the screen drives it.</param>
    public sealed class ChampionshipRanking(QuorVehicleProfile? vehicleProfile, string nickname, bool activePlayer)
    {
        private const int NoRaceYet = -1;

        public readonly bool _activePlayerRanking = activePlayer;
        public string _nickname = nickname;
        public QuorVehicleProfile? _vehicleProfile = vehicleProfile;
        public int _points;

        /// <summary>The place in the last race, from 1.</summary>
        public int _previousRaceRanking = NoRaceYet;

        public static int ComputePointsFromPosition(int position) => position switch { 1 => 7, 2 => 5, 3 => 3, 4 => 1, _ => 0 };

        public void UpdateRanking(int position)
        {
            _points += ComputePointsFromPosition(position);
            _previousRaceRanking = position;
        }

        public void Delete() => _vehicleProfile = null;
    }
}
