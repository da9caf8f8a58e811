/*
 * Drives two real cars through the vehicle manager to check rewinding, ranking, and the saving and
 * replay of ghosts. The constructor places a player and a rival at full throttle on a plain and
 * gives them to the manager's single instance. The ghost writers must be started before the cars
 * move, because rewinding and saving use what they recorded. Time advances only through
 * StepFrames, so positions can be compared with the number of frames.
 */
using Network;
using Vehicle;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Vehicle;

public sealed class VehicleManagerTests : EngineTest
{
    private readonly Actor _player;
    private readonly Actor _rival;
    private readonly VehicleManager _manager = VehicleManager.Instance;

    public VehicleManagerTests()
    {
        var plain = RoadCar.MakePlain();
        DynamicsManager.Instance.IsRewindModeEnabled = true;
        _player = Make(ActorType.RacePlayer, 0f);
        _rival = Make(ActorType.RaceAI, 10f);
        _manager.SetPlayerVehicles(_player);
        _manager.AIVehicleActors = [_rival];

        // The actor is added and initialized while the car is being made, and the car is placed
        // afterwards. Full throttle makes it move along z, and the different x values keep the two
        // cars apart.
        Actor Make(ActorType type, float x)
        {
            CarDynamics car = RoadCar.MakeUnplaced(instantiate: car =>
            {
                var actor = car.SceneObject.AddComponent<Actor>();
                actor.ActorType = type;
                actor.Initialize($"{type}", profile: null);
            });
            RoadCar.Place(car, new Vector3(x, 0f, 0f), 0f, plain);
            car.Inputs = new Driver { Throttle = 1f };
            return car.GetComponent<Actor>()!;
        }
    }

    [Fact]
    public void RewoundRaceContinuesFromEarlierPosition()
    {
        _manager.StartGhostWriters(ReplayMode.Keyframe, ReplayMode.Keyframe, hasRewindMode: true);
        StepFrames(300);
        float player = _player.Dynamics.Position.Z;
        float rival = _rival.Dynamics.Position.Z;
        Assert.True(player > 20f && rival > 20f, $"{player} and {rival} m");

        _manager.OnRewindStarted();
        Assert.Equal(1f, _manager.RewindCoefficient, 0.01f);
        // The coefficient runs over the recorded time, with 1 for the latest moment. A car that
        // accelerates from rest covers less than half of its way in half of the time, hence the
        // upper limit of 0.5 below. The lower limit of 1 m shows that it did not return to the
        // start.
        _manager.RewindCoefficient = 0.5f;
        StepFrames(2);
        Assert.InRange(_player.Dynamics.Position.Z, 1f, 0.5f * player);
        Assert.InRange(_rival.Dynamics.Position.Z, 1f, 0.5f * rival);

        _manager.OnRewindEnding();
        _manager.OnRewindEnded();
        // Outside a rewind the coefficient is -1.
        Assert.Equal((false, -1f), (_manager.IsRewinding, _manager.RewindCoefficient));
        // The cars continue from about frame 150 with 300 more frames, so they must get farther
        // than they were after the first 300.
        StepFrames(300);
        Assert.True(_player.Dynamics.Position.Z > player && _rival.Dynamics.Position.Z > rival);
    }

    [Fact]
    public void FinalRankingIncludesUnfinishedCars()
    {
        _manager.StartGhostWriters(ReplayMode.Keyframe, ReplayMode.Keyframe, hasRewindMode: false);
        StepFrames(60);
        // Only the player gets a race time. The rival has none and must still be ranked, behind
        // the player.
        _player.SetRaceTimeFromDynamicsTime();
        Assert.True(_manager.TryComputeFinalRaceRanking());
        Assert.Equal((1, 2), (_player.RaceRanking, _rival.RaceRanking));
        // The first run is the best time until its data is applied. After that the same time no
        // longer beats the stored one.
        Assert.True(_manager.IsPlayerBestTime(0) && _manager.TryApplyPlayerGhostWriterData());
        Assert.False(_manager.IsPlayerBestTime(0));
        // The ranking can be computed once for a run. The second call returns false and logs an
        // error.
        Assert.False(_manager.TryComputeFinalRaceRanking());
        ExpectError("TryStopGhostWriters");
    }

    [Fact]
    public void SavedRaceCanBeReplayedAsGhost()
    {
        var files = new SceneObject("files").AddComponent<FileManager>();
        files._standaloneVersionedFiles = DataAsset.Create<VersionedFilesMap>();
        files.PerformFileManagerNetworkInitialization(1, serverCheck: false);
        _manager.Initialize(7, 3, "", isMultiplayer: false, audioMixerGroup: null);
        GhostWriter writer = _manager.PlayerVehicles[0].GhostWriter;
        var results = new List<QuorGhostUploadResult>();
        writer.GhostSavedEventHandler += OnSaved;
        // The same handler is added twice on purpose. Two saves must still give two results and
        // not four.
        writer.GhostSavedEventHandler += OnSaved;
        // Nothing has been recorded yet. Each call must return false, which also makes sure that
        // || goes on to the next one.
        Assert.False(
            _manager.TrySavePlayerGhost(false, true, true)
                || _manager.TrySavePlayerGhostLocally(false, true)
                || writer.TryReadRacingLineDistances(out _)
        );

        _manager.StartGhostWriters(ReplayMode.Keyframe, ReplayMode.Empty, hasRewindMode: false);
        StepFrames(240);
        _player.SetRaceTimeFromDynamicsTime();
        _manager.TryStopGhostWriters(disposeReplayWriter: true);
        // The distance driven is the measure for the replay at the end of the test.
        float way = _player.Dynamics.Position.Z;
        Assert.True(_manager.TrySavePlayerGhostLocally(hasRandomFileName: false, debugFolder: true));
        // The ghost is saved, but the upload fails, because the test has no server.
        Assert.True(_manager.TrySavePlayerGhost(hasRandomFileName: true, includeGhostFile: true, isPlayerBestTime: true));
        StepFrames(2);
        Assert.Equal([QuorGhostUploadResult.Success, QuorGhostUploadResult.Failed], results);
        Assert.Equal(VehicleManagerNetworkState.Error, writer.UploadingState);

        RoutineManager.Start(
            _manager.LoadGhosts(
                7,
                3,
                "",
                1,
                0,
                GhostsRequestMode.JustMe,
                null,
                null,
                debugMode: true,
                false,
                false,
                0f,
                0f,
                null,
                true,
                null,
                null
            )
        );
        // LoadGhosts is a routine that runs over several frames, so its state is read only after
        // some steps.
        StepFrames(30);
        Assert.Equal(VehicleManagerNetworkState.Success, _manager.LoadingState);
        // The player's best time now comes from the saved ghost, so it must equal the duration
        // that the writer recorded.
        Assert.Equal(writer.Duration, _manager.GetPlayerBestTime(0));

        // At half speed the ghost takes twice as long.
        var ghost = new GhostReader { VehicleActor = _rival };
        ghost.GhostLoadedEventHandler += (_, loading) => Assert.True(loading.IsSuccess);
        ghost.Load(VehicleManager.GenerateDebugGhostName());
        StepFrames(30);
        Assert.True(ghost.TryReadRacingLineDistances(out float[]? distances) && distances!.Length > 200);
        Assert.True(ghost.TryStart(isMotionLocked: false, hasRewindMode: false) && ghost.IsStarted);
        ghost.TimeScale = 0.5f;
        // 240 frames at half speed replay 120 recorded frames. That is half of the time but, from
        // rest, only about a quarter of the way. The next 230 frames bring the replay to recorded
        // frame 235 of 240, close to the end.
        StepFrames(240);
        Assert.InRange(_rival.Dynamics.Position.Z, way * 0.1f, way * 0.5f);
        StepFrames(230);
        Assert.InRange(_rival.Dynamics.Position.Z, way * 0.85f, way * 1.01f);

        void OnSaved(object? sender, GhostSavedEventArgs saving) => results.Add(saving.Result);
    }

    [Fact]
    public void ClearResetsVehicleManager()
    {
        _manager.Initialize(7, 3, "b", isMultiplayer: false, audioMixerGroup: null);
        // The path names the numbers in the opposite order to the arguments of Initialize: 7, 3
        // becomes 3/7.
        Assert.StartsWith("Ghosts/3/7/b/01 - ", VehicleManager.GenerateGhostName(hasRandomFileName: true, "01 - "));
        // The flag is set without a real rewind, so that Clear has something to reset.
        _manager.IsRewinding = true;
        _manager.Clear();
        Assert.False(_manager.IsRewinding);
        Assert.Empty(_manager.VehicleActors);
        Assert.Equal(0, _manager.RaceId);
        Assert.False(_manager.TryLockMotion(true) || _manager.TryGetPlayerTotalTime(0, out _));
    }
}
