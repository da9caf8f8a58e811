using Zorvik.Ai;
using Zorvik.Tests.Tracks;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Ai;

/// <summary>The debug record of the AI drivers' decisions.</summary>
public sealed class AiDebugTests : GameTest
{
    private sealed class Panel : IAiDebugVisualizer
    {
        public static IStatesAiBehaviour? Shown { get; private set; }

        public override void ChangeVisualizedBehaviour(IStatesAiBehaviour aiBehaviour) => Shown = aiBehaviour;
    }

    public override void Dispose()
    {
        IAiManager.DebugAI = false;
        base.Dispose();
    }

    [Fact]
    public void FullAiDebugHistoryReusesTheObjectOfItsOldestEvent()
    {
        var history = new AiDebugHistory();
        history.Init(3, 2);
        Assert.Null(history.GetEvent(0));
        var added = new List<float>();
        history.OnEventAdded = each => added.Add(each.EventTime);
        IAiDebugHistoryEvent first = Add(1f);
        foreach (float time in new[] { 2f, 3f, 4f })
            Add(time);
        Assert.Equal([2f, 3f, 4f], Enumerable.Range(0, 3).Select(i => history.GetEvent(i)!.EventTime));
        Assert.Equal([1f, 2f, 3f, 4f], added);
        Assert.Same(first, Add(5f));
        history.Clear();
        Assert.Equal((0, null), (history.EventsCount, history.GetEvent(1)));
        Assert.Equal("Path Generated", Add(6f).ToString());

        IAiDebugHistoryEvent Add(float time)
        {
            PathGeneratedEvent made = history.GetEmptyHistoryEvent<PathGeneratedEvent>();
            made.Init(time);
            history.AddEvent(made);
            return made;
        }
    }

    [Fact]
    public void AiDebugPanelShowsThePlayersAiAndRecordsOvertaking()
    {
        IAiManager.DebugAI = true;
        var template = new SceneObject("panel");
        template.AddComponent<Panel>();
        AiDebugSettings.Instance._aiDebugPanelTemplate = template;
        var field = new DriversField(Lines.Oval(1500f, 200f, width: 16f));
        CarDynamics slow = field.Add(80f);
        CarDynamics fast = field.Add(0f, isHero: true);
        slow.ExtraDampingCoefficient = 250f;
        field.Begin();
        Assert.Same(fast.AiBehaviour, Panel.Shown);

        field.Step(20f);
        AiDebugHistory history = DriversField.DriverOf(fast).DebugData!.History!;
        IAiDebugHistoryEvent[] events = [.. Enumerable.Range(0, history.EventsCount).Select(i => history.GetEvent(i)!)];
        Assert.Contains(events, static each => each is OvertakingStartDataEvent { BestCandidate: not null });
        Assert.Contains(events, static each => each.ToString()!.Contains("KivoOvertakingState(0)", StringComparison.Ordinal));
        Assert.Contains(events, static each => each is PathGeneratedEvent);
        field.End();
    }
}
