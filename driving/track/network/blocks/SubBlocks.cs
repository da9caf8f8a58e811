namespace Zorvik.TrackNetwork;

/// <summary>The models of a block or template, grouped by part and side. The groups, called sub-blocks, are in the order of their creation.</summary>
public class SubBlocks(BlockDeformers deformers)
{
    private const int LocationCount = 3;
    private const int PartCount = 4;

    private readonly List<SubBlock> _items = new(capacity: 8);
    private readonly SubBlock?[] _cache = new SubBlock?[LocationCount * PartCount];

    /// <summary>Whether the sub-blocks and their models come from pools. They are then valid only until the next reset of the pools.</summary>
    public bool Dynamic { get; set; }
    public int Count => _items.Count;
    public SubBlock this[int index] => _items[index];

    /// <summary>Returns the sub-block for a part. Creates it if needed.</summary>
    public SubBlock GetSubBlock(DeformPart part, DeformLocation location)
    {
        ref SubBlock? slot = ref _cache[(int)location + LocationCount * (int)part];
        if (slot is not null)
            return slot;
        slot = FrameObjectPool<SubBlock, Track>.New(Dynamic);
        slot.Create(deformers);
        slot.Part = part;
        slot.Location = location;
        slot.Dynamic = Dynamic;
        _items.Add(slot);
        return slot;
    }

    public void Clear()
    {
        _items.Clear();
        Array.Clear(_cache);
    }

    /// <summary>Returns the locators (models that mark positions for decor) without duplicates, in the order of their first occurrence.</summary>
    public List<BlockModel> GetLocatorModels()
    {
        var found = new List<BlockModel>();
        foreach (SubBlock subBlock in _items)
        {
            foreach (List<BlockModel> models in subBlock.Models)
                found.AddRangeDiscardingDuplicates(models.Where(static model => model.IsLocator));
        }
        return found;
    }
}
