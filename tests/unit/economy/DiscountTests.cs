using System.Globalization;
using Database;
using Purchase;
using Zorvik.UI;
using static Zorvik.UI.DiscountPanel;

namespace Zorvik.Tests.Economy;

/// <summary>Temporary discounts, and what the device stores about them.</summary>
public sealed class DiscountTests : GameTest
{
    private readonly PurchaseDescription _purchases = new();
    private readonly DiscountManager _manager;

    public DiscountTests()
    {
        var catalog = DataAsset.Create<PurchaseCatalog>();
        catalog.SetDescription(_purchases);
        new SceneObject("database").AddComponent<DatabaseManager>().Catalogs.Add(catalog);
        _manager = new SceneObject("discounts").AddComponent<DiscountManager>();
    }

    private static string Stored =>
        StoredPrefsHelper.TryGetString(DiscountManager.CurrentDiscountsKey, out string? stored) ? stored : "none";

    [Fact]
    public void StoredDiscountsAreRestoredUntilTheyExpire()
    {
        _purchases._storeDescriptionsDico.Add("Offer", new StoreDescription { _uniqueID = "Offer" });
        DateTime end = DateTime.UtcNow.AddDays(40);
        string later = end.ToBinary().ToString(CultureInfo.InvariantCulture);
        string over = DateTime.UtcNow.AddHours(-1).ToBinary().ToString(CultureInfo.InvariantCulture);
        (string Id, string Entry)[] entries =
        [
            ("P_X", new DiscountContainer(DiscountType.InGame, "P", "X", "image", end, 30, "title").ToString()),
            ("Offer_", $"image;{later};many;title"),
            ("Q_", $";image;{over};30;title"),
            ("R_", ";image;soon;30;title"),
            ("S_", $";image;{long.MaxValue};30;title"),
            ("T_", "image"),
            ("U", $";;{later};5;"),
        ];
        foreach ((string id, string entry) in entries)
            StoredPrefsHelper.SetString(id, entry);
        StoredPrefsHelper.SetString(DiscountManager.CurrentDiscountsKey, "R_;P_X;Q_;S_;P_X;T_;Offer_;gone_;U;");
        _manager.RetrieveActiveDiscounts();
        Assert.Equal("P_X;Offer_;U_;", Stored);
        Assert.Equal(
            [
                (DiscountType.InGame, "P", "X", end, 30),
                (DiscountType.InAppPurchase, "Offer", "", end, 0),
                (DiscountType.InGame, "U", "", end, 5),
            ],
            _manager.ActiveDiscounts.Select(static discount =>
                (discount.Type, discount.PackID, discount.ExtraPackID, discount.EndDate, discount.DiscountPercent)
            )
        );
        Assert.False(StoredPrefsHelper.HasKey("Q_"));
        Assert.True(StoredPrefsHelper.HasKey("T_"));
        Assert.True(StoredPrefsHelper.HasKey("R_"));
    }

    [Fact]
    public void ActiveDiscountsEndOnceAndIndependently()
    {
        List<string> ended = [];
        _manager.OnDiscountFinished += discount => ended.Add(discount.DiscountContainerID);
        DiscountContainer Make(string id, double seconds) =>
            new(DiscountType.InGame, id, "", "", DateTime.UtcNow.AddSeconds(seconds), 10, "");
        _manager.AddContainerToActive(Make("long", 4000));
        _manager.AddContainerToActive(Make("long", 10));
        _manager.AddContainerToActive(Make("over", -1));
        DiscountContainer sold = Make("sold", 4000);
        _manager.AddContainerToActive(sold);
        CustomDiscount custom = _manager.ReplaceDiscountWithCustomVersion(sold);
        Assert.Equal((DiscountType.InGame, 3), (custom.Type, _manager.ActiveDiscounts.Count));
        // The discount that was replaced is no longer in the list.
        DiscountManager.RemoveDiscount(sold);
        StepFrames(2);
        Assert.Equal(2, _manager.ActiveDiscounts.Count);
        DiscountManager.RemoveDiscount(custom);
        StepFrames(2);
        Assert.Equal("long_;", Stored);
        Assert.Equal(["over_", "sold_"], ended);
    }

    [Theory]
    [InlineData(70f, 30, DiscountType.InGame, 100f)]
    [InlineData(71f, 30, DiscountType.InGame, 102f)]
    [InlineData(4.99f, 50, DiscountType.InAppPurchase, 9.98f)]
    [InlineData(70f, 0, DiscountType.InGame, 70f)]
    [InlineData(70f, 100, DiscountType.InGame, 70f)]
    public void OldPriceIsComputedFromTheDiscount(float price, int percent, DiscountType type, float usual) =>
        Assert.Equal(usual, FindOldPrice(price, percent, type));

    [Fact]
    public void DiscountItemsDescribeTheContentOfAPack()
    {
        (string Id, PurchaseType Type)[] entries =
        [
            ("helmet", PurchaseType.OfficialHelmet),
            ("12", PurchaseType.VehiclePart),
            ("13", PurchaseType.VehiclePart),
        ];
        foreach ((string id, PurchaseType type) in entries)
        {
            _purchases._itemDescriptionsDico.Add(
                id,
                new ItemDescription
                {
                    _uniqueID = id,
                    _name = $"The {id}",
                    _type = type,
                }
            );
        }
        Assert.Equal("2x The helmet main, ", Tell([], "helmet", "helmet"));
        string tickets = Common.FormatHelper.GetConsumableIcon(Consumable.KivoTicket);
        string points = Common.FormatHelper.GetConsumableIcon(Consumable.ResourcePoint);
        Assert.Equal($"20 {points}, 500 {tickets} main, ", Tell([new(Consumable.ResourcePoint, 20), new(Consumable.KivoTicket, 500)]));
        Assert.Equal($"500 {tickets}, The helmet main, ", Tell([new(Consumable.KivoTicket, 500)], "helmet", "unknown"));
        Assert.Single(CreateDiscountItems([], ["12", "13"]));

        static string Tell(List<Reward> rewards, params List<string> items) =>
            string.Concat(
                CreateDiscountItems(rewards, items)
                    .Select(static line => $"{FormatDiscountItem(line.Count, line.Name, line.Type)}{(line.MainItem ? " main" : "")}, ")
            );
    }
}
