using Zorvik.Assets.Cars;
using Zorvik.Assets.Series;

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
        CatalogGarage.Open();
        foreach (TeamPlan team in SeriesTeams.All)
            CatalogGarage.Make(VehicleTemplates.Rival, SeriesIds.Cars + SeriesIds.CarsPerTeam * team.Id,
                new Vector3(team.Id % 2 * -4f, 0f, team.Id * -4f), Quaternion.Identity);
    }
}
