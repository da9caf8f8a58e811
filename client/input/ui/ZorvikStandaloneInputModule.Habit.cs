namespace Zorvik.Inputs;

// Whoever presses once more out of habit means what was there before, not what the game has selected since. Pointers don't come by here.
public sealed partial class ZorvikStandaloneInputModule
{
    /// <summary>Real seconds for which the player can have seen what is selected. A double press is over by then.</summary>
    private const float MinVisibleSeconds = 0.3f;

    /// <summary>Since always, for what the player has chosen himself.</summary>
    private const float AlwaysVisible = float.MinValue;

    private float _visibleSince;

    /// <summary>What is selected has come while the screen was dark, and still is.</summary>
    private bool _isCoveredByFade;

    private bool WasVisibleLongEnough => Clock.RealTime - _visibleSince > MinVisibleSeconds;

    /// <summary>What is selected says something else from now on.</summary>
    internal void RestartVisibility() => _visibleSince = Clock.RealTime;

    /// <summary>The press that begins now.</summary>
    internal bool IsPressIntended() => WasVisibleLongEnough && ReferenceEquals(_current, EventSystem.Selected);

    private void StartVisibility() => _visibleSince = Clock.UnscaledTime == _lastStep && !_isCoveredByFade ? AlwaysVisible : Clock.RealTime;

    /// <summary>A menu that is still hidden or dark can't be seen, however long it has been selected.</summary>
    private void UpdateVisibility()
    {
        bool isAwaited = !WasVisibleLongEnough && _current != null;
        _isCoveredByFade = isAwaited && FadeManager.TryGetInstance?.Covers(_current!) == true;
        if (_isCoveredByFade || (isAwaited && !_current!.ActiveInHierarchy)) RestartVisibility();
    }
}
