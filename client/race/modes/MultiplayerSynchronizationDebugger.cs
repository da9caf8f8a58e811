/*
 * Displays the shared clock and the race start time while the race mode reports a wait, and for
 * _updateDelayAfterSync seconds afterwards. OnEnable subscribes to WaitingForSyncEvent,
 * OnWaitForSync shows the clocks or starts the delayed hiding, and OnFrame rewrites the text while
 * _isUpdating is set.
 */
using System.Collections;
using Zorvik.Localization;

namespace Zorvik.Race;

/// <summary>Shows the shared clock and the start time while players wait for each other.</summary>
public sealed class MultiplayerSynchronizationDebugger : Component
{
    [Authored]
    internal Label _text = null!;

    [Authored]
    internal SceneObject _root = null!;

    /// <summary>Seconds for which the clocks stay readable after the wait.</summary>
    [Authored]
    internal float _updateDelayAfterSync = 2f;

    private bool _isUpdating;
    private IRaceMode? _raceMode;

    public void EnableUpdate(bool enabled)
    {
        _isUpdating = enabled;
        _root.SetActive(enabled);
    }

    protected override void OnEnable()
    {
        EnableUpdate(false);
        _raceMode = GameManager.TryGetInstance?.CurrentGameMode as IRaceMode;
        if (_raceMode is not null)
            _raceMode.WaitingForSyncEvent += OnWaitForSync;
    }

    protected override void OnDisable()
    {
        // Unsubscribes from the mode that OnEnable stored, because the current game mode may be
        // another one by now.
        if (_raceMode is not null)
            _raceMode.WaitingForSyncEvent -= OnWaitForSync;
        _raceMode = null;
        StopAllRoutines();
        EnableUpdate(false);
    }

    protected override void OnFrame()
    {
        if (_isUpdating)
            _text.Text = $"Current ZorvikTime  : {ZorvikTime.UtcNow}\nRace Start Time   : {_raceMode!.GetStartRaceTime()}";
    }

    private void OnWaitForSync(bool isWaitingForSync)
    {
        // Cancels a hiding that is still pending, which would otherwise end the display during a
        // new wait.
        StopAllRoutines();
        if (isWaitingForSync)
            EnableUpdate(true);
        else
            StartRoutine(ContinueUpdateRoutine());
    }

    private IEnumerator ContinueUpdateRoutine()
    {
        // Unscaled time lets the delay run out even when game time is slowed or stopped.
        for (float elapsed = 0f; elapsed < _updateDelayAfterSync; elapsed += Clock.UnscaledFrameTime)
            yield return null;
        EnableUpdate(false);
    }
}
