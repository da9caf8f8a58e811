using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>Records the countdown, the checkpoint times and the user data, but not the vehicle's motion during the race.</summary>
public sealed class EmptyReplayWriter(
    Dynamics dynamics,
    SerializationWriter writer,
    IReplayUserData[] userData,
    int rewinderBufferSize,
    IRewinderUserData[] rewinderUserData
) : BaseReplayWriter(dynamics, writer, userData, rewinderBufferSize, rewinderUserData);
