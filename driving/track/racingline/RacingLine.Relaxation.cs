namespace Zorvik.TrackNetwork;

/// <summary>Shapes the line in small steps, and moves it onto the surface of the road.</summary>
public sealed partial class RacingLine
{
    // The height above an item at which the ray to the road starts, in metres.
    private const float RayHeight = 1f;
    private const float RayLength = 10f;

    public void ClearPhysicalParameters()
    {
        foreach (RacingLineItem item in _items)
            item.ClearPhysicalParameters();
    }

    /// <summary>Simulates one step for the whole line, which must not be empty. Returns false for a line with a single item.</summary>
    public bool TrySimulatePosition(bool isComputingShortestPath, float deltaTime)
    {
        RacingLineItem first = _items[0];
        if (!first.TrySimulatePosition(isComputingShortestPath, deltaTime, itemLimit: null))
            return false;
        first.NextItem?.TrySimulatePositionRec(isComputingShortestPath, deltaTime, LastItem);
        foreach (RacingLineItem item in _items)
            item.TryApplyImpulse(deltaTime);
        return true;
    }

    /// <summary>
    /// Moves the road's edges at each item up or down to the collider below. Returns false if no item has a collider below it. To move the items as
    /// well, call <see cref="RacingLineItem.InitializeInternalData"/> afterwards.
    /// </summary>
    public bool TryProjectOnMeshColliders()
    {
        bool hasMoved = false;
        foreach (RacingLineItem item in _items)
        {
            if (!Physics.RayCast(item.Position + Vector3.Up * RayHeight, Vector3.Down, RayLength, out RayHit hit))
                continue;
            item.Translate(hit.Point - item.Position);
            hasMoved = true;
        }
        return hasMoved;
    }
}
