namespace Zorvik.Vehicle;

public enum CollisionType
{
    /// <summary>Start of the contact.</summary>
    Impact = 0,

    /// <summary>The contact continues.</summary>
    Friction = 1,
    Exit = 2,

    /// <summary>No event yet.</summary>
    Count = 3,
}
