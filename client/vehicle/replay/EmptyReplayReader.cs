using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>Puts a vehicle where it started. From there on it stands, and only the time goes on.</summary>
public sealed class EmptyReplayReader : BaseReplayReader
{
    internal EmptyReplayReader(Dynamics dynamics, SerializationReader reader, ReplayHeader header) : base(dynamics, reader, header, 0, [])
    {
    }

    public override ReplayMode Mode => ReplayMode.Empty;
}
