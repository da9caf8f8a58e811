using Vehicle;
using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Series;
using Zorvik.Driving;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Race;
using Zorvik.Races;
using Zorvik.Tests.Game;
using Zorvik.Tests.Vehicle;
using Zorvik.TrackCommon;
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Race;

/// <summary>Tests where a car may use DRS on a shipped circuit, and under which conditions.</summary>
public sealed class DragZoneTests : ShippedGameTest
{
    private const int Circuit = 2;

    private readonly CircuitPlan _plan = SeriesCircuits.All[Circuit];
    private readonly KivoRace _race = RaceRecords.Build().Races[SeriesIds.SingleRaces + Circuit];
    private readonly List<string> _received = [];

    private sealed class SeriesRace : IKivoRaceMode
    {
        public override RaceModeType RaceType => RaceModeType.Single;
        public override global::Analytics.RaceSegment Mission => global::Analytics.RaceSegment.Start;

        public override bool AllowEndAsStart() => true;

        public override void OnDeckSelected(int deckIndex) { }

        public void Begin(SegmentType segment)
        {
            InitSegment(segment);
            IsInCinematic = true;
            BeginRace();
        }
    }

    // The gap to the car ahead is in metres. DRS isn't allowed in the first laps after a start from the grid.
    [Theory]
    [InlineData(SegmentType.Overtaking, 45f, "prepare enable disable")]
    [InlineData(SegmentType.Overtaking, 110f, "disable")]
    [InlineData(SegmentType.RaceStart, 45f, "disable")]
    [InlineData(SegmentType.Qualifying, 110f, "prepare enable disable")]
    public void DrsDependsOnTheGapAheadAndTheSegmentOfTheRace(SegmentType segment, float gap, string expected)
    {
        float opened = 0f;
        bool isThrough = false;
        SeriesRace mode = Load();
        TrackDRSDetectionMarker detection = Scenes.FindComponent<TrackDRSManager>()!._detectionMarkers[0];
        float place = _plan.Road.Points.MinBy(point => Vector3.Distance(point.Position, detection.Transform.Position)).Distance;
        Racer player = AddRacer(mode, place - 60f);
        Racer other = AddRacer(mode, place - 60f + gap);
        mode.MainRacer = player;
        TrackDRSZone zone = detection.LinkedTrackDRSZones![0];
        foreach (IRaceMarker marker in new IRaceMarker[] { detection, zone.activationMarker!, zone.deactivationMarker! })
            marker.OnGameModeStarted(mode);
        KivoRacerProgression.PrepareDRSEvent += Prepare;
        KivoRacerProgression.EnableDRSEvent += Enable;
        KivoRacerProgression.DisableDRSEvent += Disable;
        mode.Begin(segment);
        LineDriver[] drivers = [.. mode.Racers.Select(static racer => new LineDriver((CarDynamics)racer.Actor!.Dynamics))];
        for (int i = 0; i < 2; i++)
            mode.Racers[i].Actor!.Dynamics.Inputs = drivers[i];
        for (int i = 0; i < 60 * 40 && !isThrough; i++)
        {
            foreach (LineDriver driver in drivers)
                driver.UpdateInputs();
            StepFrames(1);
        }
        KivoRacerProgression.PrepareDRSEvent -= Prepare;
        Assert.Equal(expected, string.Join(" ", _received.Distinct()));

        // A rewind to a point in the zone allows DRS again, even if the car hasn't left the zone since. A rewind to a point before the zone doesn't.
        var progression = (KivoRacerProgression)player.Progression!;
        foreach ((float time, bool isOpen) in new[] { (opened, opened > 0f), (opened, opened > 0f), (opened - 0.5f, false) })
        {
            _received.Clear();
            progression.RestoreDRSAt(time);
            Assert.Equal(isOpen, _received.Contains("enable"));
        }

        void Prepare(Actor actor) => _received.Add("prepare");

        void Enable(Actor actor)
        {
            _received.Add("enable");
            opened = actor.Dynamics.Time;
        }

        void Disable(Actor actor)
        {
            _received.Add("disable");
            isThrough |= ReferenceEquals(actor, player.Actor);
        }
    }

    private SeriesRace Load()
    {
        GameLoop.Stop();
        GameLoop.Start(new GameOptions { DataFolder = DataFolder, ContentFolder = ShippedFolder });
        StaticConstructorAttribute.Initialize();
        Scenes.Load(_plan.LevelName, additive: true);
        SeriesRace mode = new SceneObject("race").AddComponent<SeriesRace>();
        var settings = mode.SceneObject.AddComponent<RaceModeSettings>();
        mode.ModeSettings = settings;
        IAsyncOperation load = settings.Load(_race);
        load.Execute();
        for (int i = 0; i < 60 && !load.IsDone; i++)
            StepFrames(1);
        return mode;
    }

    private Racer AddRacer(SeriesRace mode, float distance)
    {
        CarDynamics car = RoadCar.MakeUnplaced(instantiate: static car =>
            car.SceneObject.AddComponent<Actor>().Initialize("Ada", profile: null)
        );
        SceneObject track = CurrentTrack.SceneObject!;
        car.MeshColliderToMaterial = track.GetComponent<TrackMeshColliderToMaterial>();
        car.HasCollision = true;
        car.DisableGroundCollision();
        car.TryStart();
        var racer = new Racer(
            mode,
            car.GetComponent<Actor>()!,
            RacerViewType.UnRendered,
            0,
            Racer.NoDevice,
            TouchController.Config.None,
            null,
            0
        );
        mode.Racers.Add(racer);
        RaceChrono chrono = mode.RaceModeSettings!.Chrono!;
        racer.OnGameModeStart(chrono, chrono.MakeCheckpoints(), 3, Racer.NoDevice);
        var at = _plan.Road.At(distance);
        car.SetMotion(at.Position + at.Up * 0.3f, Quaternion.LookRotation(at.Forward, at.Up), true, true, Vector3.Zero, true, 0f, 50, -1);
        car.TryLockMotion(false);
        car.Velocity = at.Forward * 40f;
        return racer;
    }
}
