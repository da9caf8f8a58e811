/*
 * Finds the cost of car shadows and lamps as the difference between two measurements of the same
 * scene. Measure sets up a dim light, a camera and twenty paused cars, and takes the time and
 * allocation of a step as a baseline. It then equips the cars, adds the head lights to a level
 * object and measures again. Anything else added between the two would be counted as shadows and
 * lamps.
 */
using Zorvik.Assets.Race;
using Zorvik.Assets.Startup;
using Zorvik.Graphics;
using Zorvik.Racing.Rendering;
using Zorvik.Rendering;
using Zorvik.Tests.Vehicle;
using Zorvik.Vehicle;

namespace Zorvik.Benchmarks.Render;

/// <summary>Measures the shadows and lamps of twenty cars at night, without drawing.</summary>
public sealed class LampsAndShadows : IMeasurement
{
    private const int Cars = 20;

    public IEnumerable<Figure> Measure()
    {
        QualityProfiles.AddManager(new SceneObject("Quality"), GraphicsQualityMode.High);
        SceneObject light = new("Light", typeof(Light), typeof(TrackRenderSettings));
        light.GetComponentInChildren<Light>()!.Intensity = 0.4f;
        light.Transform.EulerAngles = new Vector3(40f, 30f, 0f);
        var eye = new SceneObject("Eye", typeof(Camera), typeof(ZorvikCamera)) { Tag = Camera.MainTag };
        eye.Transform.Position = new Vector3(0f, 3f, -12f);
        // The cars stand in two columns, 2.6 apart lengthwise: car 3 is at x = 2, z = 7.8.
        CarDynamics[] cars =
        [
            .. Enumerable.Range(0, Cars).Select(i => RoadCar.Make(new Vector3(i % 2 * 4f - 2f, 0f, i * 2.6f), track: RoadCar.MakePlain())),
        ];
        foreach (CarDynamics car in cars)
            car.PauseSimulation(true);
        double plain = Measuring.Milliseconds(Step);
        double plainBytes = Measuring.AllocatedBytes(Step);

        // The first car is the player here and in the call to Initialize below; both must name the
        // same one.
        for (int i = 0; i < Cars; i++)
            Equip(cars[i].SceneObject, isPlayer: i == 0);
        var level = new SceneObject("Level");
        HeadLights.AddTo(level);
        level
            .GetComponentInChildren<VehicleProjectorManager>()!
            .Initialize([.. cars.Select(static car => car.Transform)], cars[0].Transform, isOnTrack: true);
        yield return new Figure("Twenty cars at night: shadows and lamps, a frame", Measuring.Milliseconds(Step) - plain, "ms");
        yield return new Figure("allocated by them in that frame", Measuring.AllocatedBytes(Step) - plainBytes, "bytes");

        static void Step() => GameLoop.Step(1.0 / 60);
    }

    private static void Equip(SceneObject car, bool isPlayer)
    {
        // The car is inactive while it is equipped, so that the new components become active with
        // their material, actor type and update mode already set.
        car.SetActive(false);
        FourWheelsShadowDynamicBlob shadow = car.AddComponent<FourWheelsShadowDynamicBlob>();
        shadow._shadowMaterial = new Material(Shader.Find(GameShaders.VehicleShadow)!);
        shadow._shadowActorType = isPlayer ? ShadowActorType.Player : ShadowActorType.Opponent;
        shadow._updateTimeSliced = !isPlayer;
        car.AddComponent<VehicleLighter>();
        car.SetActive(true);
    }
}
