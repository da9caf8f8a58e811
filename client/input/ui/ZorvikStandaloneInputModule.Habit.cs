namespace Zorvik.Inputs;

// Ignores a press right after the game has changed the selection, because the player meant the previous element. Doesn't apply to pointers.
public sealed partial class ZorvikStandaloneInputModule
{
    /// <summary>Seconds of real time after which the player has noticed the selection. A double press is over by then.</summary>
    private const float MinVisibleSeconds = 0.3f;

    /// <summary>Value of <see cref="_visibleSince"/> for a selection that the player has made.</summary>
    private const float AlwaysVisible = float.MinValue;

    private float _visibleSince;

    /// <summary>Whether a fade covers a selection that the player hasn't noticed yet.</summary>
    private bool _isCoveredByFade;

    private bool WasVisibleLongEnough => Clock.RealTime - _visibleSince > MinVisibleSeconds;

    /// <summary>Restarts the time for which the selection has been visible. Called when the selected element shows something else.</summary>
    internal void RestartVisibility() => _visibleSince = Clock.RealTime;

    /// <summary>Returns whether a press that begins now is meant for the current selection.</summary>
    internal bool IsPressIntended() => WasVisibleLongEnough && ReferenceEquals(_current, EventSystem.Selected);

    private void StartVisibility() => _visibleSince = Clock.UnscaledTime == _lastStep && !_isCoveredByFade ? AlwaysVisible : Clock.RealTime;

    /// <summary>Restarts the time for which a new selection has been visible if the selection is now hidden or covered by a fade.</summary>
    private void UpdateVisibility()
    {
        bool isAwaited = !WasVisibleLongEnough && _current != null;
        _isCoveredByFade = isAwaited && FadeManager.TryGetInstance?.Covers(_current!) == true;
        if (_isCoveredByFade || (isAwaited && !_current!.ActiveInHierarchy)) RestartVisibility();
    }
}
