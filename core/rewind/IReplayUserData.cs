using Zorvik.Serialization;

namespace Zorvik.Common;

/// <summary>An object that adds its own data to a replay.</summary>
public interface IReplayUserData
{
    bool TryWriteReplayData(SerializationWriter writer);
    bool TryReadReplayData(SerializationReader reader);
}
