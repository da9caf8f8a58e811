using Zorvik.Serialization;

namespace Purchase;

/// <summary>What a specialised pack holds.</summary>
public enum SpecializedPackType
{
    None = 0,
    KivoTickets = 1,
    ResourcePoints = 2,
    Item = 3,
    Parts = 4,
    XP = 5,
}

/// <summary>A pack with parts for research in it.</summary>
public abstract class IShopPackDescription : CustomDescription
{
    [DtdSerializeField] internal int _minPartCount;
    [DtdSerializeField] internal int _maxPartCount;

    public int MinPartCount => _minPartCount;
    public int MaxPartCount => _maxPartCount;
}

/// <summary>A pack with money as well.</summary>
public class SpecialEventPackDescription : IShopPackDescription
{
    /// <summary>Ids of things that come along.</summary>
    [DtdSerializeField] internal List<string> _items = [];
    [DtdSerializeField] internal int _kivoCredits;
    [DtdSerializeField] internal int _resourcePoints;

    public List<string> Items { get => _items; set => _items = value; }
    public int KivoCredits => _kivoCredits;
    public int ResourcePoints => _resourcePoints;
}

/// <summary>A pack of one kind of thing, which rewards hand over.</summary>
public sealed class SpecializedPackDescription : SpecialEventPackDescription
{
    [DtdSerializeField] internal SpecializedPackType _packType = SpecializedPackType.KivoTickets;
    [DtdSerializeField] internal string _itemUID = "";

    public SpecializedPackType PackType => _packType;

    /// <summary>Of a pack that holds an item.</summary>
    public string ItemUID => _itemUID;
}
