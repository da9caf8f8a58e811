/*
 * Shows two limited offers, one above the other. Show builds a plain discount from a team's
 * bundle, and a custom one that also receives its store prices, and passes each to Add. Add places
 * a box at its side of the screen and fills it with a discount panel.
 */
using Purchase;
using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Series;
using Zorvik.Assets.Shop;
using Zorvik.Assets.Ui;
using Zorvik.UI;

namespace Zorvik.Visual;

/// <summary>A discount from the catalog with an extra item, and one with its own prices.</summary>
internal sealed class DiscountsOnShow : GameScreen
{
    public override string Shows => "limited offers: a car with some money, and tickets";

    protected override void Show()
    {
        // One moment serves both offers, so their countdowns agree.
        DateTime end = DateTime.UtcNow.AddHours(29);
        Add(
            UiAnchor.TopCenter,
            new DiscountContainer(
                DiscountType.InGame,
                PurchaseRecords.BundleOf(SeriesTeams.All[0]),
                "kivo.team.money",
                "Tickets",
                end,
                30,
                "Champion's car"
            )
        );
        PurchaseDescription catalog = Database.DatabaseManager.Instance.GetCatalog<PurchaseCatalog>()!.Description!;
        var custom = new CustomDiscount(
            new DiscountContainer(
                DiscountType.InAppPurchase,
                "kivo.offer.tickets.medium.promo",
                "",
                "Tickets",
                end,
                15,
                $"15 {Common.FormatHelper.GetConsumableIcon(Consumable.KivoTicket)}"
            )
        );
        // Supplies the contexts of the promotional pack and the regular one. Both ids must exist
        // in the catalog's store, because the results are used without a check for null.
        custom.SetupCustomDiscount(
            static (_, _) => { },
            PurchaseContextFactory.GenerateContextStore(catalog.GetStore(custom.PackID)!),
            PurchaseContextFactory.GenerateContextStore(catalog.GetStore("kivo.offer.tickets.medium")!)
        );
        Add(UiAnchor.BottomCenter, custom);
    }

    private void Add(UiAnchor side, DiscountContainer discount)
    {
        // The offset of 50 points inwards from either edge: down from the top, up from the bottom.
        UiRect place = UiKit
            .Box(Place, "Discount")
            .At(side, 0f, side == UiAnchor.TopCenter ? -50f : 50f, DiscountScreens.Width, DiscountScreens.Height);
        DiscountPanel.Make(DiscountScreens.AddPanel(place), place).InitializePanel(discount, Place, null, static _ => { });
    }
}
