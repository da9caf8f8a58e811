/*
 * Fills the popup for an event pack with amounts, drop rates, cosmetics and the struck-through
 * value of the contents. Init takes the pack from the first item of the offer and stops with an
 * error if there is none. It then writes the plain labels through Write, which tolerates missing
 * ones, and leaves the rates to ShowDropRates and the livery and sticker lines to
 * ShowContainedItem.
 */
using System.Globalization;
using Purchase;
using Store;
using Zorvik.Common;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Kivo.Shop.UI;

/// <summary>The content for a holiday pack: currencies, parts with their drop rates, and cosmetics for the car.</summary>
public sealed class ShopPopupChristmasPackContent : IShopPopupContent
{
    private const string CASHSHOP_CHRISTMAS_PACK_TITLE = "CASHSHOP_CHRISTMAS_PACK_TITLE";
    private const string CASHSHOP_CHRISTMAS_PACK_LIVERY = "CASHSHOP_CHRISTMAS_PACK_LIVERY";
    private const string CASHSHOP_CHRISTMAS_PACK_STICKER = "CASHSHOP_CHRISTMAS_PACK_STICKER";

    [Authored]
    internal Label? _resourcePointsQuantity;

    [Authored]
    internal Label? _kivoCreditsQuantity;

    [Authored]
    internal Label? _performancePartsQuantity;

    [Authored]
    internal Label? _liveryEarnedDescription;

    [Authored]
    internal Label? _stickerEarnedDescription;

    [Authored]
    internal Label? _packRealValue;

    [Authored]
    internal LocalizedRichText _regularPartsDropRate = null!;

    [Authored]
    internal LocalizedRichText _rarePartsDropRate = null!;

    [Authored]
    internal LocalizedRichText _epicPartsDropRate = null!;

    [Authored]
    internal LocalizedRichText _legendaryPartsDropRate = null!;

    [Authored]
    internal LocalizedRichText _description = null!;

    public override void Init(IQuorStoreItem item)
    {
        // The offer needs at least one item, and only the first is looked at; further items are
        // ignored. A missing purchase catalog ends here too.
        if (
            item.Purchasable is not StoreDescription { Items: [var only, ..] }
            || ShopHelpers.PurchaseDesc?.GetCustom(only) is not SpecialEventPackDescription pack
        )
        {
            Logger.LogError(GetType().Name, $"There is no pack of an event in {item.Id}");
            return;
        }
        Write(_performancePartsQuantity, $"X{pack.MinPartCount}");
        Write(_resourcePointsQuantity, $"X{pack.ResourcePoints}");
        Write(_kivoCreditsQuantity, $"X{pack.KivoCredits}");
        _description.AddReplacementString("%%AMOUNT%%", $"{pack.MinPartCount}");
        _description.AddReplacementString("%%count%%", $"{pack.KivoCredits}");
        _description.AddReplacementString("%%count2%%", $"{pack.ResourcePoints}");
        ShowDropRates(pack);
        ShowContainedItem(_liveryEarnedDescription, pack, PurchaseType.Livery, CASHSHOP_CHRISTMAS_PACK_LIVERY);
        ShowContainedItem(_stickerEarnedDescription, pack, PurchaseType.KivoSticker, CASHSHOP_CHRISTMAS_PACK_STICKER);
        Write(_packRealValue, FormatRealValue(item, pack.PackValue));
        Write(_overrideTitle, LocalizationTools.GetText(CASHSHOP_CHRISTMAS_PACK_TITLE));
    }

    /// <summary>
    /// Skips labels that are not assigned, so a layout may leave out the optional ones.
    /// </summary>
    private static void Write(Label? label, string text)
    {
        if (label != null)
            label.Text = text;
    }

    /// <summary>Returns the price of all contents if bought separately.</summary>
    private static string FormatRealValue(IQuorStoreItem item, float packValue)
    {
        // PackValue is a multiplier on the current price: a pack that costs 10 with a value of 3
        // shows 30.
        float value = (float)item.PriceInLocalCurrency * packValue;
        // Prices in an in-game currency are rounded up to whole units, so 99 × 2.5 = 247.5 becomes
        // 248. Other prices, and symbols that don't parse as a Consumable, go through the
        // commercial rounding and the ISO format.
        string price =
            item.StoreType == QuorStoreType.InGame && Enum.TryParse(item.IsoCurrencySymbol, out Consumable currency)
                ? FormatHelper.FormatPrice(currency, MathF.Ceiling(value), setFreeTextifEmpty: false)
                : FormatHelper.FormatISOPrice(
                    (decimal)FormatHelper.ConvertValueToCommercialPrice(value),
                    item.IsoCurrencySymbol,
                    setFreeTextifEmpty: false
                );
        return $"<s>{price}</s>";
    }

    private static void ShowContainedItem(Label? label, SpecialEventPackDescription pack, PurchaseType type, string text)
    {
        if (label == null)
            return;
        // The line is visible only if the pack has an item of this type. Ids that can't be
        // resolved count as no match, and the text says 1 however many items match.
        label.SceneObject.SetActive(pack.Items.Exists(id => ShopHelpers.PurchaseDesc?.GetItem(id)?.Type == type));
        label.Text = $"+ 1 {LocalizationTools.GetText(text)}";
    }

    /// <summary>
    /// The order of the rows matters: the index is cast to PartRarity below, so each row must stand
    /// at the numeric value of its rarity.
    /// </summary>
    private void ShowDropRates(SpecialEventPackDescription pack)
    {
        (LocalizedRichText Text, float Rate)[] rates =
        [
            (_regularPartsDropRate, pack.RegularPartsDropRate),
            (_rarePartsDropRate, pack.RarePartsDropRate),
            (_epicPartsDropRate, pack.EpicPartsDropRate),
            (_legendaryPartsDropRate, pack.LegendaryPartsDropRate),
        ];
        for (int rarity = 0; rarity < rates.Length; rarity++)
        {
            // Uses the player's culture, so 2.5 appears as 2,5 where a comma is the decimal
            // separator.
            rates[rarity].Text.AddReplacementString("%%count%%", rates[rarity].Rate.ToString(CultureInfo.CurrentCulture));
            // Regular parts keep the label's own color. Without a palette all rows do.
            if (rarity > (int)PartRarity.Regular && Palette is { } colors)
                rates[rarity].Text.GetLabel()!.Color = colors.GetRarityColor((PartRarity)rarity);
        }
        // A pack without a chance for legendary parts hides that row instead of showing 0. The
        // other rows stay visible even at 0.
        _legendaryPartsDropRate.SceneObject.SetActive(pack.LegendaryPartsDropRate > 0f);
    }
}
