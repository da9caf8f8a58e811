using Database;
using Purchase;
using Store;
using Zorvik.Common;
using Zorvik.Kivo.Player;

namespace Zorvik.Tests.Profile;

public sealed class InventoryTests : GameTest
{
    private readonly PurchaseCatalog _catalog = DataAsset.Create<PurchaseCatalog>();
    private readonly KivoInventoryProfile _inventory = new();

    public InventoryTests()
    {
        new SceneObject("Database").AddComponent<DatabaseManager>().Catalogs.Add(_catalog);
        _catalog.SetDescription(
            Offers(
                new()
                {
                    _uniqueID = "pack",
                    _items = ["helmet", "car"],
                    _price = 5f,
                },
                new()
                {
                    _uniqueID = "team",
                    _items = ["car"],
                    _serverTags = [ServerTag.Team],
                },
                new()
                {
                    _uniqueID = "cheap",
                    _items = ["nothing"],
                    _promotedIAP = "dear",
                    _price = 2f,
                },
                new()
                {
                    _uniqueID = "dear",
                    _items = ["nothing"],
                    _price = 4f,
                }
            )
        );
    }

    [Fact]
    public void PacksOfOwnedItemsAndItemsOfOwnedBundlesCountAsOwned()
    {
        Read(
            """{ "Vehicle": [ { "car": 2 }, { "car": 9 }, { "gone": "0" } ], "Store": [ { "cheap": "2" } ], "Bundle": [ { "outer": 1 } ], "Odd": [ { "car": 5 } ] }"""
        );
        Assert.True(Owns("car"));
        Assert.False(Owns("gone"));
        Assert.True(_inventory.IsItemOwned("car", "Odd"));
        Assert.Equal(["car", "gone"], _inventory.GetOwnedItemUids(PurchaseType.Vehicle));
        // A pack counts as owned if the player owns one of its items. This doesn't apply to the packs of teams.
        Assert.True(Owns("pack"));
        Assert.True(_inventory.IsItemOwned("pack", "Store"));
        Assert.False(Owns("team"));
        // The bundles contain each other.
        Assert.True(Owns("livery"));
        Assert.True(_inventory.IsItemOwned("livery", PurchaseType.Livery));
        Assert.False(Owns("inner"));
        ExpectError("unknown not found as an ItemDescription");
        Assert.True(Owns("dear"));
        Assert.False(_inventory.IsItemOwned("dear", PurchaseType.Store));
        // Only purchases for real money count.
        Assert.Equal(2, _inventory.GetRealPurchasesCount());
        Assert.Equal(4f, _inventory.GetTotalRealCurrencySpent());
        QuorStoreManager store = new SceneObject("Store").AddComponent<QuorStoreManager>();
        foreach (StoreDescription offer in _catalog.Description!.StoreDescriptions)
            store.AddInGameStoreItem(offer, [], default);
        Assert.Equal(["cheap", "pack"], _inventory.GetOwnedStoreItems().Select(static item => item.Id));
        Assert.True(_inventory.IsItemOwned("com.zorvik.kivo.cheap", KivoInventoryProfile.REAL_PURCHASES_CATEGORY));
        Assert.False(_inventory.IsItemOwned("com.zorvik.kivo.pack", KivoInventoryProfile.REAL_PURCHASES_CATEGORY));

        // After a change in the game data there is another pack.
        _catalog.SetDescription(Offers(new StoreDescription { _uniqueID = "new", _items = ["car"] }));
        Assert.Equal((true, false), (Owns("new"), Owns("pack")));
        ClearErrors();
    }

    [Theory]
    [InlineData("""{ "Vehicle": [ { "car": 1 }, 5 ], "Odd": [] }""", "car old")]
    [InlineData("""{ "Vehicle": [ { "car": "many" } ] }""", "old")]
    [InlineData("""{ "Vehicle": "none" }""", "old")]
    [InlineData("[]", "old")]
    [InlineData("""{ "Vehicle": [ { "car": 1 } ] }""", "car")]
    [InlineData("{}", "")]
    public void InvalidInventoryRemovesNoItems(string inventory, string owned)
    {
        Read("""{ "Vehicle": [ { "old": 1 } ] }""");
        Read(inventory);
        Assert.Equal(owned, string.Join(' ', new[] { "car", "old" }.Where(Owns)));
        if (owned.Contains("old"))
            ExpectError("invalid");
    }

    [Fact]
    public void InventoryIsReadBackFromItsJson()
    {
        Read("""{ "Vehicle": [ { "car": 2 }, { "gone": "0" } ], "Odd": [ { "car": 5 } ], "Store": [ { "cheap": 1 } ] }""");
        string written = $"{_inventory.ToJSONString(ignoreDirty: true)}";
        Assert.Equal(
            """{"Vehicle":[{"car":2},{"gone":0}],"Store":[{"cheap":1},{"pack":2}],"Bundle":[],"Odd":[{"car":5}],"Purchases":[{"com.zorvik.kivo.cheap":1}]}""",
            written
        );
        Read(written);
        Assert.Equal(["car", "gone"], _inventory.GetOwnedItemUids(PurchaseType.Vehicle));
    }

    private static PurchaseDescription Offers(params StoreDescription[] offers) =>
        new()
        {
            _storeDescriptionsDico = offers.ToDictionary(static offer => offer.UniqueID),
            _bundleDescriptionsDico =
            {
                ["outer"] = new BundleDescription { _items = ["inner", "unknown"] },
                ["inner"] = new BundleDescription { _items = ["outer", "livery"] },
            },
            _itemDescriptionsDico = { ["livery"] = new ItemDescription { _type = PurchaseType.Livery } },
        };

    private bool Owns(string uniqueId) => _inventory.IsItemOwned(uniqueId);

    private void Read(string inventory) => Assert.True(_inventory.SetFromJSON(JSONNode.Parse($$"""{ "inventory": {{inventory}} }""")));
}
