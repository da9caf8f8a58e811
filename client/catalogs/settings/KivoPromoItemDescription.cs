using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Catalogs.GameSettings;

/// <summary>The single offer that a discount is for.</summary>
public sealed class KivoPromoItemDescription(string itemId) : StoredRecord
{
    [DtdSerializeField] internal string _itemDescriptionUID = itemId;

    public string DescriptionUID { get => _itemDescriptionUID; set => _itemDescriptionUID = value; }
}
