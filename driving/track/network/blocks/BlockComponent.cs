using Zorvik.TrackCommon;

namespace Zorvik.TrackNetwork;

/// <summary>Connects the scene object of a block with the block.</summary>
public sealed class BlockComponent : DestroyableBehaviour
{
    [Authored]
    internal int _blockIndex = -1;
    private TrackComponent? _trackComponent;

    /// <summary>-1 until it is set.</summary>
    public int BlockIndex
    {
        get => _blockIndex;
        set => _blockIndex = value;
    }

    public TrackComponent? TrackComponent
    {
        get
        {
            if (_trackComponent == null)
                _trackComponent = Transform.Parent?.GetComponent<TrackComponent>();
            return _trackComponent;
        }
    }

    public Track? Track => TrackComponent?.Instance;

    /// <summary>The block of this component; null if the track has no block with this index.</summary>
    public Block? Block => Track is { } track && (uint)_blockIndex < (uint)track.Blocks.Count ? track.Blocks[_blockIndex] : null;

    protected override void OnEnable()
    {
        if (Block is { } block && block.SceneObject == null)
            block.SceneObject = SceneObject;
    }
}
