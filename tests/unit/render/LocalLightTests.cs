/*
 * Checks the limits that LocalLight puts on its own values, and how LocalLightManager picks one
 * lamp and passes it to the shaders. AddLamp builds lamps with a distance set by hand. Show makes
 * the manager choose again, then compares the active lamp and both keywords, so shader values are
 * read after a call to it.
 */
using Zorvik.Graphics;

namespace Zorvik.Tests.Render;

/// <summary>The single lamp that shaders support.</summary>
public sealed class LocalLightTests : GameTest
{
    [Fact]
    public void LocalLightFallOffsAreLimitedByRangeAndAngle()
    {
        var light = new SceneObject("Lamp").AddComponent<LocalLight>();
        // 12 exceeds the default range of 10 and is cut to it. Lowering Range or Angle afterwards
        // pulls the fall-offs down too, here to 5 and 3.
        light.QuadraticFallOff = 12f;
        Assert.Equal(10f, light.QuadraticFallOff);
        light.Range = 5f;
        light.Angle = 3f;
        Assert.Equal((5f, 3f), (light.QuadraticFallOff, light.AngleFallOff));
        light.AngleFallOff = 0f;
        Assert.Equal(0.001f, light.AngleFallOff);
        light.LightType = LightType.Directional;
        ExpectError("Only Point or Spot are available.");
        Assert.Equal(LightType.Point, light.LightType);
    }

    [Fact]
    public void OnlyTheNearestLocalLightReachesTheShaders()
    {
        var manager = new SceneObject("Lamps").AddComponent<LocalLightManager>();
        LocalLight spot = AddLamp(LightType.Spot, 4f);
        LocalLight point = AddLamp(LightType.Point, 9f);
        Show(spot, "LOCALLIGHT_SPOT");
        Vector4 edges = Shader.Globals.GetVector("_LocalLightFallOff0");
        // X and Y are cosines of half angles: cos 45° = 0.7071 and cos 42.5° = 0.7373. Z and W are
        // squared distances, 10² and 8².
        Assert.Equal(0.7071f, MathF.Round(edges.X, 4));
        Assert.Equal(0.7373f, MathF.Round(edges.Y, 4));
        Assert.Equal(100f, edges.Z);
        Assert.Equal(64f, edges.W);
        Assert.Equal(new Vector4(0f, 0f, -1f, 0f), Shader.Globals.GetVector("_LocalLightDirection0"));

        point.SqrDistanceToMainCamera = 1f;
        Show(point, "LOCALLIGHT_POINT");
        point.Enabled = false;
        Show(spot, "LOCALLIGHT_SPOT");
        spot.Enabled = false;
        Show(null, "");

        void Show(LocalLight? lamp, string keyword)
        {
            // The lamps sit on separate objects, so this message doesn't reach them, just the
            // manager.
            manager.SceneObject.SendMessageRecursive("OnFrame", bIncludeInactive: false);
            Assert.Same(lamp, manager.ActiveLocalLight);
            Assert.Equal(keyword == "LOCALLIGHT_SPOT", Shader.GlobalKeywords["LOCALLIGHT_SPOT"]);
            Assert.Equal(keyword == "LOCALLIGHT_POINT", Shader.GlobalKeywords["LOCALLIGHT_POINT"]);
        }
    }

    private static LocalLight AddLamp(LightType type, float squareDistance)
    {
        var lamp = new SceneObject("Lamp").AddComponent<LocalLight>();
        lamp.LightType = type;
        lamp.SqrDistanceToMainCamera = squareDistance;
        return lamp;
    }
}
