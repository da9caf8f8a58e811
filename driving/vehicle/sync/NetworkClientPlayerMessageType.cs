namespace Zorvik.Vehicle;

/// <summary>Types of messages about the vehicles of a duel. Sent as one byte.</summary>
public enum NetworkClientPlayerMessageType : byte
{
    Disconnection = 0,

    /// <summary>The vehicle is waiting for the start.</summary>
    LockedMotion = 1,
    Motion = 2,

    /// <summary>The vehicle was moved to another position.</summary>
    MotionReinitialized = 3,
    BackOnTrack = 4,

    /// <summary>Target of an AI vehicle.</summary>
    TargetCommand = 5,
    BrokenPart = 6,
    RaceFinished = 7,

    /// <summary>Never sent. The receiver creates it when a packet is missing.</summary>
    LostPacket = 8,
    Count = 9,
}
