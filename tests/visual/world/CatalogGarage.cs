using QuorProfile;
using Vehicle;
using Zorvik.Assets.Cars;

namespace Zorvik.Visual.World;

/// <summary>Makes cars of the catalog as the game does, for scenes without the rest of it.</summary>
internal static class CatalogGarage
{
    /// <summary>The database knows the cars from now on.</summary>
    public static void Open() =>
        (Database.DatabaseManager.TryGetInstance ?? new SceneObject("Database").AddComponent<Database.DatabaseManager>())
        .Catalogs.Add(VehicleRecords.MakeCatalog());

    /// <summary>It is there at once, and complete some frames later.</summary>
    public static Actor Make(string template, int model, Vector3 place, Quaternion turn)
    {
        var profile = new QuorVehicleProfile { ModelDescUniqueID = model };
        IAsyncOperation making = Actor.CreateInstanceAsyncOperation(Resources.Load<SceneObject>(template)!.GetComponent<Actor>()!, profile,
            out Actor made, null, $"Car {model}");
        made.Transform.SetPositionAndRotation(place, turn);
        made.CreationCompleted += car =>
        {
            if (!car.HasDynamics) return;
            car.Dynamics.SetTransform(place, turn, Vector3.Zero);
            car.Dynamics.UpdateRigidBodyMotion(true);
        };
        making.Execute();
        return made;
    }
}
