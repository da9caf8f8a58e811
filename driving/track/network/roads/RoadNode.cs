using Zorvik.Serialization;

namespace Zorvik.TrackNetwork;

/// <summary>A node with the widths and the bank angle of the road. All widths are in metres.</summary>
public abstract class RoadNode<TNode, TArc> : SplineNode<TNode, TArc>
    where TNode : RoadNode<TNode, TArc>, new()
    where TArc : RoadArc<TNode, TArc>
{
    [DtdSerializeField]
    private float _leftRoadWidth = 5f;

    [DtdSerializeField]
    private float _rightRoadWidth = 5f;

    [DtdSerializeField]
    private float _roadWidthRatio = 1f;

    [DtdSerializeField]
    private float _leftRoadSideWidth = 4f;

    [DtdSerializeField]
    private float _rightRoadSideWidth = 4f;

    [DtdSerializeField]
    private float _leftRoadSideWidthRatio = 1f;

    [DtdSerializeField]
    private float _rightRoadSideWidthRatio = 1f;

    [DtdSerializeField]
    private float _rollAngle;

    public float LeftRoadWidth
    {
        get => _leftRoadWidth;
        set => Set(ref _leftRoadWidth, value);
    }

    public float RightRoadWidth
    {
        get => _rightRoadWidth;
        set => Set(ref _rightRoadWidth, value);
    }

    /// <summary>The factor that scales <see cref="LeftRoadWidth"/> and <see cref="RightRoadWidth"/>.</summary>
    public float RoadWidthRatio
    {
        get => _roadWidthRatio;
        set => Set(ref _roadWidthRatio, value);
    }

    /// <summary>The width of the kerb and the verge together.</summary>
    public float LeftRoadSideWidth
    {
        get => _leftRoadSideWidth;
        set => Set(ref _leftRoadSideWidth, value);
    }

    public float RightRoadSideWidth
    {
        get => _rightRoadSideWidth;
        set => Set(ref _rightRoadSideWidth, value);
    }

    public float LeftRoadSideWidthRatio
    {
        get => _leftRoadSideWidthRatio;
        set => Set(ref _leftRoadSideWidthRatio, value);
    }

    public float RightRoadSideWidthRatio
    {
        get => _rightRoadSideWidthRatio;
        set => Set(ref _rightRoadSideWidthRatio, value);
    }

    /// <summary>The bank angle of the road in radians. Positive values raise the right edge.</summary>
    public float RollAngle
    {
        get => _rollAngle;
        set => Set(ref _rollAngle, value);
    }

    /// <summary>The scaled width of the road's left half. Setting it also scales the right half.</summary>
    public float LeftRoadAbsoluteWidth
    {
        get => _leftRoadWidth * _roadWidthRatio;
        set => RoadWidthRatio = value / _leftRoadWidth;
    }

    /// <summary>The scaled width of the road's right half. Setting it also scales the left half.</summary>
    public float RightRoadAbsoluteWidth
    {
        get => _rightRoadWidth * _roadWidthRatio;
        set => RoadWidthRatio = value / _rightRoadWidth;
    }

    public float LeftRoadSideAbsoluteWidth
    {
        get => _leftRoadSideWidth * _leftRoadSideWidthRatio;
        set => LeftRoadSideWidthRatio = value / _leftRoadSideWidth;
    }

    public float RightRoadSideAbsoluteWidth
    {
        get => _rightRoadSideWidth * _rightRoadSideWidthRatio;
        set => RightRoadSideWidthRatio = value / _rightRoadSideWidth;
    }

    public override void CopyDataFrom(TNode node)
    {
        base.CopyDataFrom(node);
        CopyRoadFrom(node);
    }

    /// <summary>Copies the cross-section of a node, which may belong to another graph.</summary>
    public void CopyRoadFrom<TOtherNode, TOtherArc>(RoadNode<TOtherNode, TOtherArc> node)
        where TOtherNode : RoadNode<TOtherNode, TOtherArc>, new()
        where TOtherArc : RoadArc<TOtherNode, TOtherArc>
    {
        _leftRoadWidth = node.LeftRoadWidth;
        _rightRoadWidth = node.RightRoadWidth;
        _roadWidthRatio = node.RoadWidthRatio;
        _leftRoadSideWidth = node.LeftRoadSideWidth;
        _leftRoadSideWidthRatio = node.LeftRoadSideWidthRatio;
        _rightRoadSideWidth = node.RightRoadSideWidth;
        _rightRoadSideWidthRatio = node.RightRoadSideWidthRatio;
        RollAngle = node.RollAngle;
    }

    private void Set(ref float field, float value)
    {
        field = value;
        Invalidate();
    }
}

/// <summary>A node of the road that cars drive on.</summary>
public sealed class RoadNode : RoadNode<RoadNode, RoadArc>
{
    [DtdSerializeField]
    private bool _isConnection;

    /// <summary>Whether the node is an end of its block's road, where another block can connect.</summary>
    public bool IsConnection
    {
        get => _isConnection;
        set => _isConnection = value;
    }
}
