using Zorvik.Serialization;

namespace Zorvik.Common;

/// <summary>Something whose state goes back in time with a car.</summary>
public interface IRewinderUserData
{
    /// <summary>The most bytes that one frame takes.</summary>
    int GetRewindDataSize();

    bool TryWriteRewindData(SerializationWriter writer);

    /// <summary>Reads what the frame holds, in the order of writing, and applies it.</summary>
    /// <param name="reader">Stands at this object's first byte.</param>
    /// <param name="timeOffset">Seconds from the frame shown before, negative when going back.</param>
    bool TryReadRewindData(SerializationReader reader, float timeOffset);

    void StartRewinding();
    void StopRewinding();

    /// <summary>Lets go of what the state belongs to.</summary>
    void DestroyRewindData();
}
