/*
 * Equips the level's child Lights with a manager for local lights and one that projects light
 * before and behind the cars.
 */
using Zorvik.Graphics;
using Zorvik.Racing.Rendering;

namespace Zorvik.Assets.Race;

/// <summary>The light of the cars' lamps at night.</summary>
internal static class HeadLights
{
    public static void AddTo(SceneObject level) =>
        level
            .Child("Lights")
            .With<LocalLightManager>()
            .With<VehicleProjectorManager>(static lights =>
            {
                lights._frontProjectorMaterial = new Material(Shader.Find(GameShaders.FrontProjector)!) { Name = "Light before cars" };
                lights._backProjectorMaterial = new Material(Shader.Find(GameShaders.BackProjector)!) { Name = "Light behind cars" };
                VehicleProjectorParameters light = lights._parameters;
                light.LightPitchAngle = 6f;
                light.LightRange = 70f;
                // Both fall-off values lie inside their limits, 62 of 70 for the range and 44 of
                // 72 for the angle; keep them smaller when changing either.
                light.LightRangeQuadraticFallOff = 62f;
                light.LightAngle = 72f;
                light.LightAngleFalloff = 44f;
                light.LightColor = new Color(1f, 0.95f, 0.85f);
                light.LightIntensity = 1.6f;
            });
}
