/*
 * Opens the car catalog and makes single cars from it by model number. A scene has to add a
 * catalog before it calls Make, either with Open or, like CarStudio, with one of its own. Make
 * starts the creation and hands back the car at once; a callback adds the driver and places the
 * physics body later.
 */
using QuorProfile;
using Vehicle;
using Zorvik.Assets.Cars;
using Zorvik.Assets.Catalogs;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Race;

namespace Zorvik.Visual.World;

/// <summary>Creates cars from the catalog, for scenes that don't run the whole game.</summary>
internal static class CatalogGarage
{
    private static readonly KivoHelmet[] _helmets = [.. SeasonRecords.Build().Helmets.Values];

    /// <summary>Adds the car catalog to the database.</summary>
    public static void Open() =>
        (Database.DatabaseManager.TryGetInstance ?? new SceneObject("Database").AddComponent<Database.DatabaseManager>()).Catalogs.Add(
            VehicleRecords.MakeCatalog()
        );

    /// <summary>Returns the car immediately. Its model and driver are complete some frames later.</summary>
    public static Actor Make(string template, int model, Vector3 place, Quaternion turn, bool hasDriver = true)
    {
        var profile = new QuorVehicleProfile { ModelDescUniqueID = model };
        IAsyncOperation making = Actor.CreateInstanceAsyncOperation(
            Resources.Load<SceneObject>(template)!.GetComponent<Actor>()!,
            profile,
            out Actor made,
            null,
            $"Car {model}"
        );
        made.Transform.SetPositionAndRotation(place, turn);
        // Attached before Execute, so the completion can't be missed.
        made.CreationCompleted += car =>
        {
            if (hasDriver && SeatedPilot.Seat(car, warnsWithoutSeat: true) is { } pilot)
            {
                pilot.Model.SetHandsPosition(0f);
                // The model number picks the helmet, so a model gets the same one each time.
                pilot.SetHelmet(_helmets[model % _helmets.Length], worn: null);
            }
            if (!car.HasDynamics)
                return;
            // The transform was set before the dynamics were ready, so the body is moved to the
            // same place, without speed.
            car.Dynamics.SetTransform(place, turn, Vector3.Zero);
            car.Dynamics.UpdateRigidBodyMotion(true);
        };
        making.Execute();
        return made;
    }
}
