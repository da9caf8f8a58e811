using Zorvik.Ai;

namespace Zorvik.Tests.Ai;

public sealed class FiniteStateMachineTests : GameTest
{
    private readonly List<string> _log = [];
    private readonly Dictionary<int, FakeState> _states = [];

    /// <summary>Creates a machine with gaps: the states 1 and 2 and the transition 1 don't exist.</summary>
    private FiniteStateMachine Build()
    {
        var machine = new FiniteStateMachine(3);
        foreach (int id in new[] { 0, 3, 4 })
            machine.AddState(id, _states[id] = id == 4 ? new Special(_log) : new FakeState(id, _log), 3);
        machine.AddTransition(0, 3, 0);
        machine.AddTransition(0, 4, 2);
        return machine;
    }

    private sealed class Special(List<string> log) : FakeState(4, log);

    [Theory]
    [InlineData(50f, 50f, 50f, 0)]
    [InlineData(50f, 60f, 60f, 4)]
    [InlineData(50f, 60f, 55f, 3)]
    [InlineData(50f, float.NaN, 40f, 0)]
    public void StateWithHighestPriorityBecomesActive(float active, float first, float last, int winner)
    {
        FiniteStateMachine machine = Build();
        _states[0].Priority = active;
        _states[3].Priority = first;
        _states[4].Priority = last;
        machine.Start(0, 0f);
        machine.OnFixedUpdate(0f, 0.1f);
        Assert.Equal(0, machine.ActiveState!.StateId);
        _log.Clear();
        machine.OnFixedUpdate(0.1f, 0.1f);
        Assert.Equal(winner, machine.ActiveState.StateId);
        string[] priorityUpdates = ["0 asked as driver", "4 asked", "3 asked"];
        Assert.Equal(
            winner == 0 ? [.. priorityUpdates, "0 drives"] : [.. priorityUpdates, "0 leaves", $"{winner} enters", $"{winner} drives"],
            _log
        );
    }

    [Fact]
    public void StatesAreNotifiedOfStartAndRestart()
    {
        FiniteStateMachine machine = Build();
        machine.Start(1, 0f);
        ExpectError("Can't find a state with id : 1");
        machine.OnFixedUpdate(0f, 0.1f);
        Assert.Equal(["0 starts", "3 starts", "4 starts"], _log);
        machine.Restart(0, 0f);
        ExpectError("Can't restart the FSM because it is not running");
        machine.Start(3, 0f);
        machine.Start(3, 0f);
        ExpectError("Can't start the FSM because it is already running");
        machine.OnFixedUpdate(0f, 0.1f);
        _log.Clear();
        machine.Restart(0, 0f);
        Assert.Null(machine.ActiveState);
        machine.OnFixedUpdate(0f, 0.1f);
        Assert.Equal(["0 stops", "3 stops", "4 stops", "0 starts", "3 starts", "4 starts", "0 enters", "0 drives"], _log);
    }

    [Fact]
    public void RequestedNextStateOverridesPriorities()
    {
        FiniteStateMachine machine = Build();
        machine.StateCheckingPeriod = 0.5f;
        machine.Start(0, 10f);
        machine.OnFixedUpdate(10f, 0.1f);
        _states[3].Priority = 1f;
        machine.OnFixedUpdate(10.4f, 0.1f);
        Assert.Equal(0, machine.ActiveState!.StateId);
        machine.OnFixedUpdate(10.5f, 0.1f);
        Assert.Equal(3, machine.ActiveState.StateId);

        Assert.True(machine.TryGetFirstStateId<Special>(out int special));
        machine.SetNextState(special);
        machine.OnFixedUpdate(10.5f, 0.1f);
        Assert.Equal(4, machine.ActiveState.StateId);
        Assert.False(machine.TryChangeState(4, forceChange: false));
        Assert.True(machine.TryChangeState(4, forceChange: true));
    }
}
