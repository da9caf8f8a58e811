using Zorvik.TrackCommon;

namespace Zorvik.TrackNetwork;

/// <summary>Shows the nearest blocks in front of the camera and behind it, and hides the others.</summary>
public sealed class BreadthTrackVisibility : TrackVisibility
{
    private Vector3 _cameraDirection;

    /// <summary>Whether each root mesh should be visible.</summary>
    private readonly List<bool> _activesRootMeshes = [];
    private readonly UndirectedBreadthFirstSearch<Block> _visitor = new();

    /// <summary>Whether each visited block is in front of the camera.</summary>
    private readonly Dictionary<int, bool> _frontBlocks = [];
    private int _frontCount;
    private int _backCount;

    public override void Initialize()
    {
        base.Initialize();
        _activesRootMeshes.Clear();
        for (int i = 0; i < Track!.BlocksMerger.RootMeshCount; i++)
            _activesRootMeshes.Add(false);

        // Unsubscribe first, because a track may be built again.
        _visitor.VisitNode -= OnVisitNode;
        _visitor.VisitNode += OnVisitNode;
        GetFrontAndBackVisibilityCount(out _frontCount, out _backCount);
        _frontBlocks.EnsureCapacity(_frontCount + _backCount + 2);
    }

    public override void Update(Vector3 position, Vector3 forward)
    {
        base.Update(position, forward);
        _cameraDirection = forward;
        Block start = Track!.Blocks[CameraNearestBlockIndex];
        GetFrontAndBackVisibilityCount(out _frontCount, out _backCount);
        if (start.IsRoundAbout)
            _backCount = _frontCount;

        for (int i = 0; i < _activesRootMeshes.Count; i++)
            _activesRootMeshes[i] = false;
        _visitor.Visit(start);
        _visitor.Clear();
        _frontBlocks.Clear();

        Transform roots = Track.BlocksMerger.RootBlockMeshes;
        for (int i = 0; i < _activesRootMeshes.Count; i++)
        {
            SceneObject root = roots.GetChild(i).SceneObject;
            if (root.ActiveSelf == _activesRootMeshes[i])
                continue;
            root.SetActive(_activesRootMeshes[i]);
            NotifyVisibilityChanged(i, _activesRootMeshes[i]);
        }
    }

    /// <summary>Gets the numbers of visible blocks in front and behind, limited to the track's number of blocks.</summary>
    public void GetFrontAndBackVisibilityCount(out int front, out int back)
    {
        TrackPlugin.Proxy.GetBlockVisibilityCount(out front, out back);
        front = Math.Min(front, Track!.Blocks.Count);
        back = Math.Min(back, Track.Blocks.Count);
    }

    public override void OnDestroy()
    {
        base.OnDestroy();
        _activesRootMeshes.Clear();
        _visitor.VisitNode -= OnVisitNode;
    }

    private void OnVisitNode(Block block, VisitParameters parameters)
    {
        int depth = parameters.Depth;
        bool isAhead = depth == 0 || (depth == 1 ? IsAhead(block) : _frontBlocks[_visitor.GetParentNode(block)!.Index]);
        if (depth > 0)
            _frontBlocks[block.Index] = isAhead;
        if ((isAhead ? _frontCount : _backCount) < depth)
            parameters.Stop(removeFromVisited: false);
        else
            _activesRootMeshes[Track!.BlocksMerger.GetRootMeshIndex(block.Index)] = true;
    }

    /// <summary>Returns whether a neighbour of the camera's block is in front of the camera.</summary>
    private bool IsAhead(Block block)
    {
        RoadArc road = Track!.RoadGraph.Arcs[CameraLocation.ArcIndex];
        bool facing = Vector3.Dot(_cameraDirection, road.GetBezier().GetTangent(CameraLocation.BezierTime)) > 0f;
        foreach (RoadArc arc in block.RoadArcs)
        {
            if (road.SourceNode.Arcs.Contains(arc))
                return !facing;
            if (road.TargetNode.Arcs.Contains(arc))
                return facing;
        }
        return true;
    }
}
