/*
 * Drives three rivals towards a stationary car and reports how often they touch it or fail to get
 * by. Measure loads each circuit in a fresh game loop, prepares its ground once, and then calls
 * Drive for eight places and three poses of the car, which makes 24 trials per circuit. Each Drive
 * builds its own field on the shared track and destroys its cars afterwards, so that trials don't
 * meet each other's cars.
 */
using Zorvik.Assets;
using Zorvik.Assets.Series;
using Zorvik.Common;
using Zorvik.Tests.Ai;
using Zorvik.Tests.Vehicle;
using Zorvik.TrackCommon;
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Benchmarks;

/// <summary>Rivals at full speed who come upon a person's car that stands on the road, at many places of all circuits.</summary>
public sealed class StandingCars : IMeasurement
{
    private const int PlacesPerCircuit = 8, Rivals = 3;
    /// <summary>
    /// Patience counts seconds at 60 steps each, so a trial gives up after 2040 steps.
    /// </summary>
    private const float StartBefore = 450f, Patience = 34f;

    public IEnumerable<Figure> Measure()
    {
        AssetsBuilder.Build(Device.ReadOnlyFolder);
        int trials = 0, touched = 0, held = 0;
        foreach (CircuitPlan plan in SeriesCircuits.All)
        {
            GameLoop.Stop();
            GameLoop.Start(new GameOptions { DataFolder = Directory.CreateTempSubdirectory("kivo-bench-").FullName });
            StaticConstructorAttribute.Initialize();
            Scenes.Load(plan.LevelName, additive: true);
            for (int i = 0; i < 2; i++) GameLoop.Step();
            SceneObject track = Track.Current!.SceneObject!;
            RacingLine line = track.GetComponent<RacingLineComponent>()!.RacingLine!;
            var ground = track.AddComponent<TrackMeshColliderToMaterial>();
            foreach (MeshCollider collider in track.GetComponentsInChildren<MeshCollider>())
                ground.TryAddMaterial(collider, collider.GetComponent<Renderer>()?.SharedMaterial);
            for (int i = 0; i < PlacesPerCircuit; i++)
                foreach ((float aside, float turnedInDeg) in new[] { (0f, 0f), (2f, 180f), (-1f, 90f) })
                {
                    (bool isTouched, bool isPassed) = Drive(line, ground, line.Length * (i + 0.5f) / PlacesPerCircuit, aside, turnedInDeg);
                    trials++;
                    touched += isTouched ? 1 : 0;
                    held += isPassed ? 0 : 1;
                }
        }
        yield return new Figure("Standing cars: touched by one of three rivals", 100.0 * touched / trials, "%");
        yield return new Figure("Standing cars: not passed by all three", 100.0 * held / trials, "%");
    }

    private static (bool IsTouched, bool IsPassed) Drive(
        RacingLine line, TrackMeshColliderToMaterial ground, float way, float aside, float turnedInDeg)
    {
        var field = new DriversField(line, ground);
        CarDynamics standing = field.Add(way, aside, isHero: true);
        for (int i = 0; i < Rivals; i++) field.Add(way - StartBefore - 14f * i, i % 2 == 0 ? 1.5f : -1.5f);
        (standing.IsAutomatic, standing.Inputs) = (false, new Driver { HandBrake = 1f });
        field.Begin();
        field.Step();
        // The car is turned only after the field has begun and made a step, relative to the
        // rotation it has by then.
        standing.SetMotion(standing.Position, standing.Rotation * Quaternion.Euler(0f, turnedInDeg, 0f), false, false, Vector3.Zero, true, 0f, 0, -1);
        CarDynamics[] rivals = [.. field.Cars.Skip(1)];
        foreach (CarDynamics car in rivals) car.ForceSimulationMode(DynamicsSimulationMode.Simplified);
        bool isTouched = false, isPassed = false;
        for (int i = 0; i < Patience * 60f && !isTouched && !isPassed; i++)
        {
            field.Step();
            isTouched = Array.Exists(rivals, car => DriversField.AreTouching(standing, car));
            // Repeat wraps the distance into one lap. On a line of 4000, a rival 450 behind reads
            // as 3550, so the upper limit keeps it from counting as past. All three must be more
            // than 12 ahead in the same step.
            isPassed = Array.TrueForAll(rivals, car => Maths.Repeat(car.RacingLineAnalyzer!.MainDistance - way, line.Length) is > 12f and < 1000f);
        }
        field.End();
        foreach (CarDynamics car in field.Cars) EngineObject.DestroyNow(car.SceneObject);
        // A touch also counts as passed, so that the second figure holds only trials that ran out
        // of time without contact.
        return (isTouched, isPassed || isTouched);
    }
}
