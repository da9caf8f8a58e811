using System.Collections;
using Vehicle;
using Zorvik.Assets.Cars;
using Zorvik.Assets.Series;
using Zorvik.Driving;
using Zorvik.Graphics;
using Zorvik.TrackCommon;
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;
using Component = Engine.Component;

namespace Zorvik.Visual.World;

/// <summary>Puts a car on a track as soon as the track is built, and drives it along the racing line. The scene needs the shipped content.</summary>
internal sealed class TestCar : Component
{
    private Transform _camera = null!;
    private SceneObject _track = null!;
    private Func<bool> _isBuilt = null!;
    private float _start;
    private CarDynamics? _car;
    private LineDriver? _pilot;

    /// <param name="isBuilt">Returns whether there is road to drive on.</param>
    /// <param name="start">The car's starting position as a share of the track's length.</param>
    public static void Send(Camera camera, SceneObject track, Func<bool> isBuilt, float start)
    {
        track.AddComponent<RacingLineComponent>();
        EngineObject.Destroy(camera.GetComponent<Orbit>()!);
        camera.SceneObject.AddComponent<ZorvikCamera>();
        // The camera is inactive while a track's light is computed, so this component needs an object of its own.
        TestCar car = new SceneObject("Test car").AddComponent<TestCar>();
        car._camera = camera.Transform;
        car._track = track;
        car._isBuilt = isBuilt;
        car._start = start;
    }

    protected override void OnFirstFrame() => StartRoutine(Begin());

    protected override void OnFrame()
    {
        if (_pilot is null)
            return;
        DynamicsManager.Instance.Update();
        _pilot.UpdateInputs();
    }

    protected override void OnLateFrame()
    {
        if (_pilot is null)
            return;
        _camera.Position = _car!.Position - _car.ForwardVector * 9f + Vector3.Up * 3.4f;
        _camera.LookAt(_car.Position + _car.ForwardVector * 6f);
    }

    private IEnumerator Begin()
    {
        RacingLineComponent lines = _track.GetComponent<RacingLineComponent>()!;
        while (!_isBuilt() || !lines.IsRacingLineInitialized)
            yield return null;
        Matrix4x4 road = CurrentTrack.GetTransformRoadCenter(_start);
        Quaternion heading = Quaternion.LookRotation(road.MultiplyVector(Vector3.Forward));
        Actor made = CatalogGarage.Make(VehicleTemplates.Player, SeriesIds.GenericCar, road.Position, heading);
        while (!made.IsCreationComplete)
            yield return null;
        _car = (CarDynamics)made.Dynamics;
        _car.MeshColliderToMaterial = _track.GetComponent<TrackMeshColliderToMaterial>();
        _car.PauseSimulation(false);
        _car.Analyzer.CreateRacingLineAnalyzer(
            lines.RacingLine,
            lines.ReversedRacingLine,
            cloneRacingLines: false,
            noWrongWay: false,
            stayOnMainItemSeries: false,
            checkpoints: null,
            raceLapCount: 1
        );
        _car.SetMotion(
            road.Position + Vector3.Up * 0.1f,
            heading,
            initializeTransform: true,
            isRestartTransform: true,
            Vector3.Zero,
            forceRigidBodyTransform: true,
            initialLongitudinalVelocity: 0f,
            simulationIterationCount: 50,
            raceLapIndexBegin: -1
        );
        _car.TryLockMotion(false);
        _pilot = new LineDriver(_car);
        _car.Inputs = _pilot;
    }
}
