using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>Records only the initial motion of a vehicle, its checkpoints and the user data.</summary>
public sealed class EmptyReplayWriter(Dynamics dynamics, SerializationWriter writer, IReplayUserData[] userData, int rewinderBufferSize,
    IRewinderUserData[] rewinderUserData) : BaseReplayWriter(dynamics, writer, userData, rewinderBufferSize, rewinderUserData);
