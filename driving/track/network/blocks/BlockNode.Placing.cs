namespace Zorvik.TrackNetwork;

public abstract partial class BlockNode
{
    /// <summary>Computes the block's smooth curve, which objects far from the road follow.</summary>
    public void ComputeSmoothTangents()
    {
        Vector3 start = SourceNode.Position;
        Vector3 end = TargetNode.Position;
        BlockSplineNode? previous = GetNextNode(SourceNode, out BlockSplineArc? previousArc);
        BlockSplineNode? next = GetNextNode(TargetNode, out BlockSplineArc? nextArc);
        Vector3 directionIn = previous is not null && previousArc!.Deformable ? end - previous.Position : TangentIn;
        Vector3 directionOut = next is not null && nextArc!.Deformable ? start - next.Position : TangentOut;
        float length = Block.ComputeTangentLength((end - start).Length);
        _smoothTangentIn = start + directionIn.Normalized * length;
        _smoothTangentOut = end + directionOut.Normalized * length;
    }

    /// <summary>Creates an empty object for the block, as a child of the track's object. It is never stored.</summary>
    public void CreateSceneObject()
    {
        _sceneObject = new SceneObject { Tag = DontSave.TagName, HideFlags = HideFlags.DontSave };
        if (_track?.Transform is { } parent)
            _sceneObject.Transform.SetParent(parent, keepWorldPlace: false);
        _sceneObject.AddComponent<BlockComponent>().BlockIndex = Index;
        UpdateName();
    }

    public void UpdateName() => _sceneObject!.Name = $"Block_{Index:000}";

    /// <summary>Disconnects the block from its neighbours.</summary>
    public void Detach()
    {
        foreach (BlockSplineNode node in _connections.ToArray())
            _track!.BlockSplineGraph.Split(node, null, postSplit: true);
    }
}
