namespace Zorvik.Vehicle;

/// <summary>What the players of a duel tell each other about their vehicles. On the wire it is one byte.</summary>
public enum NetworkClientPlayerMessageType : byte
{
    Disconnection = 0,

    /// <summary>The vehicle waits for the start.</summary>
    LockedMotion = 1,
    Motion = 2,

    /// <summary>The vehicle was put elsewhere.</summary>
    MotionReinitialized = 3,
    BackOnTrack = 4,

    /// <summary>Tells where a computer-driven vehicle wants to go.</summary>
    TargetCommand = 5,
    BrokenPart = 6,
    RaceFinished = 7,

    /// <summary>Never sent: the receiver tells himself that something is missing.</summary>
    LostPacket = 8,
    Count = 9,
}
