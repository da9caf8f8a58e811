namespace Zorvik.TrackNetwork;

/// <summary>An object beside the track that needs its distance from the player along the road.</summary>
public abstract class SplineAgent
{
    /// <summary>The agent's position on the road, updated by the agents' manager.</summary>
    public SplineLocation Location;

    /// <summary>Whether the agent never moves, so that its position is determined only once.</summary>
    public virtual bool IsStatic => false;

    public abstract Vector3 GetPosition();

    /// <summary>Returns the distance in metres from which the agent reacts to the player.</summary>
    public abstract float GetRadius();

    public virtual void UpdateDistance(float distance) { }
}
