using Vehicle;
using Zorvik.Graphics;
using Zorvik.Rendering;

namespace Zorvik.Racing.Rendering;

/// <summary>
/// The light of one car on the road. If two lights overlap too much, only the first one in the order of <see cref="CompareTo"/> is visible.
/// </summary>
public class VehicleProjectorBlob : Component
{
    public const string FrontBlobHotSpot = "H_FrontProjector";
    public const string BackBlobHotSpot = "H_BackProjector";

    private const int Corners = 4;

    // In metres. The road is searched up to `RoadSearchHeight` above and below the light. The edges of the light are drawn above the road.
    private const float RoadSearchHeight = 3f;
    private const float FarEdgeHeight = 0.05f;
    private const float NearEdgeHeight = 0.15f;

    /// <summary>The light at one end of the car.</summary>
    private sealed class End
    {
        public readonly InterpolationTimer Fade = new();
        public Transform? HotSpot;
        public Bounds Bounds;
        public bool IsVisible;
    }

    private readonly End _front = new();
    private readonly End _back = new();
    private VehicleProjectorManager? _manager;
    private IRebuildable? _actor;
    private Transform? _vehicle;
    private bool _isMainVehicle;
    private int _indexInMesh;
    private float _cameraDistance = -1f;
    private float _cameraCosAngle = -1f;

    /// <summary>Whether the car still exists.</summary>
    public bool HasVehicle => _vehicle != null;

    protected Bounds VehicleBounds { get; private set; }
    private bool IsVehicleActive => _vehicle != null && _vehicle.SceneObject.ActiveInHierarchy;

    /// <summary>Sorts the player's car first, then cars in front of the camera by distance, then cars behind the camera.</summary>
    public virtual int CompareTo(VehicleProjectorBlob? other)
    {
        if (ReferenceEquals(this, other))
            return 0;
        if (other is null)
            return 1;
        if (_isMainVehicle != other._isMainVehicle)
            return _isMainVehicle ? -1 : 1;
        bool isBehind = _cameraCosAngle < 0f;
        if (isBehind != (other._cameraCosAngle < 0f))
            return isBehind ? 1 : -1;
        return _cameraDistance.CompareTo(other._cameraDistance);
    }

    public virtual void Initialize(VehicleProjectorManager manager, Transform vehicle, int indexInMesh, bool isMainVehicle)
    {
        _manager = manager;
        _vehicle = vehicle;
        _indexInMesh = indexInMesh;
        _isMainVehicle = isMainVehicle;
        RetrieveHotSpots();
        VehicleBounds = GraphicsHelper.ComputeObjectBounds(vehicle.SceneObject, static shown => shown.Tag == "Untagged");
    }

    public virtual void UpdatePosition(VehicleProjectorManager.UpdatableMesh blob, VehicleProjectorParameters parameters)
    {
        End end = blob.Front ? _front : _back;
        int first = _indexInMesh * Corners;
        if (!IsVehicleActive)
        {
            blob.Vertices.AsSpan(first, Corners).Clear();
            end.Bounds = default;
            return;
        }
        Matrix4x4 place = ComputeTransformation(parameters, blob.Front);
        Vector3 near = place.MultiplyPoint3x4(new Vector3(0f, 0f, -0.5f));
        Vector3 far = place.MultiplyPoint3x4(new Vector3(0f, 0f, 0.5f));
        RayHit road = default;
        bool isOnRoad = blob.Front && Physics.RayCast(far + Vector3.Up * RoadSearchHeight, Vector3.Down, 2f * RoadSearchHeight, out road);
        Bounds box = default;
        for (int i = first; i < first + Corners; i++)
        {
            Vector3 corner = place.MultiplyPoint3x4(blob.OriginalVertices[i]);
            // Measure the box before its corners are fitted to the road. Otherwise, it would be too flat to intersect the boxes of other cars.
            if (i == first)
                box = new Bounds(corner, Vector3.Zero);
            else
                box.Encapsulate(corner);
            if (isOnRoad)
            {
                corner.Y =
                    blob.OriginalVertices[i].Z > 0f
                        ? GetHeightAtCorner(corner, road.Point, road.Normal) + FarEdgeHeight
                        : GetHeightAtCorner(corner, near, road.Normal) + NearEdgeHeight;
            }
            blob.Vertices[i] = corner;
        }
        Vector3 size = box.Size * (1f - parameters.OverlapAllowed);
        float away = VehicleBounds.Extents.Z + size.Z * 0.5f;
        end.Bounds = new Bounds(_vehicle!.Position + _vehicle.Forward * (blob.Front ? away : -away), size);
    }

    public virtual void UpdateFade(
        Camera camera,
        VehicleProjectorManager.UpdatableMesh blob,
        List<VehicleProjectorBlob> projectors,
        int currentIndex,
        VehicleProjectorParameters parameters
    )
    {
        End end = blob.Front ? _front : _back;
        end.Fade.Update();
        if (!IsVehicleActive)
            return;
        bool isVisible = true;
        for (int i = 0; i < currentIndex && isVisible; i++)
        {
            End other = blob.Front ? projectors[i]._front : projectors[i]._back;
            bool isCovered = projectors[i].IsVehicleActive && other.IsVisible && other.Bounds.Intersects(end.Bounds);
            isVisible = !isCovered;
        }
        if (isVisible != end.IsVisible)
            end.Fade.Start(parameters.OverlapFadeTime, isVisible);
        end.IsVisible = isVisible;
        float power = ProjectorOn()
            ? end.Fade.GetValue()
                * parameters.GetBlobPower(_isMainVehicle, blob.Front)
                * GetDistanceToCameraFade(camera, parameters)
                * (GhostRenderManager.TryGetInstance?.GetGhostitude(_vehicle!) ?? 1f)
            : 0f;
        blob.Colors.AsSpan(_indexInMesh * Corners, Corners).Fill(new Color(power, power, power, power));
    }

    public virtual void ComputeCameraDistance(Vector3 cameraPosition, Vector3 cameraForward)
    {
        if (_vehicle == null)
            return;
        Vector3 way = _vehicle.Position - cameraPosition;
        _cameraDistance = way.Length;
        _cameraCosAngle = Vector3.Dot(cameraForward, way.Normalized);
    }

    public virtual bool ProjectorOn() => _manager?._RenderSettings is { OnNight: true } settings && settings != null;

    /// <summary>Returns the transform from a square of one metre to the area of the light.</summary>
    public virtual Matrix4x4 ComputeTransformation(VehicleProjectorParameters parameters, bool front)
    {
        float side = front ? 1f : -1f;
        float length = parameters.GetBlobLength(_isMainVehicle, front);
        Matrix4x4 start =
            (front ? _front : _back).HotSpot is { } hotSpot && hotSpot != null
                ? hotSpot.LocalToWorld
                : _vehicle!.LocalToWorld * Matrix4x4.Translate(new Vector3(0f, 0f, side * VehicleBounds.Extents.Z));
        return start
            * Matrix4x4.Compose(
                new Vector3(0f, 0f, side * length * 0.5f),
                Quaternion.Identity,
                new Vector3(parameters.GetBlobSpreading(_isMainVehicle, front), 1f, length)
            );
    }

    public virtual void Clear()
    {
        _vehicle = null;
        _front.HotSpot = null;
        _back.HotSpot = null;
    }

    public virtual void SetActive(bool active) { }

    /// <summary>Finds the nodes of the car's lamps again. A rebuilt car may have other nodes.</summary>
    public virtual void UpdateGraphics() => RetrieveHotSpots();

    protected virtual void RetrieveHotSpots()
    {
        _front.HotSpot = FindHotSpot(FrontBlobHotSpot);
        _back.HotSpot = FindHotSpot(BackBlobHotSpot);
    }

    protected Transform? FindHotSpot(string name) => _vehicle?.FindChildRecursively(name, allowIncompleteName: false);

    protected virtual float GetDistanceToCameraFade(Camera? camera, VehicleProjectorParameters parameters) =>
        camera == null
            ? 1f
            : 1f
                - Maths.Clamp01(
                    (_cameraDistance - parameters.DistanceStartFade) / (parameters.DistanceEndFade - parameters.DistanceStartFade)
                );

    protected override void OnEnable()
    {
        _actor = GetComponentInParent<IRebuildable>();
        if (_actor != null)
            _actor.UpdateGraphics += UpdateGraphics;
        UpdateGraphics();
    }

    protected override void OnDisable()
    {
        if (_actor != null)
            _actor.UpdateGraphics -= UpdateGraphics;
    }

    /// <summary>Returns the height of the road at a corner of the light. A flat light would partly disappear in a sloping road.</summary>
    private static float GetHeightAtCorner(Vector3 corner, Vector3 point, Vector3 up) =>
        point.Y - ((corner.X - point.X) * up.X + (corner.Z - point.Z) * up.Z) / MathF.Max(up.Y, 0.5f);
}
