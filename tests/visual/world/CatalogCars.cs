using Database;
using QuorProfile;
using Vehicle;
using Zorvik.Assets.Cars;
using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Series;
using Zorvik.Common;

namespace Zorvik.Visual.World;

/// <summary>A car of each team, made as a race makes its rivals.</summary>
public sealed class CatalogCars : VisualScene
{
    public override string Shows => "the grid of the season: each team's car, made from its record in the catalog";
    public override bool NeedsContent => true;

    public override void Build()
    {
        Daylight.Create(60f, 250f);
        AddCamera(new Vector3(7f, 5f, 9f), new Vector3(-4f, 0.2f, -9f)).FieldOfView = 42f;
        Add("Ground", Shapes.Plane(900f, 900f), Paint(Palette.Asphalt, 0.2f, 0.08f), default);
        var source = new Database.Database();
        foreach (IDatabaseData data in CatalogDatabase.BuildData()) source._databaseData.Add(data);
        var managers = new SceneObject("managers");
        StartData.AddManagers(managers);
        DatabaseManager database = managers.GetComponent<DatabaseManager>()!;
        database._database = Database.Database._Deserialize(DtdTools.Serialize(source), database.Catalogs)!;
        database.GetCatalog<Catalog>()!.RaiseLoadedEvent();
        Actor template = Resources.Load<SceneObject>(VehicleTemplates.Rival)!.GetComponent<Actor>()!;
        foreach (TeamPlan team in SeriesTeams.All)
        {
            var profile = new QuorVehicleProfile { ModelDescUniqueID = SeriesIds.Cars + 3 * team.Id };
            IAsyncOperation making = Actor.CreateInstanceAsyncOperation(template, profile, out Actor car, null, team.Car);
            var place = new Vector3(team.Id % 2 * -4f, 0f, team.Id * -4f);
            car.CreationCompleted += car =>
            {
                car.Dynamics.SetTransform(place, Quaternion.Identity, Vector3.Zero);
                car.Dynamics.UpdateRigidBodyMotion(true);
            };
            making.Execute();
        }
    }
}
