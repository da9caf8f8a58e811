/*
 * Updates the billboards for the camera position, in one of two ways. In direct mode, every area
 * is updated at once before a camera culls. In time-sliced mode, a routine sorts the areas and
 * then works through their blocks over many frames, and OnFrame starts it again whenever it is not
 * running. Both ways share the list of areas and the camera position, so an immediate update stops
 * the routine first.
 */
using System.Collections;

namespace Zorvik.TrackCommon;

// Keeps the billboards sorted while the camera moves.
public partial class BillboardTrackManager
{
    private bool _stopUpdate;

    /// <summary>Set when blocks were added or removed. The current update then starts again.</summary>
    private bool _interruptUpdate;
    private RoutineEx? _updateRoutine;
    private bool _destroyed;
    private UpdateMode _updateMode = UpdateMode.TimeSliced;

    private static float SortThreshold
    {
        get
        {
            // The proxy receives the default by reference and may replace it.
            float threshold = DefaultSortThreshold;
            TrackPlugin.Proxy.GetBillboardSortThreshold(ref threshold);
            return threshold;
        }
    }

    /// <summary>Updates all billboards immediately, instead of one block per frame.</summary>
    /// <param name="sort">Whether to sort the billboards and hide those of invisible or removed blocks.</param>
    public void ShowAllBillboards(Vector3 cameraPosition, bool sort, bool ignoreVisibilityCulling)
    {
        // The routine may be waiting halfway through an area, so it must not resume after this
        // update.
        StopUpdateRoutine();
        _cameraPosition = cameraPosition;
        _ignoreVisibilityCulling = ignoreVisibilityCulling;
        if (sort)
            SortAreas();
        float threshold = sort ? SortThreshold : -1f;
        foreach (BillboardArea area in _billboardsArea)
            area.ShowAllBillboards(cameraPosition, threshold);
        // The setting applies to this call only; the routine's later updates test visibility
        // again.
        _ignoreVisibilityCulling = false;
    }

    public void HideAllBillboards()
    {
        StopUpdateRoutine();
        foreach (BillboardArea area in _billboardsArea)
            area.HideAllBillboards();
    }

    public void StopUpdate(bool stopped)
    {
        _stopUpdate = stopped;
        StopUpdateRoutine();
    }

    public override void BeforeCullingCamera(Camera camera)
    {
        if (_updateMode is not UpdateMode.Direct)
            return;
        bool culling = true;
        TrackPlugin.Proxy.GetBillboardVisibilityCullingInDirectMode(ref culling);
        ShowAllBillboards(camera.Transform.Position, sort: true, ignoreVisibilityCulling: !culling);
    }

    protected override void OnFirstFrame()
    {
        if (_updateMode is UpdateMode.TimeSliced)
            StartUpdateRoutine();
    }

    protected override void OnFrame()
    {
        if (_updateMode is not UpdateMode.TimeSliced || !CurrentTrack.HasInstance || _stopUpdate || _billboardsArea.Count == 0)
            return;
        if (ViewCamera is not { } camera)
            return;
        // Refreshed even while the routine is in the middle of a pass, so later blocks are updated
        // with a newer position than earlier ones.
        _cameraPosition = camera.Transform.Position;
        StartUpdateRoutine();
    }

    private void StartUpdateRoutine()
    {
        if (_updateRoutine is null or { IsDone: true })
            _updateRoutine = RoutineManager.Start(_UpdateBillboards());
    }

    private void StopUpdateRoutine()
    {
        RoutineManager.Stop(_updateRoutine);
        _updateRoutine = null;
    }

    /// <summary>
    /// Only a running routine needs the request, because a new one starts with a fresh pass anyway.
    /// The |= keeps a request that is still waiting.
    /// </summary>
    private void InterruptUpdateRoutine() => _interruptUpdate |= _updateRoutine is { IsDone: false };

    /// <summary>Updates the areas continuously, one block per frame.</summary>
    private IEnumerator _UpdateBillboards()
    {
        while (!_destroyed)
        {
            _interruptUpdate = false;
            if (!IsActiveAndEnabled || _stopUpdate || _isDeforming || !_isDeformed || EditorMode || ViewCamera is not { } camera)
            {
                // Without this wait, the loop would spin forever within one frame while updates
                // are not possible.
                yield return null;
                continue;
            }
            float threshold = SortThreshold;
            _cameraPosition = camera.Transform.Position;
            SortAreas();
            for (int i = 0; i < _billboardsArea.Count && !_interruptUpdate; i++)
            {
                BillboardArea area = _billboardsArea[i];
                if (!area.NeedUpdate())
                    continue;
                area.PreUpdate(null, _cameraPosition, threshold);
                // The interruption is tested before Blocks is read, because the area may have been
                // released during the wait.
                for (int j = 0; !_interruptUpdate && j < area.Blocks!.Length; j++)
                    if (area.UpdateBlock(j, _cameraPosition, threshold))
                        yield return null;
                if (_interruptUpdate)
                    break;
                area.PostUpdate();
                yield return null;
            }
            // After an interruption the next pass starts in the same frame. A completed pass
            // waits, which also keeps the loop from spinning when no area needs an update.
            if (!_interruptUpdate)
                yield return null;
        }
    }

    /// <summary>Determines the drawing order of the areas.</summary>
    private void SortAreas()
    {
        _cameraCurrentBlockIndex = CurrentTrack.GetCameraTargetNearestBlockIndex();
        // Reorders the shared list in place, so this must not be called inside a foreach over the
        // areas.
        _billboardsArea.Sort();
        for (int i = 0; i < _billboardsArea.Count; i++)
            _billboardsArea[i].SetSortPosition(i);
    }
}
