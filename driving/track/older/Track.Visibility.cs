using Zorvik.TrackCommon;
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.OlderTrack;

// Only the blocks around the camera are visible, more ahead of it than behind.
public sealed partial class Track
{
    /// <summary>The search distance along the racing line from the last known position, in metres.</summary>
    private const float MaxStep = 20f;

    private Listeners<Action<int, bool>> _visibilityChanged;
    private RacingLineAnalyzer? _racingLineAnalyzer;
    private NearestBlock? _cameraNearestBlock;
    private bool[] _activesRootMeshes = [];

    /// <summary>Raised for each block that appears or disappears. Each handler is stored only once.</summary>
    public event Action<int, bool>? VisibilityChanged
    {
        add => _visibilityChanged.Add(value);
        remove => _visibilityChanged.Remove(value);
    }

    /// <summary>The index of the camera's block when the visible blocks were last updated.</summary>
    public int CameraTargetNearestBlockIndex { get; private set; }

    /// <summary>Shows the blocks around the camera. Returns false if the camera or the racing line is missing.</summary>
    public bool TryUpdateBlocksVisibility()
    {
        if (Camera.Main is not { } camera || (!_debugVisibility && !IsLineReady()))
            return false;
        UpdateBlocksVisibility(camera.Transform.Position, camera.Transform.Forward);
        return true;
    }

    public void UpdateBlocksVisibility(Vector3 position, Vector3 forward)
    {
        if (_debugVisibility || !IsLineReady())
        {
            _cameraNearestBlock ??= new NearestBlock(this);
            UpdateBlocksVisibility(_cameraNearestBlock.Get(position), reverse: false);
            return;
        }
        RacingLineAnalyzer line = _racingLineAnalyzer!;
        if (!Follow(line, position, forward))
            return;
        int index = line.NearestItem!.BlockIndex;
        var place = new BlockSplineRequest(_blocks[index], line.NearestItem.ArcTime, 0);
        UpdateBlocksVisibility(index, Vector3.Dot(place.GetTransform().GetForward(), forward) < 0f);
    }

    /// <param name="reverse">Whether the camera looks backwards along the track.</param>
    public void UpdateBlocksVisibility(int blockIndex, bool reverse)
    {
        if (blockIndex < 0)
            return;
        GetFrontAndBackVisibilityCount(out int front, out int back);
        Block start = _blocks[blockIndex];
        if (start.IsRoundAbout)
            back = front;
        else if (reverse)
            (front, back) = (back, front);

        Array.Clear(_activesRootMeshes);
        Show(start);
        Block? block = start;
        for (int i = 0; i < front && (block = block!.GetNextBlock()) is not null; i++)
            Show(block);
        block = start;
        for (int i = 0; i < back && (block = block!.GetPreviousBlock()) is not null; i++)
            Show(block);
        Transform roots = RootBlockMeshes;
        for (int i = 0; i < _activesRootMeshes.Length; i++)
        {
            SceneObject root = roots.GetChild(i).SceneObject;
            if (root.ActiveSelf == _activesRootMeshes[i])
                continue;
            root.SetActive(_activesRootMeshes[i]);
            NotifyVisibilityChanged(i, _activesRootMeshes[i]);
        }
        CameraTargetNearestBlockIndex = blockIndex;

        void Show(Block shown) => _activesRootMeshes[shown.Index / _mergeBlocksCount] = true;
    }

    /// <summary>Gets the numbers of visible blocks ahead and behind, limited to the track's number of blocks.</summary>
    public void GetFrontAndBackVisibilityCount(out int front, out int back)
    {
        TrackPlugin.Proxy.GetBlockVisibilityCount(out front, out back);
        front = Math.Min(front, _blocks.Count);
        back = Math.Min(back, _blocks.Count);
    }

    /// <summary>Creates an analyser that follows an object along the racing line. Returns null while there is no racing line.</summary>
    internal RacingLineAnalyzer? CreateLineAnalyzer() =>
        GetComponent<RacingLineComponent>() is { IsRacingLineInitialized: true } line
            ? new RacingLineAnalyzer(
                line.RacingLine,
                line.ReversedRacingLine,
                noWrongWay: false,
                stayOnMainItemSeries: false,
                checkpoints: null,
                raceLapCount: 1
            )
            : null;

    /// <summary>Updates the position of an object on the racing line. Returns false if the object isn't on the line.</summary>
    internal static bool Follow(RacingLineAnalyzer line, Vector3 position, Vector3 forward)
    {
        if (
            !line.HasNearestItem
            || !line.TryUpdateNearestData(position, forward, stayOnItemSeries: false, isForwardSearch: true, MaxStep, out _, out _)
        )
        {
            line.TryInitialize(
                position,
                forward,
                isOnWrongWay: false,
                widthLimit: false,
                restart: true,
                initializeRaceData: true,
                racingLineAnalyzer: null
            );
        }
        return line.HasNearestItem;
    }

    /// <summary>Returns the distance of an object along the racing line, in metres.</summary>
    /// <param name="line">The object's analyser. Created when there is a racing line.</param>
    internal float? FindDistance(ref RacingLineAnalyzer? line, Transform place)
    {
        line ??= CreateLineAnalyzer();
        if (line is null || !Follow(line, place.Position, place.Forward))
            return null;
        return line.GetInterpolatedDistance();
    }

    private bool IsLineReady()
    {
        _racingLineAnalyzer ??= CreateLineAnalyzer();
        return _racingLineAnalyzer is { IsValid: true };
    }

    private void NotifyVisibilityChanged(int group, bool visible)
    {
        if (_visibilityChanged.All is not { } changed)
            return;
        int first = group * _mergeBlocksCount;
        for (int i = first; i < Math.Min(first + _mergeBlocksCount, _blocks.Count); i++)
            changed(i, visible);
    }
}
