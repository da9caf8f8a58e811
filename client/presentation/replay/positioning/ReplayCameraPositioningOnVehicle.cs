/*
 * Attaches the camera to a named point in the car's hierarchy, so that it moves with the car.
 * Initialize checks the configured point, and ComputePosition then looks it up and sets the
 * parent.
 */
using Vehicle;

/// <summary>Fixes the camera to a point on the car.</summary>
public sealed class ReplayCameraPositioningOnVehicle : IReplayCameraPositioning
{
    /// <summary>
    /// The values are indices into VehicleHotspots, so both lists must keep the same order:
    /// Interior = 5 gives "H_Cam_Interior". Count = 8 is a valid index too and gives "Frame".
    /// </summary>
    public enum VehicleTransformType
    {
        WheelFrontLeft = 0,
        WheelFrontRight = 1,
        WheelRearLeft = 2,
        WheelRearRight = 3,
        Bumper = 4,
        Interior = 5,
        Cockpit = 6,
        Rear = 7,
        Count = 8,
    }

    private static readonly string[] VehicleHotspots =
    [
        "H_WheelFL",
        "H_WheelFR",
        "H_WheelRL",
        "H_WheelRR",
        "H_Cam_Bumper",
        "H_Cam_Interior",
        "H_Cam_Cockpit",
        "H_Cam_Rear",
        "Frame",
    ];

    [Authored]
    internal VehicleTransformType _vehicleTransformType = VehicleTransformType.Interior;

    [Authored]
    internal Vector3 _offset;

    /// <summary>The name of a point on the car. If it is set, it replaces <see cref="_vehicleTransformType"/>.</summary>
    [Authored]
    internal string _customTransformName = "";

    public override void Initialize(Camera camera, Actor actor)
    {
        base.Initialize(camera, actor);
        // The cast to uint catches negative values as well: -1 becomes 4294967295, far above the
        // last index, 8.
        if ((uint)_vehicleTransformType >= VehicleHotspots.Length)
        {
            Logger.LogWarning(
                nameof(ReplayCameraPositioningOnVehicle),
                $"Serialized VehicleTransformType value is incorrect ({_vehicleTransformType}) => set it to H_WheelFR"
            );
            _vehicleTransformType = VehicleTransformType.WheelFrontRight;
        }
        ComputePosition();
    }

    public override void ComputePosition()
    {
        string name = string.IsNullOrWhiteSpace(_customTransformName) ? VehicleHotspots[(int)_vehicleTransformType] : _customTransformName;
        if (VehicleTarget!.Transform.FindChildRecursively(name, allowIncompleteName: false) is not { } hotspot)
        {
            Log.Warning("Positioning on vehicle : hotspot not found.");
            // The camera keeps its previous parent and position.
            return;
        }
        _cameraTransform.SetParent(hotspot, keepWorldPlace: false);
        // Relative to the hotspot, so it must follow the change of parent.
        _cameraTransform.LocalPosition = _offset;
    }
}
