namespace Zorvik.Vehicle;

public enum CollisionType
{
    /// <summary>The first touch.</summary>
    Impact = 0,

    /// <summary>The two are still touching.</summary>
    Friction = 1,
    Exit = 2,

    /// <summary>Nothing to tell yet.</summary>
    Count = 3,
}
