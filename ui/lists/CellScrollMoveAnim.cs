/*
 * Moves one list item to another rank by giving cells temporary offsets in the grid; the items
 * themselves keep their ids. StartAnim sets the time and distance, and OnFrame then recomputes the
 * offsets from the remaining time until it reaches zero. MakeRoom shifts the passed items one cell
 * the opposite way. The offsets stay after the end, until ClearCellOffsets or Reinit of the grid
 * resets them.
 */
namespace Zorvik.UI;

/// <summary>Animates how an item of a ranked list moves from its old rank to the new rank.</summary>
public sealed class CellScrollMoveAnim : Component
{
    [Authored]
    internal GridLayoutGroupDynamicAdvanced _gridLayout = null!;

    /// <summary>Progress of the item over time.</summary>
    [Authored]
    internal AnimationCurve _moveCurve = new();

    /// <summary>How far other items make room while the moving item passes. Both axes go from 0 to 1.</summary>
    [Authored]
    internal AnimationCurve _otherCellMoveCurve = new();

    // In seconds.
    [Authored]
    internal float _byRankDuration = 0.5f;

    [Authored]
    internal float _maxDuration = 2f;

    /// <summary>Whether the list scrolls with the item.</summary>
    [Authored]
    internal bool _autoScroll = true;

    /// <summary>Repeated while the item moves.</summary>
    [Authored]
    internal SoundClip? _sfxOnNewCell;

    private float _timer;
    private float _totalTime;
    private float _curOffset;
    /// <summary>
    /// Signed length, positive towards the first item as in MoveCell: with a step of 100, rank 5 to
    /// rank 2 gives 300.
    /// </summary>
    private float _targeOffset;
    private float _sfxMinIntervalTimer;
    private int _cellId;
    private int _cellTargetId;
    private int _curSoundCellID;
    /// <summary>
    /// Keeps a change that came during the interval, so the sound still plays once the interval is
    /// over.
    /// </summary>
    private bool _mustPlaySoundForIncrement;

    public GridLayoutGroupDynamicAdvanced GridLayout
    {
        get => _gridLayout;
        set => _gridLayout = value;
    }

    public AnimationCurve MoveCurve
    {
        get => _moveCurve;
        set => _moveCurve = value;
    }

    public AnimationCurve OtherCellMoveCurve
    {
        get => _otherCellMoveCurve;
        set => _otherCellMoveCurve = value;
    }

    public float ByRankDuration
    {
        get => _byRankDuration;
        set => _byRankDuration = value;
    }

    public float MaxDuration
    {
        get => _maxDuration;
        set => _maxDuration = value;
    }

    public bool AutoScroll
    {
        get => _autoScroll;
        set => _autoScroll = value;
    }

    public SoundClip? SfxOnNewCell
    {
        get => _sfxOnNewCell;
        set => _sfxOnNewCell = value;
    }

    public void StartAnim(int cellId, int cellTargetId)
    {
        if (cellId == cellTargetId)
            return;
        _cellId = cellId;
        _cellTargetId = cellTargetId;
        // With 0.5 s per rank and a limit of 2 s, 3 ranks take 1.5 s and 6 ranks take 2 s.
        _timer = _totalTime = MathF.Min(_maxDuration, Math.Abs(cellId - cellTargetId) * _byRankDuration);
        _curOffset = 0f;
        _targeOffset = (cellId - cellTargetId) * _gridLayout.GetTotalCellSpacing();
        _sfxMinIntervalTimer = 0f;
        _curSoundCellID = cellId;
        _mustPlaySoundForIncrement = true;
    }

    /// <summary>Stops the movement. The items stay where they are.</summary>
    public void Stop() => _timer = 0f;

    public float GetTotalTime() => _totalTime;

    /// <summary>
    /// The centre includes the item's current offset, so repeated calls follow the moving item.
    /// This also ends an animated scroll of the grid.
    /// </summary>
    public void UpdateAutoScroll() => _gridLayout.CenterToItem(_cellId);

    protected override void OnFrame()
    {
        if (_timer <= 0f)
            return;
        _timer = MathF.Max(_timer - Clock.FrameTime, 0f);
        _curOffset = _moveCurve.Evaluate(1f - _timer / _totalTime) * _targeOffset;
        // MakeRoom measures against the resting places of the other items, so their shifts from
        // the last frame must be gone first.
        _gridLayout.ClearCellOffsets();
        if (_sfxOnNewCell is not null)
            UpdateCellSound(_sfxOnNewCell);
        _gridLayout.MoveCell(_cellId, _curOffset);
        // Draw the moving cell above the others.
        if (_gridLayout.GetActiveChildById(_cellId) is { } cell && cell.SiblingIndex < cell.Parent!.ChildCount - 1)
            cell.SetAsLastSibling();
        MakeRoom();
        if (_autoScroll)
            UpdateAutoScroll();
    }

    private void MakeRoom()
    {
        int way = _cellTargetId < _cellId ? -1 : 1;
        float spacing = _gridLayout.GetTotalCellSpacing() * way;
        for (int id = _cellId + way; id != _cellTargetId + way; id += way)
        {
            float ahead = way * _gridLayout.GetCellNormalizedPositionDiff(_cellId, id);
            // Slots rise with the ids in this mode and fall in the other, so the sign is turned to
            // keep items not yet reached positive. From rank 5 to rank 2, item 4 starts at 1, is
            // at 0.5 when the moving item is halfway to it, and at 0 or less once passed.
            if (_gridLayout.ContentWayMode == ContentWay.Positive)
                ahead = -ahead;
            if (ahead <= 0f)
                _gridLayout.MoveCell(id, spacing);
            else if (ahead < 1f)
                _gridLayout.MoveCell(id, Maths.Lerp(0f, spacing, _otherCellMoveCurve.Evaluate(1f - ahead)));
        }
    }

    private void UpdateCellSound(SoundClip sound)
    {
        int place = (int)(_cellId + MathF.Abs(_curOffset));
        _mustPlaySoundForIncrement |= place != _curSoundCellID;
        _curSoundCellID = place;
        _sfxMinIntervalTimer -= Clock.FrameTime;
        if (_sfxMinIntervalTimer > 0f || !_mustPlaySoundForIncrement)
            return;
        UISoundManager.TryGetInstance?.PlayUISound(sound);
        _sfxMinIntervalTimer = sound.Length;
        _mustPlaySoundForIncrement = false;
    }
}
