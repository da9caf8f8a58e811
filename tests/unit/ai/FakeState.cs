using Zorvik.Ai;

namespace Zorvik.Tests.Ai;

/// <summary>A state whose priority is set by the test, and which logs its calls.</summary>
internal class FakeState(int stateId, List<string>? log = null) : FSMState(stateId)
{
    public float Priority;

    public override void Delete() => Note("deleted");

    public override void Init() => Note("made");

    public override void OnStart() => Note("starts");

    public override void OnStop() => Note("stops");

    public override void OnEnterState() => Note("enters");

    public override void OnExitState() => Note("leaves");

    public override void OnUpdate(float deltaTime) => Note("frame");

    public override void OnFixedUpdate(float deltaTime) => Note("drives");

    public override float UpdatePriorityCoef(bool isActive, bool forceUpdate)
    {
        Note(isActive ? "asked as driver" : "asked");
        return Priority;
    }

    private void Note(string what) => log?.Add($"{StateId} {what}");
}
