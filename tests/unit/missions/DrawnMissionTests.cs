using Zorvik.Common;
using Zorvik.GameManagement;
using Zorvik.Kivo.Player;
using Zorvik.Missions;

namespace Zorvik.Tests.Missions;

/// <summary>Missions that are drawn from a pool, and the daily mission.</summary>
public sealed class DrawnMissionTests : GameTest
{
    private const int Unlocker = 1;

    private readonly GameManager _game = new SceneObject("Game").AddComponent<GameManager>();

    public DrawnMissionTests()
    {
        _game.Enabled = false;
        _game.GetGameContext<IPlayerProfileGameContext>()!.PlayerProfile = new KivoPlayerProfile();
        IMissionsProgression.ResetSave(MissionsProgression.GetFilePath());
    }

    private abstract class Deed : IGenericStepMission
    {
        public override string GenerateMissionDetailsString() => GetType().Name;

        public override void ForceFinishMission() => TypedData!.StepsDone = _steps;
    }

    private sealed class Walk : Deed;

    private sealed class Swim : Deed;

    private sealed class Climb : Deed;

    private sealed class Sleep : Deed;

    private sealed class Read : Deed;

    private sealed class Sing : Deed;

    [Fact]
    public void DrawnMissionsDifferInTypeAndDuration()
    {
        MissionsManager manager = Open();
        manager.StartProgression();
        Assert.Equal(3, manager.CurrentMissions.Count);
        Assert.IsType<Walk>(manager.CurrentMissions[0]);
        Assert.Equal(
            4,
            manager.CurrentMissions.Append(manager.DailyMission).Select(static mission => mission!.GetType()).Distinct().Count()
        );
        Assert.All(manager.CurrentMissions, static mission => Assert.NotEmpty(mission!.IdentifierToken));
        (MissionDuration[] Now, MissionDuration Longest)[] cases =
        [
            (new[] { MissionDuration.Medium, MissionDuration.Long }, MissionDuration.Short),
            ([], MissionDuration.Long),
        ];
        foreach ((MissionDuration[] now, MissionDuration longest) in cases)
        {
            manager.CurrentMissions.Clear();
            manager.CurrentMissions.AddRange(now.Select(static duration => new Walk { _duration = duration }));
            Assert.Equal(longest, Enumerable.Range(0, 200).Max(_ => manager.DrawMissionDuration()));
        }
        manager.CurrentMissions.Clear();
    }

    [Fact]
    public void MissionsCanBeSkippedOnceADayAfterTheFirstIsFinished()
    {
        MissionsManager manager = Open();
        manager.StartProgression();
        List<bool> heard = [];
        manager.EnableSkipMissionEvent += heard.Add;
        Assert.False(manager.CheckSkipMission());
        IMission? next = manager.EndMission(manager.CurrentMissions[0]!, skipped: false);
        Assert.Equal((true, next), (manager.CheckSkipMission(), manager.CurrentMissions[0]));
        Assert.NotSame(next, manager.SkipMission(next!));
        Assert.Equal([true, false], heard);
        StepFrames(2);
        Assert.False(manager.IsSkipMissionEnabled);
        manager.Progression!.SkipCooldown._lastDate -= TimeSpan.FromDays(1);
        StepFrames(1);
        Assert.True(manager.IsSkipMissionEnabled);
    }

    [Fact]
    public void DailyMissionIsReplacedDailyAndOthersSurviveARestart()
    {
        MissionsManager manager = Open();
        manager.StartProgression();
        IMission daily = manager.DailyMission!;
        ((Deed)manager.CurrentMissions[1]!).TypedData!.StepsDone = 1;
        int[] missions = [.. manager.CurrentMissions.Select(static mission => mission!.UniqueID)];
        // The mission ends even though it has no reward.
        bool isTold = false;
        manager.RequestReward(daily, (success, _, after) => isTold = success && after is null);
        Assert.True(isTold);
        StepFrames(2);
        Assert.Null(manager.DailyMission);
        EngineObject.DestroyNow(manager.SceneObject);

        manager = Open();
        Assert.True(manager.InitializeMissions(onlyIfSavePresent: true));
        Assert.Equal(missions, manager.CurrentMissions.Select(static mission => mission!.UniqueID));
        Assert.Equal(1, ((Deed)manager.CurrentMissions[1]!).TypedData!.StepsDone);
        Assert.Null(manager.DailyMission);
        int changes = 0;
        manager.DailyMissionChangedEvent += () => changes++;
        manager.Progression!.DailyMissionCooldown._lastDate -= TimeSpan.FromDays(1);
        StepFrames(3);
        Assert.Equal((true, 1), (manager.DailyMission is not null, changes));
    }

    private static MissionsManager Open()
    {
        var settings = DataAsset.Create<MissionsSettings>();
        settings.Data = new MissionsSettingsData
        {
            SkipMissionUnlockerUID = Unlocker,
            PredefinedMissions = [new Walk { _uniqueID = Unlocker, _steps = 2 }],
            ProceduralMissions =
            [
                .. new Deed[] { new Swim(), new Climb(), new Sleep(), new Read(), new Walk() }.Select(
                    static (mission, i) =>
                    {
                        mission._uniqueID = 10 + i;
                        mission._steps = 3;
                        mission._isProcedural = true;
                        mission._duration = (MissionDuration)(1 + i % 4);
                        return mission;
                    }
                ),
            ],
            DailyMissions = [new Sing { _uniqueID = 20, _isDailyMission = true }, new Sing { _uniqueID = 21, _isDailyMission = true }],
        };
        var manager = new SceneObject("Missions").AddComponent<MissionsManager>();
        manager._settings = [.. Enumerable.Repeat(settings, 10)];
        return manager;
    }
}
