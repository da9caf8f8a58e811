using Zorvik.Serialization;

namespace Zorvik.Common;

/// <summary>An object whose state is rewound with a car.</summary>
public interface IRewinderUserData
{
    /// <summary>Returns the maximum number of bytes per frame.</summary>
    int GetRewindDataSize();

    bool TryWriteRewindData(SerializationWriter writer);

    /// <summary>Reads this object's data from a frame, in the order of writing, and applies it.</summary>
    /// <param name="reader">Positioned at this object's first byte.</param>
    /// <param name="timeOffset">Seconds since the frame that was shown before. Negative when going back.</param>
    bool TryReadRewindData(SerializationReader reader, float timeOffset);

    void StartRewinding();
    void StopRewinding();

    /// <summary>
    /// Clears the references to the rewound components, for example an animator. Does nothing in objects that rewind their own state.
    /// </summary>
    void DestroyRewindData();
}
