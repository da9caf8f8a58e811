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
using Track = Zorvik.OlderTrack.Track;

namespace Zorvik.Visual.World;

/// <summary>A track of the older kind at work: one spline with a block of road on each of its pieces.</summary>
public sealed class OlderTrack : VisualScene
{
    public override string Shows => "a car that laps a small ring of the older kind: bent road, rails and trees, poles with cables, a tower";
    public override bool NeedsContent => true;
    public override float PictureTime => 4.5f;

    public override void Build()
    {
        CatalogGarage.Open();
        Track track = new OlderLevel().Track;
        track.SceneObject.AddComponent<RacingLineComponent>();
        Camera camera = AddCamera(track.GetPosition(0f) + new Vector3(0f, 6f, -12f), track.GetPosition(0.5f));
        camera.FarPlane = 2500f;
        EngineObject.Destroy(camera.GetComponent<Orbit>()!);
        camera.SceneObject.AddComponent<ZorvikCamera>();
        // The camera sleeps while the track's light is computed.
        Drive drive = new SceneObject("Drive").AddComponent<Drive>();
        (drive._track, drive._camera) = (track, camera.Transform);
    }

    /// <summary>Puts a car on the road as soon as there is one, and follows it.</summary>
    private sealed class Drive : Component
    {
        internal Track _track = null!;
        internal Transform _camera = null!;
        private CarDynamics? _car;
        private LineDriver? _pilot;

        protected override void OnFirstFrame() => StartRoutine(Begin());

        protected override void OnFrame()
        {
            if (_pilot is null) return;
            DynamicsManager.Instance.Update();
            _pilot.Think();
        }

        protected override void OnLateFrame()
        {
            if (_pilot is null) return;
            _camera.Position = _car!.Position - _car.ForwardVector * 9f + Vector3.Up * 3.4f;
            _camera.LookAt(_car.Position + _car.ForwardVector * 6f);
        }

        private IEnumerator Begin()
        {
            RacingLineComponent lines = _track.GetComponent<RacingLineComponent>()!;
            while (!_track.Deformed || !lines.IsRacingLineInitialized) yield return null;
            Matrix4x4 road = CurrentTrack.GetTransformRoadCenter(0.6f / OlderLevel.BlockCount);
            Quaternion heading = Quaternion.LookRotation(road.MultiplyVector(Vector3.Forward));
            Actor made = CatalogGarage.Make(VehicleTemplates.Player, SeriesIds.GenericCar, road.Position, heading);
            while (!made.IsCreationComplete) yield return null;
            _car = (CarDynamics)made.Dynamics;
            _car.MeshColliderToMaterial = _track.GetComponent<TrackMeshColliderToMaterial>();
            _car.PauseSimulation(false);
            _car.Analyzer.CreateRacingLineAnalyzer(lines.RacingLine, lines.ReversedRacingLine, cloneRacingLines: false, noWrongWay: false,
                stayOnMainItemSeries: false, checkpoints: null, raceLapCount: 1);
            _car.SetMotion(road.Position + Vector3.Up * 0.1f, heading, initializeTransform: true, isRestartTransform: true, Vector3.Zero,
                forceRigidBodyTransform: true, initialLongitudinalVelocity: 0f, simulationIterationCount: 50, raceLapIndexBegin: -1);
            _car.TryLockMotion(false);
            _car.Inputs = _pilot = new LineDriver(_car);
        }
    }
}
