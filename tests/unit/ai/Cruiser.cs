/*
 * Provides a minimal AI driver for tests, whose state machine holds just one state. BuildFSM
 * creates this state under id 0, which is also the starting state, and both start lookups find it.
 * On each fixed update it counts a thought and passes the constant speed on to the controls.
 */
using Zorvik.Ai;
using Zorvik.Ai.Settings;
using Zorvik.Assets.Catalogs;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Ai;

/// <summary>An AI driver that holds a constant speed, straight ahead.</summary>
/// <param name="velocity">In m/s.</param>
internal sealed class Cruiser(Dynamics dynamics, float velocity) : IStatesAiBehaviour(dynamics)
{
    private sealed class Cruising(Cruiser driver) : FakeState(0)
    {
        public override void OnFixedUpdate(float deltaTime)
        {
            driver.Thoughts++;
            driver.UpdateAiControls(driver.Velocity, 0.5f, deltaTime, 0f);
        }
    }

    /// <summary>
    /// Built once and shared by all cruisers, so changes to it would affect each of them.
    /// </summary>
    private static readonly IAiSettingsProvider _settings = AiSettingsRecords.Build().Description!;

    public float Velocity { get; } = velocity;

    /// <summary>Number of times that the driver was updated.</summary>
    public int Thoughts { get; private set; }

    public override bool TryGetStandingStartStateId(out int stateId) => FSM!.TryGetFirstStateId<Cruising>(out stateId);

    public override bool TryGetRollingStartStateId(out int stateId) => TryGetStandingStartStateId(out stateId);

    protected override IAiSettingsProvider GetAiSettingsContainer() => _settings;

    /// <summary>
    /// No builder is needed, because BuildFSM puts the machine together itself.
    /// </summary>
    protected override IAiFSMBuilder? GetAiFSMBuilder() => null;

    protected override int GetStartingState() => 0;

    protected override FiniteStateMachine BuildFSM(AiBehaviourDescription description)
    {
        var machine = new FiniteStateMachine(1);
        machine.AddState(0, new Cruising(this), 0);
        return machine;
    }

    /// <summary>
    /// Left empty, so that the driver stays in its only state.
    /// </summary>
    protected override void CheckRollingStartState() { }
}
