using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>Records only how a vehicle started, its checkpoints and what others add.</summary>
public sealed class EmptyReplayWriter(Dynamics dynamics, SerializationWriter writer, IReplayUserData[] userData, int rewinderBufferSize,
    IRewinderUserData[] rewinderUserData) : BaseReplayWriter(dynamics, writer, userData, rewinderBufferSize, rewinderUserData);
