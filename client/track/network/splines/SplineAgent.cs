namespace Zorvik.TrackNetwork;

/// <summary>Something beside the track that wants to know how far the player is, along the road.</summary>
public abstract class SplineAgent
{
    /// <summary>The agent's place on the road, kept by the agents' manager.</summary>
    public SplineLocation Location;

    /// <summary>The agent never moves, so its place is looked for only once.</summary>
    public virtual bool IsStatic => false;

    public abstract Vector3 GetPosition();

    /// <summary>In metres.</summary>
    public abstract float GetRadius();

    public virtual void UpdateDistance(float distance)
    {
    }
}
