using Zorvik.Network;

namespace Zorvik.Vehicle;

// Synchronises the race time of all devices. A device that is ahead of all others slows down. A device that is far behind all others jumps forward.
// The local player's instance stores the clocks of all other players.
public sealed partial class NetworkClientPlayer
{
    /// <summary>Lead over the other devices above which the game slows down, in seconds.</summary>
    private const float MinTimeOffsetToSlowDown = 0.01f;

    /// <summary>Other players can shift the game's time by at most this number of seconds.</summary>
    private const float MaxClockDrift = 5f;

    // Seconds for each player: their latency, and the local game's lead over them.
    private readonly PlayerValues _lagTimesById = new();
    private readonly PlayerValues _remotelyPlayerTimeOffsetsById = new();

    private static float LagTimeWithServer => SyncMultiplayerManager.Instance.LagTimeWithServer;

    private NetworkClientPlayer ClockOwner =>
        DynamicsManager.Instance.HeroNetworkClientPlayer is { _dynamics: not null } hero ? hero : this;

    public override bool TryGetAverageLagTimeWithClients(out float averageLagTime)
    {
        averageLagTime = _lagTimesById.IsEmpty ? -1f : _lagTimesById.Average;
        return !_lagTimesById.IsEmpty;
    }

    /// <param name="time">Time of sending, on the sender's clock.</param>
    /// <param name="lagTime">Latency between the sender and the server.</param>
    private void SynchronizeTimeline(Dynamics dynamics, float time, float lagTime)
    {
        // Without both latencies, the age of the message is unknown.
        if (lagTime < 0f || LagTimeWithServer < 0f)
            return;
        lagTime += LagTimeWithServer;
        NetworkClientPlayer owner = ClockOwner;
        Dynamics clock = owner._dynamics!;
        owner._lagTimesById.Set(Id, lagTime);
        owner._remotelyPlayerTimeOffsetsById.Set(Id, clock.Time - time - lagTime);
        dynamics.IsMovingIncoherently = owner._remotelyPlayerTimeOffsetsById.Min > _dynamicsMultiplayerSettings.MaxTimeOffset;
        DynamicsManager.Instance.TimeScale = owner.GetTimeScale(clock);
        owner.TryCatchUp(clock);
    }

    private float GetTimeScale(Dynamics clock)
    {
        float ahead = _remotelyPlayerTimeOffsetsById.Min;
        if (ahead <= MinTimeOffsetToSlowDown || clock.UnscaledTime - clock.Time > MaxClockDrift)
            return 1f;
        return Utils.ClampedIntervalLerp(
            ahead,
            MinTimeOffsetToSlowDown,
            _dynamicsMultiplayerSettings.MaxTimeOffset,
            1f,
            _dynamicsMultiplayerSettings.MinTimeScale
        );
    }

    private void TryCatchUp(Dynamics clock)
    {
        float ahead = _remotelyPlayerTimeOffsetsById.Max;
        if (ahead >= 0f || ahead >= _dynamicsMultiplayerSettings.MinTimeOffset)
            return;
        float time = MathF.Min(clock.Time - ahead, clock.UnscaledTime + MaxClockDrift);
        if (time > clock.Time)
            DynamicsManager.Instance.SetFrameCount(time / DynamicsManager.Instance.FixedDeltaTime);
    }

    /// <summary>Removes the clock of a player who has left.</summary>
    private void RemoveClock()
    {
        NetworkClientPlayer owner = ClockOwner;
        owner._lagTimesById.Remove(Id);
        owner._remotelyPlayerTimeOffsetsById.Remove(Id);
    }
}
