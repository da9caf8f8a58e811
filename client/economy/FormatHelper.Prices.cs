using System.Text;
using Purchase;
using Store;
using Vehicle;
using Zorvik.Localization;

namespace Zorvik.Common;

// Formats amounts of the game's own currencies. The methods share one string builder, so don't call one while another is building its text.
public static partial class FormatHelper
{
    public enum ConsumablesSeparator
    {
        None = 0,
        MinSpace = 1,
        LargeSpace = 2,
        LineBreak = 3,
    }

    public enum ConsumablesFormatting
    {
        /// <summary>The amount and the icon of the currency.</summary>
        Default = 0,
        OnlySymbol = 1,

        /// <summary>The amount and the name of the <see cref="Consumable"/> value.</summary>
        LitteralCurrency = 2,
    }

    private const string FreePriceLocalizedKey = "PURCHASE_FREE";

    private static readonly Dictionary<Consumable, string> TextIconByCurrency = new()
    {
        [Consumable.ResourcePoint] = $"<voffset=-.1em><size=110%>{TextIcon.RESOURCE_POINTS}</size></voffset>",
        [Consumable.KivoTicket] = $"<voffset=-.3em><size=150%>{TextIcon.KIVO_TICKETS}</size></voffset>",
        [Consumable.XP] = TextIcon.XP_CURRENCY,
        [Consumable.CupPoint] = TextIcon.CUPS_POINTS,
    };

    private static readonly Dictionary<ConsumablesSeparator, string> FormattedSeparator = new()
    {
        [ConsumablesSeparator.None] = "",
        [ConsumablesSeparator.MinSpace] = "<space=1e>",
        [ConsumablesSeparator.LargeSpace] = "<space=3e>",
        [ConsumablesSeparator.LineBreak] = "\n",
    };

    private static readonly StringBuilder _formatBuilder = new();
    private static readonly ConsumablesDictionary _formatterConsumables = [];

    public static string GetConsumableIcon(Consumable currency) => TextIconByCurrency.GetValueOrDefault(currency, "");

    public static string GetFormattedSeparator(ConsumablesSeparator separator) => FormattedSeparator.GetValueOrDefault(separator, "");

    // Free items have an empty text, unless the text for free items is requested.

    public static string FormatPrice(Consumable currency, float price, bool setFreeTextifEmpty)
    {
        _formatterConsumables.Clear();
        _formatterConsumables.BankConsumables(currency, price);
        return InternalFormatPrice(_formatterConsumables, ConsumablesSeparator.None, ConsumablesFormatting.Default, setFreeTextifEmpty);
    }

    public static string FormatPrice(
        QuorPurchaseContext purchaseContext,
        ConsumablesSeparator separator,
        ConsumablesFormatting formatting,
        bool setFreeTextifEmpty
    ) => InternalFormatPrice(purchaseContext.GetPrices(disregardPurchaseHistory: false), separator, formatting, setFreeTextifEmpty);

    public static string FormatPrice(
        IQuorStoreItem storeItem,
        ConsumablesSeparator separator,
        ConsumablesFormatting formatting,
        bool setFreeTextifEmpty
    )
    {
        _formatterConsumables.Clear();
        _formatterConsumables.BankConsumables(storeItem);
        return InternalFormatPrice(_formatterConsumables, separator, formatting, setFreeTextifEmpty);
    }

    public static string FormatPrice(
        IReadOnlyList<Reward> rewardList,
        ConsumablesSeparator separator,
        ConsumablesFormatting formatting,
        bool setFreeTextifEmpty
    )
    {
        _formatterConsumables.Clear();
        _formatterConsumables.BankConsumables(rewardList);
        return InternalFormatPrice(_formatterConsumables, separator, formatting, setFreeTextifEmpty);
    }

    public static string FormatPrice(
        IReadOnlyDictionary<Consumable, float> prices,
        ConsumablesSeparator separator,
        ConsumablesFormatting formatting,
        bool setFreeTextifEmpty
    ) => InternalFormatPrice(prices, separator, formatting, setFreeTextifEmpty);

    /// <summary>Returns the currencies and items in a bundle as text, each followed by a separator.</summary>
    /// <param name="items">Ids of items and bundles. Repeated ids are counted.</param>
    public static string FormatBundleContent(
        QuorPurchaseContext purchaseContext,
        List<string>? items,
        ConsumablesSeparator separator,
        ConsumablesFormatting formatting
    )
    {
        FormatPrice(purchaseContext.GetRewards(disregardPurchaseHistory: false), separator, formatting, setFreeTextifEmpty: true);
        string between = FormattedSeparator[separator];
        _formatBuilder.Append(between);
        foreach ((string id, int count) in (items ?? []).CountBy(static id => id))
        {
            if (GetItemName(id) is not { } name)
                continue;
            if (count > 1)
                _formatBuilder.Append(count).Append("x ");
            _formatBuilder.Append(name).Append(between);
        }
        return _formatBuilder.ToString();
    }

    private static string InternalFormatPrice(
        IEnumerable<KeyValuePair<Consumable, float>> prices,
        ConsumablesSeparator separator,
        ConsumablesFormatting formatting,
        bool setFreeTextifEmpty
    )
    {
        _formatBuilder.Clear();
        foreach ((Consumable currency, float amount) in prices)
            AppendCurrency(_formatBuilder, currency, amount, separator, formatting);
        if (setFreeTextifEmpty)
            FormatFreeIfEmpty(_formatBuilder);
        return _formatBuilder.ToString();
    }

    private static void AppendCurrency(
        StringBuilder builder,
        Consumable currency,
        float amount,
        ConsumablesSeparator separator,
        ConsumablesFormatting formatting
    )
    {
        if (amount == 0f)
            return;
        if (builder.Length > 0)
            builder.Append(FormattedSeparator[separator]);
        string icon = TextIconByCurrency.GetValueOrDefault(currency) ?? currency.ToString();
        _ = formatting switch
        {
            ConsumablesFormatting.Default => builder.Append($"{(int)MathF.Round(amount)} {icon}"),
            ConsumablesFormatting.OnlySymbol => builder.Append(icon),
            ConsumablesFormatting.LitteralCurrency => builder.Append($"{(int)MathF.Round(amount)} {currency}"),
            _ => throw new ArgumentOutOfRangeException(nameof(formatting), formatting, null),
        };
    }

    private static void FormatFreeIfEmpty(StringBuilder builder)
    {
        if (builder.Length == 0)
            builder.Append(DatabaseManager.TryGetInstance?.GetCatalog<LocalizationCatalog>()?.GetString(FreePriceLocalizedKey) ?? "-");
    }

    /// <summary>Returns the name of an item. Cars have the name of their model.</summary>
    private static string? GetItemName(string id)
    {
        if (DatabaseManager.TryGetInstance is not { } database || database.GetCatalog<PurchaseCatalog>()?.Description is not { } purchases)
            return null;
        if (purchases.GetBundle(id) is not { } bundle)
            return purchases.GetItem(id)?.Name;
        ModelDescription? model = PurchaseHelper.IsVehicleBundle(bundle)
            ? database.GetCatalog<Catalog>()?.Models.FirstOrDefault(model => model.PurchasableBundleUniqueID == bundle.UniqueID)
            : null;
        return model?.GetLocalizedName() ?? bundle.Name;
    }
}
