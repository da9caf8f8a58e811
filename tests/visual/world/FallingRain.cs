/*
 * Sets up a wet night road and films it twice, side by side, under one weather. Build makes the
 * light, the ground and the lamps, then two cameras at the same spot. The first stays where it is.
 * The second gets a Drive component, which moves it each frame, and a spot light that hangs on it
 * as a child and so travels along.
 */
using Zorvik.Assets.Circuits;
using Zorvik.Assets.Startup;
using Zorvik.Graphics;

namespace Zorvik.Visual.World;

/// <summary>Rain at night with drops on the camera's glass, seen from a standing and from a fast car.</summary>
public sealed class FallingRain : VisualScene
{
    public override string Shows => "rain seen from a standing car and from a fast one";

    public override void Build()
    {
        QualityProfiles.Apply(new SceneObject("Level"));
        new Landscape
        {
            Sun = new Color(0.66f, 0.78f, 1f),
            SunStrength = 0.34f,
            LightFromAbove = Color.FromHex(0x42548A),
            LightFromBelow = Color.FromHex(0x34344C),
            Zenith = Color.FromHex(0x0A1230),
            Horizon = Color.FromHex(0x2A3C70),
            FogStart = 100f,
            FogEnd = 900f,
            Rain = 1f,
            Clouds = 0.9f,
            GlowFrom = 0.78f,
        }.MakeLight();
        new SceneObject("Lamps").AddComponent<LocalLightManager>();
        // The meadow lies 0.05 below the road, as two planes at one height would flicker through
        // each other.
        Add("Meadow", Shapes.Plane(900f, 900f), Paint(Palette.Grass, shine: 0f), new Vector3(0f, -0.05f, 300f));
        Add("Road", Shapes.Plane(9f, 900f), Paint(Palette.Asphalt, 0.6f, 0.5f), new Vector3(0f, 0f, 300f));
        // The lamps stand 12 apart, from z = 0 to 708, and even and odd ones take opposite sides
        // of the road.
        for (int i = 0; i < 60; i++)
            Add("Lamp", Shapes.Sphere(0.25f, 10, 6), new Material(BuiltInShaders.Unlit), new Vector3(i % 2 == 0 ? -6f : 6f, 4f, i * 12f));
        for (int i = 0; i < 2; i++)
        {
            var eye = new SceneObject("Eye") { Tag = Camera.MainTag };
            eye.SetActive(false);
            eye.Transform.Position = new Vector3(0f, 1.4f, 0f);
            eye.AddComponent<Camera>().FieldOfView = 50f;
            // i = 0 gets the left half of the screen, i = 1 the right half.
            eye.AddComponent<ZorvikCamera>()._cameraViewPort = new Rect(i * 0.5f, 0f, 0.5f, 1f);
            eye.SetActive(true);
            if (i == 0)
                continue;
            eye.AddComponent<Drive>();
            var lamp = new SceneObject("Headlights");
            lamp.Transform.SetParent(eye.Transform, keepWorldPlace: false);
            lamp.Transform.LocalPosition = new Vector3(0f, -0.6f, 1f);
            var light = lamp.AddComponent<LocalLight>();
            light.LightType = LightType.Spot;
            light.Color = new Color(1f, 0.94f, 0.81f);
            light.Intensity = 2.6f;
            light.Range = 45f;
            light.QuadraticFallOff = 37f;
            light.Angle = 68f;
            light.AngleFallOff = 36f;
        }
    }

    private sealed class Drive : Component
    {
        /// <summary>
        /// The remainder sends the car back to z = 0 every 0.75 seconds: after 1 second, 60 % 45
        /// gives 15. The whole position is overwritten, so the eye height of 1.4 from Build is
        /// repeated here.
        /// </summary>
        protected override void OnFrame() => Transform.Position = new Vector3(0f, 1.4f, Clock.GameTime * 60f % 45f);
    }
}
