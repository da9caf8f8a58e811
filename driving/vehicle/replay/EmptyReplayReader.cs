using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>Places a vehicle at its start position and keeps it there. Only the time advances.</summary>
public sealed class EmptyReplayReader : BaseReplayReader
{
    internal EmptyReplayReader(Dynamics dynamics, SerializationReader reader, ReplayHeader header)
        : base(dynamics, reader, header, 0, []) { }

    public override ReplayMode Mode => ReplayMode.Empty;
}
