namespace Zorvik.Inputs;

// Right after the game has changed the selection, presses are ignored: the player probably meant the previous element.
public partial class ZorvikStandaloneInputModule
{
    /// <summary>Real seconds until the player has noticed a new selection.</summary>
    private const float MinVisibleSeconds = 0.3f;

    /// <summary>Value of <see cref="_visibleSince"/> for a selection that the player has made.</summary>
    private const float AlwaysVisible = float.MinValue;

    private float _visibleSince;

    /// <summary>Whether a fade covers a selection that the player hasn't noticed yet.</summary>
    private bool _isCoveredByFade;

    private bool WasVisibleLongEnough => Clock.RealTime - _visibleSince > MinVisibleSeconds;

    /// <summary>Makes the selection count as new. Called when the selected element shows something else.</summary>
    internal void RestartVisibility() => _visibleSince = Clock.RealTime;

    /// <summary>Returns whether a press that begins now is meant for the current selection.</summary>
    internal bool IsPressIntended() => WasVisibleLongEnough && ReferenceEquals(_current, EventSystem.Selected);

    private void StartVisibility() => _visibleSince = Clock.UnscaledTime == _lastStep && !_isCoveredByFade ? AlwaysVisible : Clock.RealTime;

    /// <summary>Restarts the visible time of a new selection while the selection is hidden or covered by a fade.</summary>
    private void UpdateVisibility()
    {
        bool isAwaited = !WasVisibleLongEnough && _current != null;
        _isCoveredByFade = isAwaited && FadeManager.TryGetInstance?.Covers(_current!) == true;
        if (_isCoveredByFade || (isAwaited && !_current!.ActiveInHierarchy))
            RestartVisibility();
    }
}
