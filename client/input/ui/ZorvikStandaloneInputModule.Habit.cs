using Transitions;
using Zorvik.UI;

namespace Zorvik.Inputs;

// Whoever presses once more out of habit means what was there before, not what the game has selected since. Pointers don't come by here.
public sealed partial class ZorvikStandaloneInputModule
{
    /// <summary>Real seconds that it takes to see what is selected, and to read what it would begin.</summary>
    private const float Glance = 0.2f, Look = 0.45f;

    /// <summary>Real seconds. Whoever presses again sooner may not be looking, but nobody is left unheard for longer than that.</summary>
    private const float Pause = 1.25f, LongestHabit = 3f;

    /// <summary>Since always, for what the player has chosen himself.</summary>
    private const float Always = float.MinValue;

    private float _seenFrom, _lastPress = Always;
    private bool _isCommitment;

    /// <summary>The last press was on something that he had chosen himself, and this is what it has led to. One that comes at once belongs to it.</summary>
    private bool _isLed;

    /// <summary>What is selected says something else from now on.</summary>
    internal void SeeAnew() => _seenFrom = Clock.RealTime;

    /// <summary>The press that begins now.</summary>
    private bool IsMeant()
    {
        if (!ReferenceEquals(_current, EventSystem.Selected)) return false;
        float seconds = Clock.RealTime - _seenFrom;
        if (!_isCommitment) return seconds > Glance;
        return seconds > LongestHabit || (seconds > Look && (_isLed || Clock.RealTime - _lastPress > Pause));
    }

    /// <summary>Whoever moves to something knows where he is.</summary>
    private void BeginToSee()
    {
        _seenFrom = Clock.UnscaledTime == _prevActionTime ? Always : Clock.RealTime;
        _isCommitment = _current != null && _current.GetComponent<Commitment>() is not null;
    }

    /// <summary>Also of presses that nobody hears.</summary>
    private void FollowPresses()
    {
        if (ActionSet is { submit.WasPressed: true })
        {
            _isLed = CanProcess && (_seenFrom == Always || (_isLed && Clock.RealTime - _seenFrom < Look));
            _lastPress = Clock.RealTime;
        }
        bool isLoading = TransitionManager.TryGetInstance is { IsInTransition: true };
        if (isLoading) _isLed = false;
        // However long it has been selected, it can't be seen yet.
        if (_isCommitment && (isLoading || !_current!.ActiveInHierarchy)) _seenFrom = Clock.RealTime;
    }
}
