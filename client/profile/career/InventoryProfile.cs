using System.Globalization;
using Purchase;
using Zorvik.Network;
using Zorvik.Savegame;
using Keys = Zorvik.Network.QuorServer.Parameters;

/// <summary>The items that a player owns in the career on the world map.</summary>
public class InventoryProfile : IProfile, ISavable
{
    public List<QuorInventoryItem> Items { get; } = [];

    /// <summary>When the player last paid with real money.</summary>
    public DateTime LastRealTransactionDate { get; private set; } = DateTime.MinValue;

    public void Clear()
    {
        Items.Clear();
        LastRealTransactionDate = DateTime.MinValue;
        _CleanDirty();
    }

    public override bool IsDirty() => Items.Exists(static item => item.IsDirty);

    public override void _CleanDirty()
    {
        base._CleanDirty();
        Items.ForEach(static item => item.IsDirty = false);
    }

    /// <param name="save">Whether to send the inventory to the backend immediately.</param>
    public void AddInventoryItem(QuorInventoryItem inventoryItem, bool save = false)
    {
        Items.Add(inventoryItem);
        if (inventoryItem is { Type: PurchaseType.Store, Source: InventorySource.Store })
            LastRealTransactionDate = ZorvikTime.Now;
        if (save)
            Save(OnProfileSaved);
    }

    /// <summary>Sends the whole inventory to the backend.</summary>
    public void Save(Action<bool>? callback)
    {
        if (GSManager.TryGetInstance is { } backend)
            backend.AddRequest(new GSUpdatePlayerInventoryRequest($"{AllItemsToJSONString()}", callback));
        else
            callback.Alive?.Invoke(false);
    }

    public void SetLastRealTransactionFromJSON(JSONNode? json) =>
        LastRealTransactionDate = Utils.TryParseDate(json.AsText, INetworkManager.DateFormat, CultureInfo.InvariantCulture);

    /// <param name="ignoreDirty">If true, writes all items, grouped by source, type and ID. If false, writes a list of the changed items.</param>
    public override JSONNode? ToJSONString(bool ignoreDirty) => ignoreDirty ? AllItemsToJSONString() : DirtyItemsToJSONString();

    /// <summary>Removes all items. The items in the data are never read.</summary>
    public override bool SetFromJSON(JSONNode? profileJSON)
    {
        Items.Clear();
        return profileJSON?.HasKey(Zorvik.Kivo.Network.KivoServer.Parameters.Player.Inventory.Value) == true;
    }

    public JSONNode SaveToJSON(Savegame.Param? param) => AllItemsToJSONString();

    public bool LoadFromJSON(JSONNode? json, Savegame.Param? param) => SetFromJSON(json);

    private static void OnProfileSaved(bool success)
    {
        if (!success)
            Logger.LogError(nameof(InventoryProfile), "Failed to save inventory profile");
    }

    private JSONClass AllItemsToJSONString() =>
        GroupItems(Items, Keys.Sources, Keys.Source, static item => item.Source.ToString(), GroupByType);

    private static JSONClass GroupByType(IEnumerable<QuorInventoryItem> items) =>
        GroupItems(items, Keys.Types, Keys.Type, static item => item.Type.ToString(), GroupById);

    private static JSONClass GroupById(IEnumerable<QuorInventoryItem> items) =>
        GroupItems(items, Keys.Items, Keys.UID, static item => item.UniqueId, WriteContexts);

    private static JSONClass WriteContexts(IEnumerable<QuorInventoryItem> items) =>
        new() { [Keys.Contexts.Value] = new JSONArray(items.Select(static item => new JSONClass { [Keys.Context.Value] = item.Context })) };

    /// <summary>Writes one entry for each group of items with the same key. The groups are in the order of their first items.</summary>
    private static JSONClass GroupItems(
        IEnumerable<QuorInventoryItem> items,
        Server.Parameter list,
        Server.Parameter name,
        Func<QuorInventoryItem, string> key,
        Func<IEnumerable<QuorInventoryItem>, JSONClass> content
    )
    {
        var groups = new JSONArray();
        foreach (IGrouping<string, QuorInventoryItem> group in items.GroupBy(key))
        {
            var entry = new JSONClass { [name.Value] = group.Key };
            foreach ((string member, JSONNode? value) in content(group))
                entry[member] = value;
            groups.Add(entry);
        }
        return new JSONClass { [list.Value] = groups };
    }

    private JSONClass DirtyItemsToJSONString() =>
        new() { [Keys.Items.Value] = new JSONArray(Items.Where(static item => item.IsDirty).Select(WriteItem)) };

    private static JSONClass WriteItem(QuorInventoryItem item)
    {
        var entry = new JSONClass
        {
            [Keys.UID.Value] = item.UniqueId,
            [Keys.Context.Value] = item.Context,
            [Keys.Source.Value] = item.Source.ToString(),
            [Keys.Type.Value] = item.Type.ToString(),
        };
        if (!string.IsNullOrWhiteSpace(item.ParentUniqueId))
            entry[Keys.Parent.Value] = item.ParentUniqueId;
        return entry;
    }
}
