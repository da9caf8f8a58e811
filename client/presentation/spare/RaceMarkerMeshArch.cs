/// <summary>An arch over the road: a beam on two pillars.</summary>
public sealed class RaceMarkerMeshArch : IRaceMarkerMesh
{
    [Authored]
    internal SceneObject _left = null!;

    [Authored]
    internal SceneObject _middle = null!;

    [Authored]
    internal SceneObject _right = null!;

    public override void PlaceMesh(float splineTime)
    {
        ResetLocalTransform();
        RoadInfo road = RoadInfoHelper.GetCurrentTrackRoadInfo();
        Transform leftPillar = _left.Transform;
        Transform beam = _middle.Transform;
        Transform rightPillar = _right.Transform;
        // If the sides don't count as road, or the positions can't be computed, the parts keep the
        // places they have within the arch.
        if (road.RoadSidesAsRoad && ComputeLeftAndRightPositions(splineTime, roadSidesAsRoad: true, out Vector3 left, out Vector3 right))
        {
            ComputeRoadWidthAndCenter(left, right, out _, out Vector3 center);
            // Set before the parts, because moving a parent later would carry its children away
            // from their new positions.
            Transform.Position = center;
            leftPillar.Position = left;
            rightPillar.Position = right;
            // Keeps the beam's own height and takes only X and Z from the road.
            beam.Position = new Vector3(center.X, beam.Position.Y, center.Z);
        }
        if (road.RoadType == RoadType.OffRoad)
            KeepOnlyYaw(Transform);
        // Done last, since the steps above can change local positions. Giving both pillars the
        // beam's local Z keeps the three parts in one plane.
        ReadOnlySpan<Transform> pillars = [leftPillar, rightPillar];
        foreach (Transform pillar in pillars)
            pillar.LocalPosition = new Vector3(pillar.LocalPosition.X, pillar.LocalPosition.Y, beam.LocalPosition.Z);
    }
}
