/*
 * Stages a race between eight self-driving cars and films it with two cameras, one in front of the
 * leader and one straight above the circuit. Build loads the level and hands the plan, the board's
 * labels and the camera's transform to a Race component. The component's Begin routine then works
 * through the setup over several frames: load the race settings, build the cars, place them on the
 * grid, give each a driver. OnFrame stays idle until the last driver is in the list. From then on
 * it lets the drivers think, updates the ranking, rewrites the board and moves the camera.
 */
using System.Collections;
using Vehicle;
using Zorvik.Assets;
using Zorvik.Assets.Cars;
using Zorvik.Assets.Circuits;
using Zorvik.Assets.Series;
using Zorvik.Assets.Ui;
using Zorvik.Driving;
using Zorvik.Kivo.Catalogs;
using Zorvik.Races;
using Zorvik.TrackCommon;
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;
using Component = Engine.Component;

namespace Zorvik.Visual.World;

/// <summary>Eight racers start from the grid. The lines of the race stand as gates on the map, and the running order beside it.</summary>
public sealed class CourseOfARace : VisualScene
{
    /// <summary>
    /// The board rows, the cars taken from the teams and the loop over the ranking all use this
    /// number, so _drivers and _colors need at least as many entries.
    /// </summary>
    private const int Cars = 8;

    /// <summary>What only the map shows.</summary>
    private const int MapLayer = 20;

    /// <summary>Share of the picture's width.</summary>
    private const float MapShare = 0.34f;

    /// <summary>
    /// The names are also keys: OnFrame searches this array for a car's nickname and uses the index
    /// in _colors. The names must therefore differ, and both arrays must keep the same order.
    /// </summary>
    private static readonly string[] _drivers = ["ARAI", "KIVO", "MÜLLER", "OKAFOR", "SILVA", "BERG", "DIAZ", "NOVAK"];
    private static readonly Color[] _colors =
    [
        Palette.Signal, Palette.Sun, Palette.Sea, Palette.Paper, Color.FromHex(0x35D07F), Color.FromHex(0xB06CF0), Color.FromHex(0xFF8A3C),
        Color.FromHex(0xFF7AB8),
    ];

    public override string Shows => "eight cars off the grid of a race, its start line and checkpoints on the map, and the live ranking";
    public override bool NeedsContent => true;
    public override float PictureTime => 4.5f;

    public override void Build()
    {
        CircuitPlan plan = SeriesCircuits.All[1];
        CatalogGarage.Open();
        Scenes.Load(plan.LevelName, additive: true);
        SceneObject level = new("Race");
        var race = level.AddComponent<Race>();
        // The fields are filled before the component's first frame, because Begin reads Plan as
        // soon as it starts.
        race.Plan = plan;
        race.Board = AddBoard();
        AddMap(plan);
        Camera camera = AddCamera(Vector3.Up * 20f, Vector3.Forward);
        (camera.Rect, camera.FarPlane) = (new Rect(0f, 0f, 1f - MapShare, 1f), 3600f);
        // Clears only the bit of MapLayer, so the dots and gates that float above the road stay
        // out of this view. The map camera keeps its mask and shows them together with the
        // circuit.
        camera.CullingMask = ~(1 << MapLayer);
        // Film sets this camera's position in each frame, so the Orbit component that comes with
        // it has to go.
        Engine.EngineObject.Destroy(camera.GetComponent<Orbit>()!);
        race.Eye = camera.Transform;
    }

    private static void AddMap(CircuitPlan plan)
    {
        // The box starts at a point of the road rather than at the origin, which could lie outside
        // the circuit and would make the map too small.
        var bounds = new Bounds(plan.Road[0].Position, Vector3.Zero);
        for (int i = 0; i < plan.Road.Count; i += 10) bounds.Encapsulate(plan.Road[i].Position);
        var camera = new SceneObject("Map").AddComponent<Camera>();
        // Looking down with world forward as the up direction puts Z upwards and X across the map.
        // From 500 above the centre, the far plane of 900 reaches 400 below it.
        camera.Transform.SetPositionAndRotation(bounds.Center + Vector3.Up * 500f, Quaternion.LookRotation(Vector3.Down, Vector3.Forward));
        // The shape of the map's rectangle on a 16:9 picture: 0.34 / 0.55 * 16 / 9 is about 1.1,
        // slightly wider than high.
        float height = 0.55f, aspect = MapShare / height * 16f / 9f;
        (camera.IsOrthographic, camera.FarPlane, camera.Rect) = (true, 900f, new Rect(1f - MapShare, 1f - height, MapShare, height));
        // The orthographic size is half the visible height, so 0.5 would fit exactly and 0.56
        // leaves a margin. The width is divided by the aspect to compare it as a height: for 1000
        // in Z and 1500 in X, 1500 / 1.1 is about 1364 and decides.
        camera.OrthographicSize = MathF.Max(bounds.Size.Z, bounds.Size.X / aspect) * 0.56f;
    }

    private static Label[] AddBoard()
    {
        VerticalLayout list = UiKit.Column(UiKit.Screen(), 4f).At(UiAnchor.BottomRight, -40f, 26f, 570f, 430f);
        // The index in the result is the place minus one. The number in each row stays fixed, and
        // only the returned label beside it changes when cars overtake.
        return [.. Enumerable.Range(1, Cars).Select(place =>
        {
            Image row = UiKit.Panel(list, UiStyle.Panel, UiStyle.Slant).Sized(height: 48f);
            UiKit.Text(row, UiStyle.Action, $"{place}", UiStyle.Gold, UiAnchor.MiddleCenter).At(UiAnchor.MiddleLeft, 14f, 0f, 40f, 48f);
            return UiKit.Text(row, UiStyle.Action, "").Fill(68f);
        })];
    }

    /// <summary>Loads its course, puts the cars on the grid and lets them go.</summary>
    private sealed class Race : Component
    {
        /// <summary>
        /// Its count also tells OnFrame that the setup is finished. Begin fills it and calls
        /// BeginRace without a yield in between, so no frame sees a half-started race.
        /// </summary>
        private readonly List<LineDriver> _driversAtWork = [];
        private readonly LiveRanking _ranking = new();
        private IRaceMode _mode = null!;

        public CircuitPlan Plan = null!;
        public Label[] Board = [];
        public Transform Eye = null!;

        protected override void OnFirstFrame() => StartRoutine(Begin());

        protected override void OnFrame()
        {
            if (_driversAtWork.Count < Cars) return;
            foreach (LineDriver driver in _driversAtWork) driver.Think();
            _ranking.UpdateRanking();
            List<Actor> order = _ranking.SortedActors;
            for (int i = 0; i < Cars; i++)
            {
                // The gap is measured along the racing line, not in time. A leader at 1250 and a
                // car at 1237.4 give 12.6.
                float gap = order[0].RacingLineDistance - order[i].RacingLineDistance;
                Board[i].Text = i == 0 ? order[i].Nickname : $"{order[i].Nickname}   +{gap:0.0} m";
                // The lookup relies on AddRacer having taken the nickname from the same array. An
                // unknown name would give index -1 and throw.
                Board[i].Color = _colors[Array.IndexOf(_drivers, order[i].Nickname)];
            }
            Film(order);
        }

        private IEnumerator Begin()
        {
            StaticConstructorAttribute.Initialize();
            _mode = SceneObject.AddComponent<RaceDebug>();
            var settings = SceneObject.AddComponent<RaceModeSettings>();
            // The array has one entry more than there are checkpoints: five lines make four
            // checkpoints, while MarkerTimes takes all five.
            float[] lines = SectorLines.Find(Plan.Design, Plan.Road);
            var race = new KivoRace(1) { LapCount = 3, CheckpointCount = lines.Length - 1, MarkerTimes = [.. lines] };
            _mode.ModeSettings = settings;
            // The operation is started by hand and then polled once per frame. The chrono is read
            // from the settings only after it is done.
            IAsyncOperation load = settings.Load(race);
            load.Execute();
            while (!load.IsDone) yield return null;
            RaceChrono chrono = settings.Chrono!;
            foreach (IRaceMarker marker in chrono.Markers) AddGate(marker);

            // The track must be loaded by now, because MakeCars takes its colliders, racing line
            // and course from CurrentTrack. The cars become ready in later frames, so the racers
            // are made only when all of them are.
            DrivenCar[] cars = MakeCars();
            while (!Array.TrueForAll(cars, static car => car.IsReady)) yield return null;
            // Index i ties a car to its name, its colour and its racer number.
            for (int i = 0; i < Cars; i++) _mode.Racers.Add(AddRacer(cars[i], i));
            // MakeCheckpoints is called anew for each racer instead of passing one result to all
            // of them.
            foreach (Racer racer in _mode.Racers)
                racer.OnGameModeStart(chrono, chrono.MakeCheckpoints(), settings.LapCount, Racer.NoDevice);
            var placer = new VehiclePlacer(_mode, race, settings);
            // The grid ranks have to be registered before the spawning routine starts below.
            foreach (Racer racer in _mode.Racers) placer.AddRacerInitialRank(racer, racer.StartGridPosition);
            RoutineEx placing = RoutineManager.Start(placer.SpawnRacersFromStartingLocationsRoutine());
            while (!placing.IsDone) yield return null;
            // The ranking is set up only after the placing has finished, with the first racer as
            // its reference and no rival.
            _ranking.Init([.. _mode.Racers.Select(static racer => racer.Actor!)], _mode.Racers[0].Actor, rival: null);
            foreach (Racer racer in _mode.Racers)
            {
                racer.Actor!.Dynamics.TryLockMotion(false);
                // Courage repeats in steps of three, 0.97, 0.95 and 0.93, so that neighbours on
                // the grid drive differently and the order can change. Grid position 4 gives 4 % 3
                // = 1 and thus 0.95.
                var driver = new LineDriver((CarDynamics)racer.Actor.Dynamics) { Courage = 0.97f - 0.02f * (racer.StartGridPosition % 3) };
                racer.Actor.Dynamics.Inputs = driver;
                _driversAtWork.Add(driver);
            }
            _mode.BeginRace();
        }

        private static DrivenCar[] MakeCars()
        {
            SceneObject track = CurrentTrack.SceneObject!;
            // Uses the track's own surface table if it has one, otherwise adds an empty one, which
            // the loop below fills.
            TrackMeshColliderToMaterial surfaces =
                track.GetComponentInChildren<TrackMeshColliderToMaterial>() ?? track.AddComponent<TrackMeshColliderToMaterial>();
            // A collider without a renderer is passed on with a null material.
            foreach (MeshCollider collider in track.GetComponentsInChildren<MeshCollider>())
                surfaces.TryAddMaterial(collider, collider.GetComponent<Renderer>()?.SharedMaterial);
            Actor template = Resources.Load<SceneObject>(VehicleTemplates.Rival)!.GetComponent<Actor>()!;
            // Each team enters the first car of its block of IDs: with four cars per team, team 3
            // would start at offset 12. The place passed on counts from 1.
            return [.. SeriesTeams.All.Take(Cars).Select((team, place) => new DrivenCar(template,
                SeriesIds.Cars + team.Id * SeriesIds.CarsPerTeam, parent: null, surfaces, track.GetComponentInChildren<RacingLineComponent>()!,
                track.GetComponentInChildren<Course>()!, place + 1))];
        }

        private Racer AddRacer(DrivenCar driven, int number)
        {
            (driven.Actor.Nickname, driven.Actor.IsAutomatic) = (_drivers[number], false);
            var dot = new Material(BuiltInShaders.Unlit) { Color = _colors[number] };
            // As a child of the car the dot follows it without further code. At 90 it lies above
            // the gates at 80, so a car that crosses a line stays visible from above.
            Add("On the map", Shapes.Box(34f, 2f, 34f, 8f), dot, Vector3.Up * 90f, driven.SceneObject.Transform).Layer = MapLayer;
            return new Racer(_mode, driven.Actor, RacerViewType.UnRendered, 0, Racer.NoDevice, TouchController.Config.None, null, number);
        }

        /// <summary>
        /// The start line is told from the other markers by its type, and gets a wider box and a
        /// different colour.
        /// </summary>
        private static void AddGate(IRaceMarker marker) => Add("Gate", Shapes.Box(marker is RaceStart ? 110f : 70f, 2f, 14f),
            new Material(BuiltInShaders.Unlit) { Color = marker is RaceStart ? Palette.Signal : Palette.Sun }, Vector3.Up * 80f,
            marker.Transform).Layer = MapLayer;

        /// <summary>Back at the field, from just before the leader.</summary>
        private void Film(List<Actor> order)
        {
            // The camera stands 13 ahead of the leader and 5 to its right, and aims halfway
            // between the leader and the third car, so that the cars behind stay in view. This
            // needs at least three cars in the order.
            Transform leader = order[0].Transform;
            Eye.Position = leader.Position + leader.Forward * 13f + leader.Right * 5f + Vector3.Up * 3.6f;
            Eye.LookAt(Vector3.Lerp(leader.Position, order[2].Transform.Position, 0.5f));
        }
    }
}
