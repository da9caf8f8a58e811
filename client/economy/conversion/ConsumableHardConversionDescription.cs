using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Purchase;

/// <summary>Defines which currencies tickets can replace. If the list has several conversions for a currency, the first one applies.</summary>
public sealed class ConsumableHardConversionDescription : StoredRecord
{
    [DtdSerializeField]
    internal List<IConsumableHardConversion> _consumableConversionRates = [];

    // The state of the catalog's editor.
    [DtdSerializeField]
    internal bool _unfolded;

    [DtdSerializeField]
    internal Consumable _selectedConsumable;

    [DtdSerializeField]
    internal ConsumableHardConversionType _selectedConversionType;

    public List<IConsumableHardConversion> ConsumableConversionRates
    {
        get => _consumableConversionRates;
        set => _consumableConversionRates = value;
    }

    public bool ContainsCurrency(Consumable originalConsumable) => GetCurrencyConversion(originalConsumable) is not null;

    public bool IsConsumableConvertible(Consumable originalConsumable) => ContainsCurrency(originalConsumable);

    public IConsumableHardConversion? GetCurrencyConversion(Consumable originalConsumable) =>
        _consumableConversionRates.Find(conversion => conversion.Consumable == originalConsumable);

    /// <summary>Converts an amount of a currency to tickets. Returns false if tickets can't replace this currency.</summary>
    public bool GetHardCurrencyConvertedPrice(Consumable originalConsumable, float amountToConvert, out float convertedPrice)
    {
        convertedPrice = 0f;
        return GetCurrencyConversion(originalConsumable)?.GetHardCurrencyConvertedPrice(amountToConvert, out convertedPrice) == true;
    }

    public JSONNode ToJSONString() => new JSONArray(_consumableConversionRates.Select(static conversion => conversion.ToJSONString()));

    protected override bool HasSameContent(StoredRecord other) =>
        StoredFields.AreEqual(this, other, nameof(_unfolded), nameof(_selectedConsumable), nameof(_selectedConversionType));
}
