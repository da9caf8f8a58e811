/// <summary>Places a post on each edge of the road.</summary>
public sealed class RaceMarkerMeshSides : IRaceMarkerMesh
{
    [Authored]
    internal SceneObject _left = null!;

    [Authored]
    internal SceneObject _right = null!;

    public override void PlaceMesh(float splineTime)
    {
        RoadInfo road = RoadInfoHelper.GetCurrentTrackRoadInfo();
        // Both posts go back to their parent's origin first, so if ComputeLeftAndRightPositions
        // returns false they stay there, not where an earlier call put them.
        _right.Transform.LocalPosition = Vector3.Zero;
        _left.Transform.LocalPosition = Vector3.Zero;
        if (ComputeLeftAndRightPositions(splineTime, road.RoadSidesAsRoad, out Vector3 left, out Vector3 right))
        {
            _left.Transform.Position = left;
            _right.Transform.Position = right;
        }
        if (road.RoadType != RoadType.OffRoad)
            return;
        // Only roads of type OffRoad get this far, and the step runs even when no side positions
        // were found.
        KeepOnlyYaw(_left.Transform);
        KeepOnlyYaw(_right.Transform);
    }
}
