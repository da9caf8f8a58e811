namespace Zorvik.Vehicle;

public enum ReplayMode
{
    /// <summary>The vehicle is simulated again with its recorded controls.</summary>
    Determinist = 0,

    /// <summary>Recorded motions are interpolated.</summary>
    Keyframe = 1,
    Empty = 2,
    Count = 3,
}
