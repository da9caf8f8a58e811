/*
 * Gives race marker meshes the edges, width and centre of the road at a place on the track, so
 * that subclasses can fit themselves to it in PlaceMesh. The static methods build on each other:
 * the edges come from the racing line item nearest to the road centre, and width and centre come
 * from the edges. The marker itself is looked up among the parents on the first frame.
 */
using Zorvik.Common;
using Zorvik.TrackCommon;
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

/// <summary>Fits the mesh of a race marker to the road.</summary>
public abstract class IRaceMarkerMesh : Engine.Component
{
    private IRaceMarker? _raceMarker;

    public IRaceMarker? RaceMarker => _raceMarker.Alive;

    /// <summary>Finds the edges of the road in world space.</summary>
    /// <param name="roadSidesAsRoad">Whether the roadsides are part of the road.</param>
    public static bool ComputeLeftAndRightPositions(float time, bool roadSidesAsRoad, out Vector3 left, out Vector3 right)
    {
        // Callers get zero vectors along with the result false if no racing line item is found.
        left = Vector3.Zero;
        right = Vector3.Zero;
        Matrix4x4 center = CurrentTrack.GetTransformRoadCenter(time);
        RacingLineAnalyzer? place = CurrentTrack
            .SceneObject?.GetComponentInChildren<RacingLineComponent>()
            ?.CreateRacingLineAnalyzer(center.Position, center.Rotation * Vector3.Forward);
        if (place?.NearestItem is not { } item)
        {
            Logger.LogError("RaceMarker", "RacingLineAnalyzer is not yet initialized");
            return false;
        }
        // Position within the nearest item, so the edges are taken at the exact place and not at
        // the item's start.
        float way = place.NearestPositionLerpCoefficient;
        (left, right) = roadSidesAsRoad
            ? (item.GetExtremeLeftPosition(way), item.GetExtremeRightPosition(way))
            : (item.GetEffectiveLeftPosition(way), item.GetEffectiveRightPosition(way));
        return true;
    }

    /// <summary>
    /// Edges at (0, 0, 0) and (10, 0, 0) give a width of 10 and a centre of (5, 0, 0).
    /// </summary>
    public static void ComputeRoadWidthAndCenter(Vector3 left, Vector3 right, out float width, out Vector3 center)
    {
        width = (right - left).Length;
        center = (left + right) * 0.5f;
    }

    /// <summary>
    /// If the edges aren't found, it returns false with a width of 0 and the centre at the world
    /// origin, so check the result before using them.
    /// </summary>
    public static bool ComputeRoadWidthAndCenter(float time, bool roadSidesAsRoad, out float width, out Vector3 center)
    {
        bool isFound = ComputeLeftAndRightPositions(time, roadSidesAsRoad, out Vector3 left, out Vector3 right);
        ComputeRoadWidthAndCenter(left, right, out width, out center);
        return isFound;
    }

    public abstract void PlaceMesh(float splineTime);

    /// <summary>
    /// Searches inactive parents too, so a marker that is still hidden is found.
    /// </summary>
    protected override void OnFirstFrame() => _raceMarker = GetComponentInParent<IRaceMarker>(includeInactive: true);

    protected override void OnDestroy() => _raceMarker = null;

    protected void ResetLocalTransform()
    {
        Transform.LocalPosition = Vector3.Zero;
        Transform.LocalRotation = Quaternion.Identity;
    }

    /// <summary>Keeps the object upright on slopes.</summary>
    protected static void KeepOnlyYaw(Transform transform) => transform.EulerAngles = new Vector3(0f, transform.EulerAngles.Y, 0f);
}
