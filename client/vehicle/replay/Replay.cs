namespace Zorvik.Vehicle;

/// <summary>What all replays share.</summary>
public static class Replay
{
    public const int RewinderMaxFrameCount = 700;

    /// <summary>The steering goes from 0 to here in replays, so controls use no finer steps.</summary>
    public const short SteeringControlMaxPosition = 4095;
}
