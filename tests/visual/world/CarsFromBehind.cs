/*
 * Shows the first six teams' cars in two rows of three, from a low camera behind them. Each car is
 * made as a rival, with a model number worked out from its team's id.
 */
using Zorvik.Assets.Cars;
using Zorvik.Assets.Series;

namespace Zorvik.Visual.World;

/// <summary>Cars as a driver sees them from behind.</summary>
public sealed class CarsFromBehind : VisualScene
{
    private const int Columns = 3;

    public override string Shows => "cars of six teams, seen from behind as in a race";
    public override bool NeedsContent => true;
    public override float ScreenshotTime => 3f;

    public override void Build()
    {
        Daylight.Create(50f, 140f);
        AddCamera(new Vector3(0f, 2.3f, -6.9f), new Vector3(0f, 0.3f, 0f)).FieldOfView = 44f;
        Add("Ground", Shapes.Plane(900f, 900f), Paint(Palette.Asphalt, 0.2f, 0.08f), default);
        CatalogGarage.Open();
        // The id, not the loop order, sets the place: team 5 gets column 2 of row 1, at x 2.6 and
        // z 7.
        foreach (TeamPlan team in SeriesTeams.All.Take(2 * Columns))
        {
            CatalogGarage.Make(
                VehicleTemplates.Rival,
                SeriesIds.Cars + SeriesIds.CarsPerTeam * team.Id,
                new Vector3((team.Id % Columns - 1) * 2.6f, 0f, team.Id / Columns * 7f),
                Quaternion.Identity
            );
        }
    }
}
