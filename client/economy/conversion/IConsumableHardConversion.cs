using Zorvik.Catalogs;
using Zorvik.Network;
using Zorvik.Serialization;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Purchase;

public enum ConsumableHardConversionType
{
    Rate = 0,
    Pivot = 1,
}

/// <summary>Defines how many tickets pay for a missing amount of another currency.</summary>
public abstract class IConsumableHardConversion : StoredRecord
{
    [DtdSerializeField]
    internal Consumable _consumable = Consumable.Count;

    [DtdSerializeField]
    internal ConsumableHardConversionType _type;

    protected IConsumableHardConversion() { }

    protected IConsumableHardConversion(Consumable consumable, ConsumableHardConversionType type) =>
        (_consumable, _type) = (consumable, type);

    public Consumable Consumable
    {
        get => _consumable;
        set => _consumable = value;
    }

    /// <summary>Returns the conversion as plain numbers, in the format that the game's services also use.</summary>
    public abstract TicketConversion ToRules();

    public bool GetHardCurrencyConvertedPrice(float amountToConvert, out float convertedPrice)
    {
        convertedPrice = ToRules().Convert(amountToConvert);
        return true;
    }

    protected override bool HasSameContent(StoredRecord other) => StoredFields.AreEqual(this, other, nameof(_type));

    public virtual JSONClass ToJSONString() =>
        new() { [Keys.Consumable.Value] = _consumable.ToString(), [Keys.Type.Value] = _type.ToString() };
}

/// <summary>A conversion in which each unit costs the same.</summary>
public sealed class ConsumableRateConversion : IConsumableHardConversion
{
    [DtdSerializeField]
    internal float _rate = 1f;

    public ConsumableRateConversion() { }

    public ConsumableRateConversion(Consumable consumable, float rate = 1f)
        : base(consumable, ConsumableHardConversionType.Rate) => _rate = rate;

    public override TicketConversion ToRules() => new((int)_consumable, _rate);

    public override JSONClass ToJSONString()
    {
        JSONClass json = base.ToJSONString();
        json[Keys.Modifier.Value] = JSONNode.Text(_rate);
        return json;
    }
}

/// <summary>A conversion with a price curve: large amounts can cost less per unit.</summary>
public sealed class ConsumablePivotConversion : IConsumableHardConversion
{
    [DtdSerializeField]
    internal PivotModifier _pivotModifier = PivotModifier.Default;

    [DtdSerializeField]
    internal float _baseUnitCost = 1f;

    public ConsumablePivotConversion() { }

    public ConsumablePivotConversion(Consumable consumable)
        : base(consumable, ConsumableHardConversionType.Pivot) => _pivotModifier = new PivotModifier("Pivot");

    public PivotModifier PivotModifier
    {
        get => _pivotModifier;
        set => _pivotModifier = value;
    }

    /// <summary>Tickets for one missing unit.</summary>
    public float BaseUnitCost
    {
        get => _baseUnitCost;
        set => _baseUnitCost = value;
    }

    public override TicketConversion ToRules() => new((int)_consumable, _baseUnitCost, _pivotModifier.Curve);

    public override JSONClass ToJSONString()
    {
        JSONClass json = base.ToJSONString();
        json[Keys.Modifier.Value] = _pivotModifier.ToJSONString();
        json[Keys.BaseUnitCost.Value] = JSONNode.Text(_baseUnitCost);
        return json;
    }
}
