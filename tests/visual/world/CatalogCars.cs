/*
 * Lines up a car of each team in a staggered grid and lets the user slide a camera along it. Build
 * opens the catalog before it makes the cars. AddCameraOnRail lays a straight spline beside the
 * grid and replaces the camera's usual orbit control with a CameraSpline that follows it.
 */
using Zorvik.Assets.Cars;
using Zorvik.Assets.Series;
using Zorvik.TrackCommon;
using static Engine.EngineObject;

namespace Zorvik.Visual.World;

/// <summary>One car of each team, created like the rivals of a race.</summary>
public sealed class CatalogCars : VisualScene
{
    private const float RailLength = 45f;

    public override string Shows => "the season's grid, with a car of each team from the catalog. Drag to move along it";
    public override bool NeedsContent => true;

    public override void Build()
    {
        Daylight.Create(60f, 250f);
        AddCameraOnRail();
        Add("Ground", Shapes.Plane(900f, 900f), Paint(Palette.Asphalt, 0.2f, 0.08f), default);
        CatalogGarage.Open();
        foreach ((int place, TeamPlan team) in SeriesTeams.All.Index())
        {
            // Odd places stand 4 to the side, and each car is 4 further back: place 3 is at x -4,
            // z -12.
            CatalogGarage.Make(
                VehicleTemplates.Rival,
                SeriesIds.Cars + SeriesIds.CarsPerTeam * team.Id,
                new Vector3(place % 2 * -4f, 0f, place * -4f),
                Quaternion.Identity
            );
        }
    }

    /// <summary>Adds a camera that moves on a rail beside the cars and looks back at them.</summary>
    private static void AddCameraOnRail()
    {
        var rail = new SceneObject("Rail");
        rail.Transform.SetPositionAndRotation(new Vector3(7f, 5f, 9f - RailLength), Quaternion.Euler(0f, -90f, 0f));
        Spline way = rail.AddComponent<Spline>();
        // The quarter turn cancels the rail's own, so the spline runs along the world's +Z, from z
        // -36 to 9.
        way.AddVertex().Transform(Matrix4x4.Rotate(Quaternion.Euler(0f, 90f, 0f)));
        way.InsertVertex(1, new SplineVertex { InitialLocalForwardPosition = RailLength });
        new SceneObject("Fingers").AddComponent<TouchDeviceInputManager>();

        Camera camera = AddCamera(Vector3.Zero, Vector3.Forward);
        camera.FieldOfView = 42f;
        // Removed at once, as Orbit and CameraSpline would both move the camera.
        DestroyNow(camera.GetComponent<Orbit>());
        camera.SceneObject.SetActive(false);
        camera.Transform.SetParent(rail.Transform);
        var slide = camera.SceneObject.AddComponent<CameraSpline>();
        slide._spline = way;
        // Starts at the far end of the rail, near the first car.
        slide._initialPosition = RailLength;
        slide._touchSensitivity = 25f;
        slide._localEulerAngles = new Vector3(12.8f, -148.6f, 0f);
        camera.SceneObject.SetActive(true);
    }
}
