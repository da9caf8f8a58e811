namespace Zorvik.Inputs;

// Whoever presses once more out of habit means what was there before, not what the game has selected since. Pointers don't come by here.
public sealed partial class ZorvikStandaloneInputModule
{
    /// <summary>Real seconds for which the player can have seen what is selected. A double press is over by then.</summary>
    private const float Look = 0.3f;

    /// <summary>Since always, for what the player has chosen himself.</summary>
    private const float Always = float.MinValue;

    private float _seenFrom;

    /// <summary>What is selected has come while the screen was dark, and still is.</summary>
    private bool _isInTheDark;

    private bool IsSeen => Clock.RealTime - _seenFrom > Look;

    /// <summary>What is selected says something else from now on.</summary>
    internal void SeeAnew() => _seenFrom = Clock.RealTime;

    /// <summary>The press that begins now.</summary>
    internal bool IsMeant() => IsSeen && ReferenceEquals(_current, EventSystem.Selected);

    private void BeginToSee() => _seenFrom = Clock.UnscaledTime == _lastStep && !_isInTheDark ? Always : Clock.RealTime;

    /// <summary>A menu that is still hidden or dark can't be seen, however long it has been selected.</summary>
    private void AwaitSight()
    {
        bool isAwaited = !IsSeen && _current != null;
        _isInTheDark = isAwaited && FadeManager.TryGetInstance?.Hides(_current!) == true;
        if (_isInTheDark || (isAwaited && !_current!.ActiveInHierarchy)) SeeAnew();
    }
}
