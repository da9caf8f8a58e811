namespace Zorvik.TrackNetwork;

/// <summary>Sub-blocks in the order in which they were needed, at most one for each band and side.</summary>
public class SubBlocks(BlockDeformers deformers)
{
    private const int LocationCount = 3, PartCount = 4;

    private readonly List<SubBlock> _items = new(capacity: 8);
    private readonly SubBlock?[] _cache = new SubBlock?[LocationCount * PartCount];

    /// <summary>The models in it live for this frame only.</summary>
    public bool Dynamic { get; set; }
    public int Count => _items.Count;
    public SubBlock this[int index] => _items[index];

    /// <summary>The models of a part. They are made when they aren't there yet.</summary>
    public SubBlock GetSubBlock(DeformPart part, DeformLocation location)
    {
        ref SubBlock? slot = ref _cache[(int)location + LocationCount * (int)part];
        if (slot is not null) return slot;
        slot = FrameObjectPool<SubBlock, Track>.New(Dynamic);
        slot.Create(deformers);
        (slot.Part, slot.Location, slot.Dynamic) = (part, location, Dynamic);
        _items.Add(slot);
        return slot;
    }

    public void Clear()
    {
        _items.Clear();
        Array.Clear(_cache);
    }

    /// <summary>The locators of all parts, each once, in the order of its first appearance.</summary>
    public List<BlockModel> GetLocatorModels()
    {
        var found = new List<BlockModel>();
        foreach (SubBlock subBlock in _items)
            foreach (List<BlockModel> models in subBlock.Models)
                found.AddRangeDiscardingDuplicates(models.Where(static model => model.IsLocator));
        return found;
    }
}
