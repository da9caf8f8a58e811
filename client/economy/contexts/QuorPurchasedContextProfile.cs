using System.Globalization;
using System.Runtime.CompilerServices;
using Zorvik.Network;
using Zorvik.Savegame;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Purchase;

/// <summary>The record of a purchase. The game uses a temporary record until the services answer.</summary>
public sealed class QuorPurchasedContextProfile : IProfile, ISavable
{
    private static readonly string[] _requiredKeys =
    [
        Keys.Date.Value,
        Keys.Done.Value,
        Keys.Item.Value,
        Keys.Count.Value,
        Keys.Bundle.Value,
        Keys.Context.Value,
        Keys.Value.Value,
        Keys.Price.Value,
        Keys.Type.Value,
    ];

    public DateTime Date { get; set; } = ZorvikTime.UtcNow;
    public string Item { get; set; } = "";

    /// <summary>The bought item, and what it was bought for: for example, the ID of a car and the ID of a part for this car.</summary>
    public string Context { get; set; } = "";
    public string ContextValue { get; set; } = "";

    /// <summary>Whether the item was delivered.</summary>
    public bool Done { get; set; }
    public int Count { get; set; } = 1;
    public bool Bundle { get; set; } = true;
    public PurchaseType PurchaseType { get; set; }
    public Dictionary<ModifierInputType, float> Inputs { get; } = [];
    public Dictionary<Consumable, float> Prices { get; } = [];

    public void Clear() => _CleanDirty();

    /// <summary>Returns whether both are records of the same purchase.</summary>
    public bool IsSimilar(QuorPurchasedContextProfile other) => (Context, Item, Date) == (other.Context, other.Item, other.Date);

    public float GetInput(ModifierInputType modifierType)
    {
        if (Inputs.TryGetValue(modifierType, out float input))
            return input;
        Logger.LogWarning(nameof(QuorPurchasedContextProfile), $"Unknown modifier type {modifierType} for item {Item}");
        return 0f;
    }

    /// <summary>Not supported, because only the servers record purchases.</summary>
    public override JSONNode? ToJSONString(bool ignoreDirty)
    {
        Logger.LogError(nameof(QuorPurchasedContextProfile), "Purchased contexts is not aimed to be exported as json to server.");
        return null;
    }

    public JSONNode SaveToJSON(Savegame.Param? param) =>
        new JSONClass
        {
            [Keys.Date.Value] = Date.ToString(INetworkManager.DateFormat, CultureInfo.InvariantCulture),
            [Keys.Done.Value] = JSONNode.Text(Done),
            [Keys.Item.Value] = Item,
            [Keys.Count.Value] = JSONNode.Text(Count),
            [Keys.Bundle.Value] = JSONNode.Text(Bundle),
            [Keys.Context.Value] = Context,
            [Keys.Value.Value] = ContextValue,
            [Keys.Type.Value] = PurchaseType.ToString(),
            [Keys.Inputs.Value] = new JSONArray(
                Inputs.Select(static input => new JSONClass
                {
                    [Keys.Type.Value] = input.Key.ToString(),
                    [Keys.Value.Value] = JSONNode.Text(input.Value),
                })
            ),
            [Keys.Price.Value] = new JSONArray(
                Prices.Select(static price => new JSONClass
                {
                    [Keys.Currency.Value] = price.Key.ToString(),
                    [Keys.Value.Value] = JSONNode.Text(price.Value),
                })
            ),
        };

    public bool LoadFromJSON(JSONNode? json, Savegame.Param? param) => SetFromJSON(json);

    /// <summary>Reads the record. Returns false if data is missing or invalid.</summary>
    public override bool SetFromJSON(JSONNode? contextJson)
    {
        if (
            contextJson is null
            || !Array.TrueForAll(_requiredKeys, contextJson.HasKey)
            || !Enum.TryParse(contextJson[Keys.Type.Value].AsText, ignoreCase: true, out PurchaseType type)
        )
            return false;
        PurchaseType = type;
        Date = Utils.TryParseDate(contextJson[Keys.Date.Value].AsText, INetworkManager.DateFormat, CultureInfo.InvariantCulture);
        Done = contextJson[Keys.Done.Value].AsBool;
        Bundle = contextJson[Keys.Bundle.Value].AsBool;
        Count = contextJson[Keys.Count.Value].AsInt;
        Item = contextJson[Keys.Item.Value].AsText;
        Context = contextJson[Keys.Context.Value].AsText;
        ContextValue = contextJson[Keys.Value.Value].AsText;
        return ReadInputs(contextJson) && Read(contextJson[Keys.Price.Value], Keys.Currency, Prices);
    }

    public override bool Equals(object? obj) =>
        obj is QuorPurchasedContextProfile other
        && IsSimilar(other)
        && ContextValue == other.ContextValue
        && Done == other.Done
        && Count == other.Count
        && Bundle == other.Bundle
        && PurchaseType == other.PurchaseType
        && AreEqual(Inputs, other.Inputs)
        && AreEqual(Prices, other.Prices);

    public override int GetHashCode() => RuntimeHelpers.GetHashCode(this);

    private static bool AreEqual<T>(Dictionary<T, float> one, Dictionary<T, float> other)
        where T : struct, Enum
    {
        return one.Count == other.Count && !one.Except(other).Any();
    }

    private bool ReadInputs(JSONNode json)
    {
        if (json[Keys.Inputs.Value] is JSONArray inputs)
            return Read(inputs, Keys.Type, Inputs);
        if (json[Keys.Input.Value] is not { } input)
            return false;
        Logger.LogWarning(
            nameof(QuorPurchasedContextProfile),
            "Modifier inputs are still in the old format. Pivot will not work correctly."
        );
        Inputs[ModifierInputType.PurchaseCount] = input.AsFloat;
        return true;
    }

    private static bool Read<T>(JSONNode? list, Server.Parameter name, Dictionary<T, float> values)
        where T : struct, Enum
    {
        values.Clear();
        foreach (JSONNode? entry in list.AsArray)
        {
            if (
                entry?[Keys.Value.Value] is not { } value
                || !Enum.TryParse(entry[name.Value].AsText, ignoreCase: true, out T key)
                || !values.TryAdd(key, value.AsFloat)
            )
                return false;
        }
        return true;
    }
}
