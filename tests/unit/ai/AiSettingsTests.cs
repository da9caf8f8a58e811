using Zorvik.Ai;
using Zorvik.Ai.Settings;
using Zorvik.Catalogs.AiSettings;
using Zorvik.Kivo.Catalogs.AiSettings;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Ai;

public sealed class AiSettingsTests : GameTest
{
    private sealed class Unknown(int uniqueID) : FSMStateSettings(uniqueID);

    private sealed class Builder : IAiStateMachineBuilder
    {
        public override FSMState? CreateState(FSMStateSettings? stateSettings, IAiBehaviour aiBehaviour, int stateId) =>
            stateSettings is DrivingStateSettings ? new FakeState(stateId) : null;
    }

    [Fact]
    public void StateMachineSkipsUnknownStatesAndTransitions()
    {
        var machine = new AiStateMachineDescription(1);
        (FSMStateSettings Settings, int[] Next)[] states =
        [
            (new DrivingStateSettings(7), [8, 99, 7]),
            (new Unknown(8), [7]),
            (new DrivingStateSettings(7), [7]),
        ];
        foreach ((FSMStateSettings settings, int[] next) in states)
            machine.StateDescriptions.Add(new AiStateDescription { StateSettings = settings, TransitionStatesIds = [.. next] });
        FiniteStateMachine made = new Builder().BuildFSM(machine, null!);
        ExpectError("Could not find transition state for this id : 1");
        ExpectError("Could not find transition state for this id : -1");
        Assert.Equal(2, made.StatesCount);
        Assert.Equal([null, null, 2], made.TryGetTransitions(0)!.Select(static state => state?.StateId));
        Assert.Equal([2], made.TryGetTransitions(2)!.Select(static state => state!.StateId));
        Assert.Null(made.TryGetTransitions(1));
    }

    [Fact]
    public void AiSettingsAreCompleteWhenCatalogLoadedEventIsRaised()
    {
        var stored = new KivoAiSettingsDescription(3);
        stored.GeneralAiSettings.AddDrivingSettings(5);
        stored.GeneralAiSettings.AddDrivingSettings(5);
        stored.GeneralAiSettings.DrivingSettings[0]._steeringCordFromCurvatureRadiusCurve = AnimationCurve.Constant(3f);
        stored.GeneralAiSettings.AiStateMachineSettings.StateSettings.Add(
            new DrivingStateSettings(1) { _drivingSettings = stored.GeneralAiSettings.DrivingSettings[0] }
        );
        stored.OnPreSerialize(null!);
        var catalog = new AiSettingsCatalog();
        catalog.SetDescription(DtdTools.Deserialize<AiSettingsDescription>(DtdTools.Serialize(stored))!);

        float heard = 0f;
        AiSettingsCatalogBuilder.CatalogLoadedEvent += _ =>
            heard = catalog.Description!.GeneralAiSettings.GetDrivingSettings(5)!.SteeringCordFromCurvatureRadiusCurve.Evaluate(100f);
        catalog.RaiseLoadedEvent();
        Assert.Equal(3f, heard);
        GeneralAiSettingsContainer all = catalog.Description!.GeneralAiSettings;
        Assert.Same(all.GetDrivingSettings(5), ((DrivingStateSettings)all.AiStateMachineSettings.GetStateSettings(1)!).DrivingSettings);
        Assert.Null(catalog.Description.GetAiBehaviourDescription(null));
        Assert.False(catalog.RemoveDescription(4));
        Assert.True(catalog.RemoveDescription(3));
        Assert.False(catalog.RemoveDescription(3));
    }

    [Fact]
    public void OvertakingHasNoPriorityWithoutATimeToCollision()
    {
        var passing = new OvertakingStateSettings(1);
        AnimationCurve curve = AnimationCurve.Linear((0f, 0.5f), (1f, 2f));
        foreach ((float time, float priority) in new[] { (0f, 10f), (0.1f, 20f), (float.NaN, 0f), (float.MaxValue, 0f) })
            Assert.Equal(priority, passing.GetOnGoingSiPriorityCurve(curve, time), 0.001f);
        var others = new AvoidanceInfluenceSettings();
        Assert.Equal(15f, others.GetTtcAvoidance(curve, 0.3f));
        Assert.Equal(60f, others.GetTtcAvoidance(curve, 1.6f));
    }
}
