using Zorvik.Network;

namespace Zorvik.Vehicle;

// All devices keep their races on one time line: who is ahead runs slower, who is far behind jumps. The player of this device holds the
// clocks of all others, since there is one time for all vehicles here.
public sealed partial class NetworkClientPlayer
{
    /// <summary>A lead over the others smaller than this, in seconds, isn't worth a slower game.</summary>
    private const float MinTimeOffsetToSlowDown = 0.01f;

    /// <summary>Other players can't move this game's clock farther from the real one than so many seconds.</summary>
    private const float MaxClockDrift = 5f;

    // Seconds, by player: how long news take, and how much this game is ahead.
    private readonly PlayerValues _lagTimesById = new(), _remotelyPlayerTimeOffsetsById = new();

    private static float LagTimeWithServer => SyncMultiplayerManager.Instance.LagTimeWithServer;

    private NetworkClientPlayer ClockOwner =>
        DynamicsManager.Instance.HeroNetworkClientPlayer is { _dynamics: not null } hero ? hero : this;

    public override bool TryGetAverageLagTimeWithClients(out float averageLagTime)
    {
        averageLagTime = _lagTimesById.IsEmpty ? -1f : _lagTimesById.Average;
        return !_lagTimesById.IsEmpty;
    }

    /// <param name="time">On the sender's clock, when he sent.</param>
    /// <param name="lagTime">From him to the server.</param>
    private void SynchronizeTimeline(Dynamics dynamics, float time, float lagTime)
    {
        // Without both ways nobody knows how old the news are.
        if (lagTime < 0f || LagTimeWithServer < 0f) return;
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
        if (ahead <= MinTimeOffsetToSlowDown || clock.UnscaledTime - clock.Time > MaxClockDrift) return 1f;
        return Utils.ClampedIntervalLerp(ahead, MinTimeOffsetToSlowDown, _dynamicsMultiplayerSettings.MaxTimeOffset, 1f,
            _dynamicsMultiplayerSettings.MinTimeScale);
    }

    private void TryCatchUp(Dynamics clock)
    {
        float ahead = _remotelyPlayerTimeOffsetsById.Max;
        if (ahead >= 0f || ahead >= _dynamicsMultiplayerSettings.MinTimeOffset) return;
        float time = MathF.Min(clock.Time - ahead, clock.UnscaledTime + MaxClockDrift);
        if (time > clock.Time) DynamicsManager.Instance.SetFrameCount(time / DynamicsManager.Instance.FixedDeltaTime);
    }

    /// <summary>Forgets the clock of a player who has left.</summary>
    private void RemoveClock()
    {
        NetworkClientPlayer owner = ClockOwner;
        owner._lagTimesById.Remove(Id);
        owner._remotelyPlayerTimeOffsetsById.Remove(Id);
    }
}
