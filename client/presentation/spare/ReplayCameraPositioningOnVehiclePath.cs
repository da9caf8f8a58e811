using Vehicle;

/// <summary>Takes the camera along with the car, around which its own animation moves it.</summary>
public sealed class ReplayCameraPositioningOnVehiclePath : IReplayCameraPositioning
{
    public override void Initialize(Camera camera, Actor actor)
    {
        base.Initialize(camera, actor);
        ComputePosition();
    }

    public override void ComputePosition() => _cameraTransform.SetParent(VehicleTarget!.Transform, keepWorldPlace: false);
}
