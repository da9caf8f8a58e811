/*
 * Places a player's car and a rival on a road with a line and a wall, to compare their shadows.
 * Build is shared with CarLamps, which replaces the light, the eye position and Arrange to show
 * the same cars at night.
 */
using Vehicle;
using Zorvik.Assets.Cars;
using Zorvik.Assets.Circuits;
using Zorvik.Assets.Series;
using Zorvik.Graphics;
using Zorvik.Racing.Rendering;

namespace Zorvik.Visual.World;

/// <summary>The player's car, which has its own detailed shadow, beside a rival's.</summary>
public class CarShadows : VisualScene
{
    public override string Shows => "the shadows of cars on the road: the player's in front, a rival's behind";
    public override bool NeedsContent => true;
    public override float ScreenshotTime => 2f;

    private protected virtual Landscape Light => new() { SunAzimuth = 75f, SunHeight = 32f };
    private protected virtual Vector3 Eye => new(4.2f, 2.9f, -5.2f);

    public override void Build()
    {
        Light.MakeLight();
        AddCamera(Eye, new Vector3(0f, 0.4f, 1f)).SceneObject.AddComponent<ZorvikCamera>();
        Add("Ground", Shapes.Plane(900f, 900f), Paint(Palette.Asphalt, 0.2f, 0.08f), default);
        // Lies 0.01 above the ground so that the two surfaces don't coincide.
        Add("Line", Shapes.Plane(0.2f, 300f), Paint(Palette.Paper, 0.2f, 0.08f), new Vector3(2.6f, 0.01f, 0f));
        Add("Wall", Shapes.Box(3f, 4f, 3f), Paint(Palette.Clay, 0.2f, 0.08f), new Vector3(9f, 2f, 7.5f));
        CatalogGarage.Open();
        Actor player = CatalogGarage.Make(VehicleTemplates.Player, SeriesIds.GenericCar, Vector3.Zero, Quaternion.Identity);
        Actor rival = CatalogGarage.Make(
            VehicleTemplates.Rival,
            SeriesIds.Cars + SeriesIds.CarsPerTeam,
            new Vector3(-3.4f, 0f, 7f),
            Quaternion.Identity
        );
        // Make returns before the rival is complete, so Arrange waits for this event.
        rival.CreationCompleted += _ => Arrange(player, rival);
    }

    /// <summary>
    /// Does nothing here; an override can add to the scene once it has both cars.
    /// </summary>
    private protected virtual void Arrange(Actor player, Actor rival) { }
}
