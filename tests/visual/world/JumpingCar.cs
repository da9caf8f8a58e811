/*
 * Builds a scene with two catalog cars, and each gets extra components. The jumping car gets its
 * shadow fader and its Jump component at once, and Jump then sets the car's height in each frame.
 * The other car gets its components in a CreationCompleted handler, so they arrive when that event
 * is raised.
 */
using Vehicle;
using Zorvik.Assets.Cars;
using Zorvik.Assets.Circuits;
using Zorvik.Assets.Series;
using Zorvik.Graphics;
using Zorvik.Racing.Rendering;

namespace Zorvik.Visual.World;

/// <summary>Two cars with components that the game's own cars don't use.</summary>
public sealed class JumpingCar : VisualScene
{
    private const float Height = 0.7f;

    public override string Shows =>
        "a jumping car whose shadow stays on the ground and fades. On the other car the farthest wheel is hidden, and only two wheels are in the sun";
    public override bool NeedsContent => true;
    public override float ScreenshotTime => 2f;

    public override void Build()
    {
        new Landscape { SunAzimuth = 75f, SunHeight = 34f }.MakeLight();
        Camera camera = AddCamera(new Vector3(5.6f, 4.4f, 9.5f), new Vector3(-0.3f, 0.2f, 0.2f));
        camera.FieldOfView = 40f;
        camera.SceneObject.AddComponent<ZorvikCamera>();
        Add("Ground", Shapes.Plane(900f, 900f), Paint(Palette.Paper, 0.2f, 0.08f), default);
        CatalogGarage.Open();
        Actor jumper = CatalogGarage.Make(VehicleTemplates.Menu, SeriesIds.GenericCar, new Vector3(1.9f, 0f, 0f), Quaternion.Identity);
        jumper.SceneObject.AddComponent<VehicleShadowFader>().AltitudeForMaxFade = 1f;
        jumper.SceneObject.AddComponent<Jump>();
        Actor other = CatalogGarage.Make(
            VehicleTemplates.Menu,
            SeriesIds.GenericCar + 1,
            new Vector3(-1.9f, 0f, -0.5f),
            Quaternion.Identity
        );
        // Set before the handler below is attached, so the car already has this value when its
        // components are added.
        other.MergeDomain = ActorMergeDomain.Nothing;
        other.CreationCompleted += static car =>
        {
            car.SceneObject.AddComponent<DynamicLODGroup>()._lods.AddRange([0.2f, 0.07f, 0.004f]);
            car.SceneObject.AddComponent<FourWheelsDimmer>();
            car.SceneObject.AddComponent<FourWheelsHider>();
        };
    }

    private sealed class Jump : Component
    {
        private float _time;

        protected override void OnFrame()
        {
            _time += Clock.FrameTime;
            // The height is computed from the total time and not added up, so it can't drift, and
            // X and Z stay as placed. The absolute value turns each half wave into a jump of π /
            // 2.2, about 1.43 s. At 2 s it gives 0.7 × |sin 4.4|, about 0.67.
            Transform.Position = Transform.Position with { Y = Height * MathF.Abs(MathF.Sin(_time * 2.2f)) };
        }
    }
}
