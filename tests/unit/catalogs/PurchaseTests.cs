/*
 * Tests how promotions and the days of the Christmas pass get from a stored ID to an entry of the
 * purchase catalog. The lookup goes from the database to the catalog and on to its description,
 * and the first test adds these one after the other to see the error for each gap. A second test
 * checks that a promotion keeps its item description only while it is grouped.
 */
using Purchase;
using Zorvik.Kivo.Catalogs.ChristmasPass;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Shop;

namespace Zorvik.Tests.Catalogs;

public sealed class PurchaseTests : GameTest
{
    /// <summary>
    /// A custom description that is not a pack, for an ID that exists but has the wrong type.
    /// </summary>
    private sealed class Other : CustomDescription;

    [Fact]
    public void PromotionsAndChristmasDaysFindTheirPacks()
    {
        var day = new ChristmasPassDay { _rewardUID = "pack" };
        var promoted = new KivoPromoItemDescription(new StoreDescription { _uniqueID = "offer" });
        Assert.Null(promoted.GetItemDescription());
        Assert.Null(day.GetRewardPack());
        ExpectError("No database instance found.");

        // From here each step supplies what the last error asked for and expects the next error.
        // The steps cannot change places, because the lookup stops at the first gap.
        var database = new SceneObject("database").AddComponent<Database.DatabaseManager>();
        Assert.Null(day.GetRewardPack());
        ExpectError("No purchase catalog found.");
        var catalog = DataAsset.Create<PurchaseCatalog>();
        database.Catalogs.Add(catalog);
        Assert.Null(day.GetRewardPack());
        ExpectError("No purchase description found.");

        // The ID "pack" is used for a custom pack and for an offer, which the check of precedence
        // below needs.
        catalog.SetDescription(
            new PurchaseDescription
            {
                _customDescriptions =
                [
                    new SpecializedPackDescription { _uniqueID = "pack", _name = "Box" },
                    new Other { _uniqueID = "other" },
                ],
                _storeDescriptionsDico = new()
                {
                    ["offer"] = new() { _uniqueID = "offer" },
                    ["pack"] = new() { _uniqueID = "pack" },
                },
                _itemDescriptionsDico = new() { ["item"] = new() { _uniqueID = "item" } },
            }
        );
        Assert.Equal("Box", day.GetRewardPack()!.GetName());
        // The ID is found this time, but its entry cannot serve as a pack, so the result is null
        // and an error is reported.
        day._rewardUID = "other";
        Assert.Null(day.GetRewardPack());
        ExpectError("No pack with UID \"other\" found.");

        // Discounts are never for single items. If a pack and an offer have the same ID, the pack counts.
        foreach ((string id, string name) in new[] { ("offer", "offer"), ("pack", "Box - pack"), ("item", ""), ("", "") })
        {
            promoted.DescriptionUID = id;
            Assert.Equal(name, promoted.GetName());
        }
        catalog.Description!.GetItem("item")!.SetDefaultPrice(Consumable.ResourcePoint, 40f);
        Assert.Equal(40f, PurchaseHelper.GetPrices("item")[Consumable.ResourcePoint]);
        Assert.Equal(float.PositiveInfinity, PurchaseHelper.GetPrices("offer")[Consumable.KivoTicket]);
        promoted.SetItemUIDFromDescription(null);
        Assert.Equal("", promoted.DescriptionUID);
        Assert.Null(catalog.Description.GetPurchasable("nothing"));
        ExpectError("Cannot find a bundle or an item with this id : nothing");
    }

    [Fact]
    public void UngroupedPromotionDropsItsItemDescription()
    {
        var promotion = new KivoPromoDescription(ShopContentType.CarPack, 24, 30) { _kivoItemPromoItemDescription = new(null) };
        promotion.IsGrouped = true;
        Assert.NotNull(promotion.KivoPromoItemDescription);
        // The setter itself clears the description. Setting true before shows that only the change
        // to false does so.
        promotion.IsGrouped = false;
        Assert.Null(promotion.KivoPromoItemDescription);
    }
}
