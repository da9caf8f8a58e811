/*
 * Puts the race into replay status and, if replays are allowed, wakes the camera sequencer. On a
 * streaming track it also starts a fade to black, shows a waiting icon and continues only when the
 * prestart routine has finished. ReplayLoadedEvent comes last, and is raised even if replays are
 * not allowed.
 */
using System.Collections;
using Zorvik.TrackCommon;

public delegate void ReplayLoaded();

/// <summary>Switches a race to its replay.</summary>
public sealed class ReplayOperation(IRaceMode raceMode, IRaceModeSettings? settings) : IAsyncOperation
{
    private const float FadeTime = 0.5f;

    public event ReplayLoaded? ReplayLoadedEvent;

    public override IEnumerator OnExecute()
    {
        raceMode.GameStatus = RaceModeGameStatus.Replay;
        if (IRaceMode.IsReplayAllowed())
        {
            EnableSequencer(settings?.ReplaySequencer);
            if (CurrentTrack.IsStreaming)
            {
                FadeManager.TryFadeOut(Color.Black, FadeTime, null);
                AsyncOperationWaitingManager? icons = AsyncOperationWaitingManager.TryGetInstance;
                var waiter = icons?.CreateNewWaiter(IconPosition.BottomRight, useAlpha: false, isModal: false, buttonsToDisable: null);
                yield return raceMode.PrestartStreamingRoutine();
                icons?.RemoveWaiter(waiter);
                FadeManager.TryFadeIn(Color.Black, FadeTime, null);
            }
        }
        ReplayLoadedEvent?.Invoke();
    }

    private static void EnableSequencer(SceneObject? holder)
    {
        if (holder?.GetComponent<ReplayCameraSequencer>() is { } sequencer)
        {
            sequencer.Enabled = true;
            // Hidden before the holder becomes active, so that no camera left switched on appears
            // together with it.
            sequencer.ActivateCameras(false);
        }
        holder?.SetActive(true);
    }
}
