/*
 * Stands one car for each entry of VehicleModels.Cars on a wide asphalt ground, seen by a camera
 * that LOOK_FROM can move. Build sets up light, camera and ground, then opens the catalog garage
 * before it asks the garage for cars.
 */
using Zorvik.Assets;
using Zorvik.Assets.Cars;
using Zorvik.Assets.Series;

namespace Zorvik.Visual.World;

/// <summary>The three cars with their driver, as menus show them.</summary>
public sealed class SingleSeaters : VisualScene
{
    public override string Shows => "the cars of the three makers and their driver, assembled from the catalog as in a garage";
    public override string Variables => "LOOK_FROM=4.6,1.7,5.4,0.4,0.5,0.2: position of the camera and its target";
    public override bool NeedsContent => true;

    public override void Build()
    {
        Daylight.Create(40f, 150f);
        string? view = Environment.GetEnvironmentVariable("LOOK_FROM");
        // A value that is set must hold at least six numbers, or the indexing below throws.
        float[] at = view is null ? [4.6f, 1.7f, 5.4f, 0.4f, 0.5f, 0.2f] : [.. view.Split(',').Select(float.Parse)];
        AddCamera(new Vector3(at[0], at[1], at[2]), new Vector3(at[3], at[4], at[5])).FieldOfView = 42f;
        Camera.Main!.NearPlane = 0.05f;
        Add("Ground", Shapes.Plane(900f, 900f), Paint(Palette.Asphalt, 0.2f, 0.08f), default);
        CatalogGarage.Open();
        // The second car stands at (-2.9, 0, -1.4) and the third at (-5.8, 0, -2.8). The series
        // ids must be consecutive from GenericCar on.
        for (int shape = 0; shape < VehicleModels.Cars.Length; shape++)
        {
            CatalogGarage.Make(
                VehicleTemplates.Menu,
                SeriesIds.GenericCar + shape,
                new Vector3(shape * -2.9f, 0f, shape * -1.4f),
                Quaternion.Identity
            );
        }
    }
}
