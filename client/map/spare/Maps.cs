using Vehicle;
using Zorvik.Common;
using Zorvik.Common.Player;

/// <summary>Places the player's first car in a level for free driving.</summary>
public sealed class Maps : Component
{
    /// <summary>The car's starting position.</summary>
    [Authored]
    internal SceneObject VehicleSpawner = null!;

    [Authored]
    internal Actor VehicleTemplate = null!;

    /// <summary>Called when the level has been loaded.</summary>
    public void OnLevelLoaded()
    {
        if (QuorPlayerHelper.RetrievePlayerCars(includeExtraVehicles: false) is not [var first, ..])
            return;
        IAsyncOperation creation = Actor.CreateInstanceAsyncOperation(VehicleTemplate, first, out Actor car, Transform, "Car");
        // The car can't be placed before it is complete.
        creation.Done += done =>
        {
            if (!done.IsSuccessFull || car == null || VehicleSpawner == null)
                return;
            car.SetMotion(
                VehicleSpawner.Transform,
                initializeTransform: true,
                isRestartTransform: true,
                forcePhysXTransform: true,
                Vector3.Zero,
                initialLongitudinalVelocity: 0f,
                raceLapIndexBegin: -1
            );
            car.Dynamics.TryLockMotion(false);
        };
        creation.Execute();
    }
}
