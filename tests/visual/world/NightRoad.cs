/*
 * Builds a moonlit road lined with posts, on which a car swings its headlights from side to side.
 * The daylight is recoloured to a dim blue, so the spot light stands out. That light hangs on a
 * child of the car, so Sweep turns only the car and the beam follows.
 */
using Zorvik.Graphics;

namespace Zorvik.Visual.World;

/// <summary>A car's headlights sweep over a road by moonlight.</summary>
public sealed class NightRoad : VisualScene
{
    public override string Shows => "headlights on a road at night";

    public override void Build()
    {
        Daylight night = Daylight.Create(50f, 150f);
        night.SunColor = new Color(0.55f, 0.7f, 1f);
        night.SunIntensity = 0.16f;
        night.UpColor = Color.FromHex(0x2E3C5C);
        night.DownColor = Color.FromHex(0x1E2230);
        night.ZenithColor = Color.FromHex(0x0B1430);
        night.HorizonColor = Color.FromHex(0x3A4C74);
        night.FogEnd = 220f;
        // Apply comes after the last change to the colours and the fog, so it works with the
        // complete set of values.
        night.Apply();
        AddCamera(new Vector3(-2.6f, 2.7f, -10f), new Vector3(0.5f, 0.9f, 6f));
        // The meadow lies 0.05 below the road, because two planes at the same height would flicker
        // where they overlap.
        Add("Meadow", Shapes.Plane(600f, 600f), Paint(Palette.Grass, shine: 0f), new Vector3(0f, -0.05f, 0f));
        Add("Road", Shapes.Plane(9f, 500f), Paint(Palette.Asphalt, 0.5f, 0.3f), default);
        var posts = new MeshBuilder();
        for (int i = 0; i < 60; i++)
        {
            for (int side = -1; side <= 1; side += 2)
            {
                posts.Color = i % 2 == 0 ? Palette.Signal : Palette.Paper;
                // Rows run from z = -30 to 265 in steps of 5. The road is 9 wide, so posts at x =
                // -5 and 5 stand just outside its edges at 4.5. The colour depends on i alone,
                // which gives both posts of a row the same one.
                posts.Add(Shapes.Box(0.16f, 1f, 0.1f, 0.02f), Matrix4x4.Translate(new Vector3(side * 5f, 0.5f, i * 5f - 30f)));
            }
        }
        Add("Posts", posts.Build("Posts"), Paint(Color.White, 0.3f, 0.2f), default);
        SceneObject car = Add("Car", LitStreet.CarMesh(Palette.Sun), Paint(Color.White, 0.8f, 0.6f), new Vector3(0.6f, 0f, -3f));
        new SceneObject("Lamps").AddComponent<LocalLightManager>();
        var lamp = new SceneObject("Headlights");
        lamp.Transform.SetParent(car.Transform, keepWorldPlace: false);
        lamp.Transform.LocalPosition = new Vector3(0f, 0.9f, 2.1f);
        lamp.Transform.LocalEulerAngles = new Vector3(4f, 0f, 0f);
        var light = lamp.AddComponent<LocalLight>();
        light.LightType = LightType.Spot;
        light.Color = new Color(1f, 0.94f, 0.81f);
        light.Intensity = 2.6f;
        light.Range = 45f;
        light.QuadraticFallOff = 37f;
        light.Angle = 68f;
        light.AngleFallOff = 36f;
        car.AddComponent<Sweep>();
    }

    private sealed class Sweep : Component
    {
        /// <summary>
        /// The angle is computed from the clock and not added up, so it can't drift. It stays
        /// within 14 degrees of straight ahead and repeats about every 4.8 seconds.
        /// </summary>
        protected override void OnFrame() => Transform.Rotation = Quaternion.Euler(0f, MathF.Sin(Clock.GameTime * 1.3f) * 14f, 0f);
    }
}
