/*
 * Stores the authored sequences and the run's position in them, and answers questions about both.
 * Sessions are addressed by three indices: sequence, container within it, and session within that.
 * The start indices say where a run begins, while the current place moves as sessions finish. The
 * search for the next enabled session is the core here: the running part calls it at the start and
 * after each session, and stops when it fails.
 */
namespace Zorvik.Race.Sandbox;

/// <summary>Runs sequences of races without a human driver. Developers start it with the command-line argument "--sandbox".</summary>
public sealed partial class SandboxPlayer : DataAsset
{
    /// <summary>The position of a session within the sequences.</summary>
    private readonly record struct Place(int Sequence, int Container, int Session)
    {
        /// <summary>
        /// No array element has index -1, so a comparison with this place reports each index as
        /// changed.
        /// </summary>
        public static readonly Place None = new(-1, -1, -1);
    }

    [Authored]
    internal SandboxSequence[] _sequences = [];

    [Authored]
    internal int _startSequenceIndex;

    [Authored]
    internal int _startSessionContainerIndex;

    [Authored]
    internal int _startSessionIndex;

    /// <summary>Whether to stop after the first session.</summary>
    [Authored]
    internal bool _playSingleSession;

    /// <summary>
    /// Until a run has started this is (0, 0, 0), so the Current properties read 0 and do not show
    /// whether anything is playing; IsRunning does.
    /// </summary>
    private Place _current;
    private Place _previous = Place.None;
    /// <summary>
    /// Counts the races within the current session from 0; it is reset when a session starts and
    /// raised when it continues.
    /// </summary>
    private int _currentSessionStep;

    /// <summary>
    /// A run remembers only indices, so replacing the array during a run makes the current place
    /// point into the new sequences.
    /// </summary>
    public SandboxSequence[] Sequences
    {
        get => _sequences;
        set => _sequences = value;
    }

    /// <summary>
    /// The three start indices are read when a run starts, so changing them later does not move a
    /// run in progress.
    /// </summary>
    public int StartSequenceIndex
    {
        get => _startSequenceIndex;
        set => _startSequenceIndex = value;
    }

    public int StartSessionContainerIndex
    {
        get => _startSessionContainerIndex;
        set => _startSessionContainerIndex = value;
    }

    public int StartSessionIndex
    {
        get => _startSessionIndex;
        set => _startSessionIndex = value;
    }

    /// <summary>
    /// Read whenever a session ends, so a change during a run still takes effect at the end of the
    /// current session.
    /// </summary>
    public bool PlaySingleSession
    {
        get => _playSingleSession;
        set => _playSingleSession = value;
    }

    public int CurrentSequenceIndex => _current.Sequence;
    public int CurrentSessionContainerIndex => _current.Container;
    public int CurrentSessionIndex => _current.Session;

    // What has changed since the previous race.

    public bool HasChangedSequence { get; private set; } = true;
    /// <summary>
    /// The change flags compare indices, not session objects. They stay true for the first race of
    /// a session and are cleared when the session continues.
    /// </summary>
    public bool HasChangedSessionContainer { get; private set; } = true;
    public bool HasChangedSession { get; private set; } = true;
    public bool IsRunning { get; private set; }

    /// <summary>Whether this race is the first of its session.</summary>
    internal bool BeginsSession => HasChangedSequence || HasChangedSessionContainer || HasChangedSession;

    public bool HasSessionsToPlay() => _sequences is [{ IsEmpty: false }, ..];

    public int GetSequencesCount() => _sequences.Length;

    public int GetCurrentSequenceSessionsContainersCount() => CountContainers(_current.Sequence);

    public int GetCurrentSessionContainerSessionsCount() => CountSessions(_current.Sequence, _current.Container);

    public int GetStartSequenceSessionsContainersCount() => CountContainers(_startSequenceIndex);

    public int GetStartSessionContainerSessionsCount() => CountSessions(_startSequenceIndex, _startSessionContainerIndex);

    public bool TryGetSequence(int index, out SandboxSequence? sequence)
    {
        sequence = _sequences.ElementAtOrDefault(index);
        return sequence is not null;
    }

    public bool TryGetSessionData(
        int sequenceIndex,
        int containerIndex,
        int sessionIndex,
        out SandboxSequence? sequence,
        out ISandboxSessionsContainer? container,
        out SandboxSession? session
    )
    {
        // Both must be set first, because a missing sequence short-circuits the condition and the
        // call that would fill them is never made.
        container = null;
        session = null;
        if (
            TryGetSequence(sequenceIndex, out sequence) && sequence!.TryGetSession(containerIndex, sessionIndex, out container, out session)
        )
            return true;
        // The sequence may have been found although the session was not; it is cleared so that a
        // failed lookup does not return it.
        sequence = null;
        return false;
    }

    public bool TryGetStartSession(out SandboxSession? session) =>
        TryGetSessionData(_startSequenceIndex, _startSessionContainerIndex, _startSessionIndex, out _, out _, out session);

    /// <summary>Finds the first enabled session, starting with the given one. All indices are -1 if there is none.</summary>
    public bool TryGetNextEnabledSessionData(
        int startSequenceIndex,
        int startSessionContainerIndex,
        int startSessionIndex,
        out int sequenceIndex,
        out int sessionsContainerIndex,
        out int sessionIndex
    )
    {
        // The given container and session apply only to the place where the search begins; they
        // restart from 0 as soon as it moves on.
        int container = startSessionContainerIndex;
        int session = startSessionIndex;
        // The start sequence must not be negative, since it indexes the array directly; one past
        // the end skips the loop and gives false. If container 0 has two sessions, a search from
        // (0, 0, 2) finds nothing there and goes on at (0, 1, 0), then at (1, 0, 0) once sequence
        // 0 has no more containers.
        for (int sequence = startSequenceIndex; sequence < _sequences.Length; sequence++)
        {
            while (_sequences[sequence].TryGetSessionsContainer(container, out ISandboxSessionsContainer? sessions))
            {
                if (sessions!.TryGetNextEnabledSession(session, out _, out sessionIndex))
                {
                    sequenceIndex = sequence;
                    sessionsContainerIndex = container;
                    return true;
                }
                container++;
                // Without this reset, the next container would be searched from the old session
                // index and its earlier sessions skipped.
                session = 0;
            }
            container = 0;
            session = 0;
        }
        sequenceIndex = -1;
        sessionsContainerIndex = -1;
        sessionIndex = -1;
        return false;
    }

    /// <summary>
    /// An index without a sequence counts as 0 instead of throwing, so an outdated start index can
    /// still be queried.
    /// </summary>
    private int CountContainers(int sequence) => _sequences.ElementAtOrDefault(sequence)?.SessionsContainersCount ?? 0;

    private int CountSessions(int sequence, int container) => _sequences.ElementAtOrDefault(sequence)?.GetSessionsCount(container) ?? 0;
}
