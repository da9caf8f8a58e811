using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>Records only what all recordings contain: the initial motion, the countdown, the checkpoints and the user data.</summary>
public sealed class EmptyReplayWriter(Dynamics dynamics, SerializationWriter writer, IReplayUserData[] userData, int rewinderBufferSize,
    IRewinderUserData[] rewinderUserData) : BaseReplayWriter(dynamics, writer, userData, rewinderBufferSize, rewinderUserData);
