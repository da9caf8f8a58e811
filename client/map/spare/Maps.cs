using Vehicle;
using Zorvik.Common;
using Zorvik.Common.Player;

/// <summary>Puts the player's first car into a level, to drive about in it.</summary>
public sealed class Maps : Component
{
    /// <summary>Where the car stands.</summary>
    [Authored] internal SceneObject VehicleSpawner = null!;
    [Authored] internal Actor VehicleTemplate = null!;

    /// <summary>The level tells all that it holds.</summary>
    public void OnLevelLoaded()
    {
        if (QuorPlayerHelper.RetrievePlayerCars(includeExtraVehicles: false) is not [var first, ..]) return;
        IAsyncOperation creation = Actor.CreateInstanceAsyncOperation(VehicleTemplate, first, out Actor car, Transform, "Car");
        // Only a whole car can stand on its springs.
        creation.Done += done =>
        {
            if (!done.IsSuccessFull || car == null || VehicleSpawner == null) return;
            car.SetMotion(VehicleSpawner.Transform, initializeTransform: true, isRestartTransform: true, forcePhysXTransform: true, Vector3.Zero,
                initialLongitudinalVelocity: 0f, raceLapIndexBegin: -1);
            car.Dynamics.TryLockMotion(false);
        };
        creation.Execute();
    }
}
