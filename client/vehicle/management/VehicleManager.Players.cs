using Vehicle;
using Zorvik.Vehicle;

public sealed partial class VehicleManager
{
    /// <summary>A player's car, its recording, and the player's times on this track. 0 stands for no time.</summary>
    public sealed class PlayerVehicleData(Actor actor)
    {
        private readonly Dynamics? _dynamic = actor.HasDynamics ? actor.Dynamics : null;
        private readonly GhostWriter _ghostWriter = new() { VehicleActor = actor };
        private GhostReader? _ghostReader;
        private float _previousBestTime;
        private float _bestTime;

        public Actor Actor { get; } = actor;
        public Dynamics? Dynamics => _dynamic;
        public GhostWriter GhostWriter => _ghostWriter;

        /// <summary>Plays the player's best race. Null if there is none.</summary>
        public GhostReader? GhostReader
        {
            get => _ghostReader;
            set => _ghostReader = value;
        }

        public float PreviousBestTime
        {
            get => _previousBestTime;
            internal set => _previousBestTime = value;
        }

        public float BestTime
        {
            get => _bestTime;
            internal set => _bestTime = value;
        }

        public float RaceTime => Actor.RaceTime;
    }

    /// <summary>In frames. If the first marker was crossed before this frame, it is the start line and doesn't count.</summary>
    private const float StartMarkerFrameCount = 10f;

    /// <summary>The frames at which the main player crossed the markers in their best race, without the start line.</summary>
    private float[]? _raceMarkerFrameCounts;

    // These return 0 or false for a player who doesn't exist.
    public float GetPlayerPreviousBestTime(int playerIndex) => FindPlayer(playerIndex)?.PreviousBestTime ?? 0f;

    public float GetPlayerBestTime(int playerIndex) => FindPlayer(playerIndex)?.BestTime ?? 0f;

    public float GetPlayerRaceTime(int playerIndex) => FindPlayer(playerIndex)?.RaceTime ?? 0f;

    public bool IsPlayerBestTime(int playerIndex) =>
        FindPlayer(playerIndex) is { BestTime: var best } player && (best <= 0f || player.RaceTime < best);

    public bool DoesMainPlayerHaveGhostReader() => _playerVehicles is [{ GhostReader: not null }, ..];

    /// <summary>Returns the seconds that the player has driven.</summary>
    public bool TryGetPlayerTotalTime(int playerIndex, out float playerTotalTime)
    {
        Dynamics? car = FindCar(playerIndex);
        playerTotalTime = car?.Time ?? 0f;
        return car is not null;
    }

    /// <summary>Returns the seconds behind the best race. Negative if the player is ahead.</summary>
    /// <param name="raceMarkerIndex">From 1.</param>
    public bool TryGetRaceMarkerDeltaTime(int playerIndex, int raceMarkerIndex, out float raceMarkerDeltaTime)
    {
        raceMarkerDeltaTime = 0f;
        if (
            FindCar(playerIndex) is not { } car
            || raceMarkerIndex < 1
            || raceMarkerIndex > _raceMarkerFrameCounts?.Length
            || _raceMarkerFrameCounts is null
        )
            return false;
        raceMarkerDeltaTime = car.GetDeltaTime(_raceMarkerFrameCounts[raceMarkerIndex - 1]);
        return true;
    }

    public static bool TryRemoveStartMarker(ref float[]? raceMarkerFrameCounts)
    {
        if (raceMarkerFrameCounts is not [< StartMarkerFrameCount, ..])
            return false;
        raceMarkerFrameCounts = raceMarkerFrameCounts[1..];
        return true;
    }

    /// <summary>Resets all players to the track.</summary>
    /// <param name="initialLongitudinalVelocity">In m/s.</param>
    public bool TryBackOnTrack(float initialLongitudinalVelocity)
    {
        bool areAllBack = true;
        foreach (PlayerVehicleData player in _playerVehicles)
            areAllBack &= player.Actor.TryBackOnTrack(initialLongitudinalVelocity);
        return areAllBack;
    }

    private PlayerVehicleData? FindPlayer(int playerIndex) => _playerVehicles.ElementAtOrDefault(playerIndex);

    private Dynamics? FindCar(int playerIndex) => FindPlayer(playerIndex)?.Dynamics is { } car && car != null ? car : null;
}
