using Vehicle;

/// <summary>Moves the camera along with the car. The camera's own animation may move it around the car.</summary>
public sealed class ReplayCameraPositioningOnVehiclePath : IReplayCameraPositioning
{
    public override void Initialize(Camera camera, Actor actor)
    {
        base.Initialize(camera, actor);
        ComputePosition();
    }

    public override void ComputePosition() => _cameraTransform.SetParent(VehicleTarget!.Transform, keepWorldPlace: false);
}
