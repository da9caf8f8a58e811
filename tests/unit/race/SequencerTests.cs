/*
 * Drives a Sequencer through game frames and compares one ordered log with the expected entries.
 * SequenceChanged events and the callbacks of the Step sequences write into the same list, so the
 * tests check how the two interleave. Add gives a step that list before the step is pushed, and
 * Expect empties it after each comparison.
 */
namespace Zorvik.Tests.Race;

public sealed class SequencerTests : GameTest
{
    private readonly Sequencer _sequencer = new SceneObject("race").AddComponent<Sequencer>();
    private readonly List<string> _received = [];

    public SequencerTests()
    {
        _sequencer.SequenceChanged += RecordChange;
        // The handler is added twice, yet the tests expect one entry per change, so a repeated
        // subscription must not deliver an event twice.
        _sequencer.SequenceChanged += RecordChange;
    }

    [Fact]
    public void SequencerRunsOnlyTheSequenceOnTopOfItsStack()
    {
        Step first = Add("first");
        Step second = Add("second");
        Step third = Add("third");
        _sequencer.PushSequence(first);
        StepFrames(2);
        _sequencer.PushSequence(second);
        // Pushed is logged inside PushSequence, but starting waits for a frame. The first of the
        // two frames starts and runs the step, the second just runs it.
        Expect("first Pushed", "first starts", "first Started", "first runs", "first runs", "second Pushed");
        StepFrames(1);
        Expect("first stops", "first Stopped", "second starts", "second Started", "second runs");
        // This replaces the top of the stack. The sequence below stays, so first starts again once
        // third is popped.
        _sequencer.SetNextSequence(third);
        StepFrames(1);
        Expect("second Popped", "third Pushed", "second stops", "second Stopped", "third starts", "third Started", "third runs");
        // Only the sequence on top may remove itself.
        second.SelfPopSequence();
        third.SelfPopSequence();
        StepFrames(1);
        Expect("third Popped", "third stops", "third Stopped", "first starts", "first Started", "first runs");
        _sequencer.Stop();
        StepFrames(2);
        // Stop calls StopSequence but raises no Popped or Stopped event, and empties the stack.
        Expect("first stops");
        Assert.Null(_sequencer.PeekSequence);
    }

    [Fact]
    public void EndedSequenceStaysCurrentUntilTheNextOneStarts()
    {
        Step brief = Add("brief");
        Step next = Add("next");
        brief.EndsAtOnce = true;
        _sequencer.PushSequence(brief);
        StepFrames(2);
        // The step pops itself inside StartSequence, so Popped precedes Started and the step does
        // not run in either frame.
        Expect("brief Pushed", "brief starts", "brief Popped", "brief Started");
        Assert.Same(brief, _sequencer.CurrentSequence);
        _sequencer.PushSequence(next);
        StepFrames(1);
        Expect("next Pushed", "brief stops", "brief Stopped", "next starts", "next Started", "next runs");
    }

    [Fact]
    public void SequencerChangesSequencesDuringAPauseWithoutRunningThem()
    {
        Step first = Add("first");
        Step second = Add("second");
        _sequencer.PushSequence(first);
        StepFrames(1);
        _received.Clear();
        PauseManager.Instance.PauseGame();
        StepFrames(2);
        _sequencer.PushSequence(second);
        StepFrames(2);
        PauseManager.Instance.ResumeGame();
        StepFrames(1);
        // A paused sequence is resumed before it stops, and its successor is paused right after
        // starting. Pause and resume calls therefore stay paired, and second runs only after the
        // game resumes.
        Expect(
            "first pauses",
            "second Pushed",
            "first resumes",
            "first stops",
            "first Stopped",
            "second starts",
            "second Started",
            "second pauses",
            "second resumes",
            "second runs"
        );
    }

    private void RecordChange(ISequence sequence, Sequencer.SequenceEventType change) => _received.Add($"{sequence.Name} {change}");

    private void Expect(params string[] expected)
    {
        // The whole list is compared, so an unexpected extra entry fails too.
        Assert.Equal(expected, _received);
        _received.Clear();
    }

    private Step Add(string name)
    {
        Step step = new SceneObject(name).AddComponent<Step>();
        step.Received = _received;
        return step;
    }

    private sealed class Step : ISequence
    {
        public List<string> Received = null!;
        public bool EndsAtOnce;

        public override void StartSequence()
        {
            Received.Add($"{Name} starts");
            if (EndsAtOnce)
                SelfPopSequence();
        }

        public override void StopSequence() => Received.Add($"{Name} stops");

        public override void UpdateSequence() => Received.Add($"{Name} runs");

        public override void PauseSequence() => Received.Add($"{Name} pauses");

        public override void ResumeSequence() => Received.Add($"{Name} resumes");
    }
}
