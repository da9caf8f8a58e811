using Zorvik.Serialization;

namespace Zorvik.Common;

/// <summary>Something that adds data of its own to a replay.</summary>
public interface IReplayUserData
{
    bool TryWriteReplayData(SerializationWriter writer);
    bool TryReadReplayData(SerializationReader reader);
}
