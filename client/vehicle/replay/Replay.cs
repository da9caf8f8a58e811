namespace Zorvik.Vehicle;

/// <summary>What all replays share.</summary>
public static class Replay
{
    /// <summary>The version of the recordings that are written. All older ones can be read.</summary>
    public const int Version = 8;

    public const int RewinderMaxFrameCount = 700;

    /// <summary>The steering goes from 0 to here in replays, so controls use no finer steps.</summary>
    public const short SteeringControlMaxPosition = 4095;

    // The controls of one frame in the word that deterministic recordings keep. A pedal counts only when it is down all the way.
    public const int MotionLockedMask = 1;
    public const int EnginePedalPositionMask = 1 << 1;
    public const int BrakingControlPedalPositionMask = 1 << 2;
    public const int SteeringControlPositionMask = SteeringControlMaxPosition << SteeringControlPositionShift;
    public const int CollidingMask = 1 << 15;
    public const int SteeringControlPositionShift = 3;
}
