using System.Collections;
using Vehicle;
using Zorvik.Assets;
using Zorvik.Assets.Cars;
using Zorvik.Assets.Circuits;
using Zorvik.Assets.Series;
using Zorvik.Driving;
using Zorvik.Graphics;
using Zorvik.OlderTrack;
using Zorvik.TrackCommon;
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;
using Block = Zorvik.OlderTrack.Block;
using Component = Engine.Component;
using Track = Zorvik.OlderTrack.Track;
using TrackEnvironment = Zorvik.OlderTrack.TrackEnvironment;

namespace Zorvik.Visual.World;

/// <summary>A level with a track of the older kind, made by code: one spline with a block of road on each of its pieces.</summary>
public sealed class OlderTrack : VisualScene
{
    private const int BlockCount = 24;
    private const float BlockLength = 40f, HalfRoad = TrackMaking.TemplateHalfRoad, Side = TrackMaking.TemplateSide;

    private readonly CircuitMaterials _materials = new();
    private readonly Transform _templates = new SceneObject("Templates").Transform;

    public override string Shows => "a car that laps a small ring of the older kind: bent road, rails and trees, poles with cables, a tower";
    public override bool NeedsContent => true;
    public override float PictureTime => 4.5f;

    public override void Build()
    {
        CatalogGarage.Open();
        _templates.SceneObject.SetActive(false);
        var level = new SceneObject("Level");
        SceneObject holder = new("Track");
        holder.Transform.SetParent(level.Transform);
        holder.AddComponent<RacingLineComponent>();
        Track track = holder.AddComponent<Track>();
        track.Environment = DataAsset.Create<TrackEnvironment>();
        track.subBlocks = DressBlocks(track.Environment, out SceneObject pole);
        for (int i = 0; i < BlockCount; i++) track.AddBlock();
        LayRing(track);
        track.MeasureBlocks();
        foreach (Block block in track.Blocks) block.Locators.Add(pole, rotation: 0f, scale: 1f);
        track.Blocks[2].LandMarks.Add(new Zorvik.OlderTrack.BlockLandmark { Model = Tower(), Position = new Vector3(24f, 0f, 20f) });
        Add("Meadow", Shapes.Plane(1800f, 1800f), _materials.Land, Vector3.Down * 4f);

        Daylight daylight = Daylight.Create(34f, 60f);
        (daylight.FogStart, daylight.FogEnd) = (250f, 1800f);
        daylight.Apply();
        Camera camera = AddCamera(track.GetPosition(0f) + new Vector3(0f, 6f, -12f), track.GetPosition(0.5f));
        camera.FarPlane = 2500f;
        EngineObject.Destroy(camera.GetComponent<Orbit>()!);
        camera.SceneObject.AddComponent<ZorvikCamera>();
        camera.SceneObject.AddComponent<Drive>()._track = track;
    }

    /// <summary>Round a small hill, wide and narrow in turns.</summary>
    private static void LayRing(Track track)
    {
        var places = new Vector3[BlockCount];
        for (int i = 0; i < BlockCount; i++)
        {
            (float sin, float cos) = MathF.SinCos(MathF.Tau * i / BlockCount);
            float radius = 150f + 26f * MathF.Cos(2f * MathF.Tau * i / BlockCount) + 10f * MathF.Sin(3f * MathF.Tau * i / BlockCount);
            places[i] = new Vector3(-cos * radius, 5f + 4f * sin, sin * radius);
        }
        track.IsClosed = true;
        for (int i = 0; i < BlockCount; i++)
        {
            Vector3 before = places[(i + BlockCount - 1) % BlockCount], after = places[(i + 1) % BlockCount];
            Vector3 along = (after - before).Normalized;
            SplineVertex vertex = track.Vertices[i];
            vertex.SetPosition(places[i], isNextVertexFixed: true);
            vertex.SetTangentOut(along * -Vector3.Distance(places[i], before) / 3f, isNextVertexFixed: true);
            vertex.SetTangentIn(along * Vector3.Distance(places[i], after) / 3f, isNextVertexFixed: true);
        }
        track.TryUpdateLastVertex();
    }

    /// <summary>The usual pieces, with what cars touch, and a place for a pole on the right.</summary>
    private SubBlockModels DressBlocks(TrackEnvironment environment, out SceneObject pole)
    {
        BlockModels pieces = new RoadPieces(_materials, _templates, BlockLength).Build();
        var models = new SubBlockModels();
        for (int i = 0; i < SubBlockModels.Count; i++) models.SetSceneObject(i, pieces.GetSceneObject(i).Asset);
        AddTouched(models.road!, "ROAD_COL", -HalfRoad - 1f, HalfRoad + 1f, TrackSurface.Asphalt);
        AddTouched(models.rightRoadSide!, "SCALE_ROADSIDE_COL", 0f, Side, TrackSurface.Grass);

        SceneObject place = new("ElectricalPole_0_LOCATOR");
        SceneObject right = EngineObject.Clone(models.rightRoadSide!, _templates);
        place.Transform.SetParent(right.Transform);
        place.Transform.LocalPosition = new Vector3(Side + 4f, 0f, BlockLength / 2f);
        models.rightRoadSide = right;
        pole = Pole();
        environment.ElectricalPoles.Add(new ElectricalPole { Model = pole, CableMaterial = Paint(Color.FromHex(0x202226)), CableRadius = 0.035f });
        return models;
    }

    private void AddTouched(SceneObject piece, string name, float left, float right, TrackSurface surface)
    {
        const float step = 4f;
        var mesh = new MeshBuilder();
        for (float z = 0f; z < BlockLength; z += step) mesh.Quad(new(left, 0f, z), new(left, 0f, z + step), new(right, 0f, z + step), new(right, 0f, z));
        SceneObject touched = Add(name, mesh.Build(name), surface.ToMaterial(), Vector3.Zero, piece.Transform);
        touched.AddComponent<MeshCollider>().Mesh = touched.GetComponent<MeshFilter>()!.SharedMesh;
    }

    private SceneObject Pole()
    {
        var wood = new MeshBuilder { Color = Color.FromHex(0x6B5844) };
        wood.Add(Shapes.Cylinder(0.16f, 9f), Matrix4x4.Translate(Vector3.Up * 4.5f));
        wood.Add(Shapes.Box(2.4f, 0.16f, 0.16f), Matrix4x4.Translate(Vector3.Up * 8.4f));
        SceneObject pole = Add("ElectricalPole_LOCKY", wood.Build("Pole"), _materials.Matt, Vector3.Down * 100f);
        pole.Transform.Position = Vector3.Zero;
        pole.GetComponent<MeshRenderer>()!.Enabled = false;
        for (int i = 0; i < 3; i++)
        {
            var end = new SceneObject($"cable_{i}");
            end.Transform.SetParent(pole.Transform, keepWorldPlace: false);
            end.Transform.LocalPosition = new Vector3(1.1f * (i - 1), 8.55f, 0f);
        }
        return pole;
    }

    private SceneObject Tower()
    {
        var stone = new MeshBuilder { Color = Palette.Sand };
        stone.Add(Shapes.Cylinder(3f, 16f), Matrix4x4.Translate(Vector3.Up * 6f));
        stone.Color = Palette.Signal;
        stone.Add(Shapes.Cylinder(4f, 4f, topRadius: 0.1f), Matrix4x4.Translate(Vector3.Up * 16f));
        return Add("Tower", stone.Build("Tower"), _materials.Matt, Vector3.Zero, _templates);
    }

    /// <summary>Puts a car on the road as soon as there is one, and follows it.</summary>
    private sealed class Drive : Component
    {
        internal Track _track = null!;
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
            Transform.Position = _car!.Position - _car.ForwardVector * 9f + Vector3.Up * 3.4f;
            Transform.LookAt(_car.Position + _car.ForwardVector * 6f);
        }

        private IEnumerator Begin()
        {
            RacingLineComponent lines = _track.GetComponent<RacingLineComponent>()!;
            while (!_track.Deformed || !lines.IsRacingLineInitialized) yield return null;
            Matrix4x4 road = CurrentTrack.GetTransformRoadCenter(0.6f / BlockCount);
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
