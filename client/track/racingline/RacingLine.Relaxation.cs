namespace Zorvik.TrackNetwork;

/// <summary>Steps of the relaxation, and the way down to the road's surface.</summary>
public sealed partial class RacingLine
{
    // How far above an item the ray starts that looks for the road, in metres.
    private const float RayHeight = 1f;
    private const float RayLength = 10f;

    public void ClearPhysicalParameters()
    {
        foreach (RacingLineItem item in _items) item.ClearPhysicalParameters();
    }

    /// <summary>Makes one step of the whole line, which has at least one item. False for a line that can't move.</summary>
    public bool TrySimulatePosition(bool isComputingShortestPath, float deltaTime)
    {
        RacingLineItem first = _items[0];
        if (!first.TrySimulatePosition(isComputingShortestPath, deltaTime, itemLimit: null)) return false;
        first.NextItem?.TrySimulatePositionRec(isComputingShortestPath, deltaTime, LastItem);
        foreach (RacingLineItem item in _items) item.TryApplyImpulse(deltaTime);
        return true;
    }

    /// <summary>Moves the items' edges onto the colliders under them. True when at least one was moved.</summary>
    public bool TryProjectOnMeshColliders()
    {
        bool hasMoved = false;
        foreach (RacingLineItem item in _items)
        {
            if (!Physics.RayCast(item.Position + Vector3.Up * RayHeight, Vector3.Down, RayLength, out RayHit hit)) continue;
            item.Translate(hit.Point - item.Position);
            hasMoved = true;
        }
        return hasMoved;
    }
}
