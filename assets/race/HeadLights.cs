using Zorvik.Graphics;
using Zorvik.Racing.Rendering;

namespace Zorvik.Assets.Race;

/// <summary>The light of the cars' lamps at night.</summary>
internal static class HeadLights
{
    public static void AddTo(SceneObject level) => level.Child("Lights").With<LocalLightManager>().With<VehicleProjectorManager>(static lights =>
    {
        lights._frontProjectorMaterial = new Material(Shader.Find(GameShaders.FrontProjector)!) { Name = "Light before cars" };
        lights._backProjectorMaterial = new Material(Shader.Find(GameShaders.BackProjector)!) { Name = "Light behind cars" };
        VehicleProjectorParameters light = lights._parameters;
        (light.LightPitchAngle, light.LightRange, light.LightRangeQuadraticFallOff) = (6f, 70f, 62f);
        (light.LightAngle, light.LightAngleFalloff) = (72f, 44f);
        (light.LightColor, light.LightIntensity) = (new Color(1f, 0.95f, 0.85f), 1.6f);
    });
}
