using Transitions;
using Zorvik.UI;

namespace Zorvik.Inputs;

// Whoever presses once more out of habit means what was there before, not what the game has selected since. Pointers don't come by here.
public sealed partial class ZorvikStandaloneInputModule
{
    /// <summary>Real seconds that it takes to see what is selected, and to read what it would begin.</summary>
    private const float Glance = 0.2f, Look = 0.4f;

    /// <summary>Real seconds. Whoever presses again sooner may not be looking, but nobody is left unheard for longer than that.</summary>
    private const float Pause = 1.25f, LongestHabit = 3f;

    /// <summary>Since always, for what the player has chosen himself.</summary>
    private const float Always = float.MinValue;

    private float _seenFrom, _lastPress = Always;
    private bool _isCommitment;

    /// <summary>He has moved since the game last showed him something by itself, so he looks where he goes.</summary>
    private bool _isOnHisWay;

    /// <summary>What is selected says something else from now on.</summary>
    internal void SeeAnew() => _seenFrom = Clock.RealTime;

    /// <summary>The press that begins now.</summary>
    private bool IsMeant()
    {
        if (!ReferenceEquals(_current, EventSystem.Selected)) return false;
        float seconds = Clock.RealTime - _seenFrom;
        if (!_isCommitment) return seconds > Glance;
        return seconds > LongestHabit || (seconds > Look && (_isOnHisWay || Clock.RealTime - _lastPress > Pause));
    }

    private void BeginToSee()
    {
        bool hasMoved = Clock.UnscaledTime == _lastStep;
        _isOnHisWay |= hasMoved;
        _seenFrom = hasMoved ? Always : Clock.RealTime;
        _isCommitment = _current != null && _current.GetComponent<Commitment>() is not null;
    }

    /// <summary>Also while nobody hears them.</summary>
    private void FollowPresses()
    {
        if (ActionSet is { submit.WasPressed: true }) _lastPress = Clock.RealTime;
        bool isLoading = TransitionManager.TryGetInstance is { IsInTransition: true };
        if (isLoading || !CanProcess || ModalWindowQueue.Instance.CurrentWindow is not null) _isOnHisWay = false;
        // However long it has been selected, it can't be seen yet.
        if (_isCommitment && (isLoading || !_current!.ActiveInHierarchy)) _seenFrom = Clock.RealTime;
    }
}
