/*
 * Drives four cars along parallel lanes, each trailing its own effect from both rear corners. Lane
 * lays the ground, makes the car, hangs the effects on it and adds Run, which moves it along x on
 * each frame. Start positions are counted back from the screenshot time, so speed, place and
 * Seconds belong together. The cars share the parent _lanes, which gets its ParticlesCounter after
 * they are all in place.
 */
using Zorvik.Assets;
using Zorvik.Assets.Cars;
using Zorvik.Assets.Effects;
using Zorvik.Assets.Series;
using Zorvik.Common.Particles;

namespace Zorvik.Visual.World;

/// <summary>Four cars, each with different particles.</summary>
public sealed class Particles : UiScene
{
    private const float LaneWidth = 4.4f;
    /// <summary>
    /// Length of the stretch a car drives before it starts over, from x -35 to 35.
    /// </summary>
    private const float Turn = 70f;
    private const float Seconds = 2.6f;

    private SceneObject _lanes = null!;

    public override string Shows => "tyre smoke, dust, sparks and grass in the afternoon sun";
    public override bool NeedsContent => true;
    public override float ScreenshotTime => Seconds;

    public override void Build()
    {
        AddEvents();
        Daylight.Create(34f, 118f);
        Camera camera = AddCamera(new Vector3(9f, 3.9f, -13.5f), new Vector3(-2.6f, 0.5f, 1f));
        camera.FieldOfView = 44f;
        Add("Meadow", Shapes.Plane(900f, 900f), Paint(Palette.Grass, shine: 0f), new Vector3(0f, -0.06f, 0f));
        CatalogGarage.Open();
        _lanes = new SceneObject("Lanes");
        Lane(0, Palette.Grass, 0, 9f, 4.5f, ParticleRecipes.Grass("Grass", Palette.Grass));
        Lane(1, Palette.Asphalt, 1, 12f, 1.5f, ParticleRecipes.TyreSmoke("Smoke", new Color(0.88f, 0.89f, 0.92f)));
        Lane(2, Palette.Sand, 2, 11f, -1f, ParticleRecipes.Dust("Dust", Palette.Sand));
        Lane(3, Palette.Asphalt, 0, 14f, -3f, ParticleRecipes.Sparks("Sparks", Color.FromHex(0xFFC46B)));
        _lanes.AddComponent<ParticlesCounter>();
    }

    /// <summary>Adds a strip of ground with a car that passes the given position at the time of the screenshot.</summary>
    private void Lane(int number, Color ground, int shape, float speed, float place, ParticleSystem effect)
    {
        // The lanes lie at z -6, -1.6, 2.8 and 7.2. Each strip is 0.3 narrower than a lane, so the
        // meadow shows between them.
        float z = -6f + number * LaneWidth;
        Add("Ground", Shapes.Plane(400f, LaneWidth - 0.3f), Paint(ground, shine: 0.03f), new Vector3(0f, -0.03f, z));
        // The smoke car starts at 1.5 - 12 * 2.6 = -29.7. The spark car would start at -39.4,
        // which Run wraps to 30.6, and it still arrives at -3.
        SceneObject car = CatalogGarage
            .Make(
                VehicleTemplates.Menu,
                SeriesIds.GenericCar + shape,
                new Vector3(place - speed * Seconds, 0f, z),
                Quaternion.Euler(0f, 90f, 0f)
            )
            .SceneObject;
        car.Transform.SetParent(_lanes.Transform, keepWorldPlace: true);
        car.AddComponent<Run>().Speed = speed;
        foreach (float side in new[] { -0.8f, 0.8f })
        {
            // The left side uses the given effect and the right side a clone, since one system
            // cannot hang in two places.
            ParticleSystem own = side < 0f ? effect : EngineObject.Clone(effect);
            own.Transform.SetParent(car.Transform, keepWorldPlace: false);
            own.Transform.LocalPosition = new Vector3(side, 0.06f, -2f);
            // Points the effect backwards and 28 degrees upwards.
            own.Transform.LocalRotation = Quaternion.Euler(-28f, 180f, 0f);
        }
    }

    private sealed class Run : Component
    {
        public float Speed;

        protected override void OnFrame()
        {
            Vector3 at = Transform.Position;
            // Repeat counts from zero, so half the length is added before and taken off after: 36
            // becomes 71, then 1, then -34.
            at.X = Maths.Repeat(at.X + Speed * Clock.FrameTime + Turn * 0.5f, Turn) - Turn * 0.5f;
            Transform.Position = at;
        }
    }
}
