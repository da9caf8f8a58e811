namespace Zorvik.Vehicle;

/// <summary>Constants of all replays.</summary>
public static class Replay
{
    /// <summary>Version of new recordings. All older ones can be read.</summary>
    public const int Version = 8;

    public const int RewinderMaxFrameCount = 700;

    /// <summary>Maximum steering position in replays. The minimum is 0. The controls use the same precision.</summary>
    public const short SteeringControlMaxPosition = 4095;

    // Bits for the controls of a frame in deterministic recordings. Pedals are only stored as fully pressed or not.
    public const int MotionLockedMask = 1;
    public const int EnginePedalPositionMask = 1 << 1;
    public const int BrakingControlPedalPositionMask = 1 << 2;
    public const int SteeringControlPositionMask = SteeringControlMaxPosition << SteeringControlPositionShift;
    public const int CollidingMask = 1 << 15;
    public const int SteeringControlPositionShift = 3;
}
