/*
 * Fills the panel with a discount's title, prices and contents, in one of two ways.
 * SetupCatalogPanel gathers packs, rewards and items, lets CreateDiscountItems turn them into
 * lines and InstantiateDiscountItems show these: the main line in the large image, the others as
 * DiscountItem clones. SetupCustomDiscountPanel takes the prices from the discount's own purchase
 * contexts and shows no lines. SetupCatalogPanel appends to _discountItemContainers, so that list
 * has to be empty before. _discountItemsAnchor must be set by then too, as the starting points of
 * flying amounts are created under it.
 */
using System.Globalization;
using Purchase;
using Store;
using Vehicle;
using Zorvik.Localization;
using Zorvik.UI.Animation;

namespace Zorvik.UI;

// The contents of the panel: title, prices and items.
public sealed partial class DiscountPanel
{
    /// <summary>
    /// Placeholders in translated titles. ShowTitle replaces them with the name and the class icon
    /// of the main line.
    /// </summary>
    private const string CarName = "%%carName%%";
    private const string CarCategory = "%%carCategory%%";
    private const string CosmeticCaption = "DISCOUNT_COSMETICCAPTION";

    private static readonly Dictionary<SubClass, string> _classIcons = new()
    {
        [SubClass.A1] = TextIcon.BLASON_A1,
        [SubClass.A2] = TextIcon.BLASON_A2,
        [SubClass.A3] = TextIcon.BLASON_A3,
        [SubClass.B1] = TextIcon.BLASON_B1,
        [SubClass.B2] = TextIcon.BLASON_B2,
        [SubClass.B3] = TextIcon.BLASON_B3,
        [SubClass.C1] = TextIcon.BLASON_C1,
        [SubClass.C2] = TextIcon.BLASON_C2,
        [SubClass.C3] = TextIcon.BLASON_C3,
        [SubClass.D1] = TextIcon.BLASON_D1,
        [SubClass.D2] = TextIcon.BLASON_D2,
        [SubClass.D3] = TextIcon.BLASON_D3,
    };

    /// <summary>One line of the panel's contents: an amount, an item or a car.</summary>
    /// <param name="MainItem">Whether the line is shown first and larger than the others.</param>
    /// <param name="Currency">The currency of an amount; otherwise null.</param>
    /// <param name="ClassIcon">The icon of a car's class; otherwise empty.</param>
    public sealed record DiscountItemContainer(
        bool MainItem,
        string SpriteId,
        string Name,
        int Count,
        ItemType Type,
        Consumable? Currency = null,
        string ClassIcon = ""
    );

    private static PurchaseDescription? Purchases => DatabaseManager.TryGetInstance?.GetCatalog<PurchaseCatalog>()?.Description;
    private static Catalog? Cars => DatabaseManager.TryGetInstance?.GetCatalog<Catalog>();

    /// <summary>
    /// For an amount, the name is its currency's icon, so 500 gives "500 " and the icon, while 3
    /// items named Box give "3x Box". A count of 1 or less shows only the name.
    /// </summary>
    public static string FormatDiscountItem(int count, string name, ItemType type) =>
        count <= 1 ? name : string.Create(CultureInfo.CurrentCulture, $"{count}{(type == ItemType.Consumable ? " " : "x ")}{name}");

    /// <summary>Rounds a price. The game's own currencies have no decimals.</summary>
    public static void FormatPrice(ref float price, DiscountType type) =>
        price = type switch
        {
            DiscountType.InGame => MathF.Ceiling(price),
            DiscountType.InAppPurchase => MathF.Round(price, 2, MidpointRounding.ToEven),
            _ => price,
        };

    /// <summary>Returns the price without the discount.</summary>
    public static float FindOldPrice(float price, int percent, DiscountType type)
    {
        // At 0 percent there is nothing to undo, and at 100 the division below would be by zero.
        if (percent is <= 0 or >= 100)
            return price;
        // The price is what remains after the discount, so it is divided by the remaining share:
        // at 25 percent, 30 / 0.75 = 40. At 30 percent, an in-game price of 100 gives 142.86,
        // rounded up to 143, and an in-app price of 6.99 gives 9.99.
        price /= 1f - percent / 100f;
        FormatPrice(ref price, type);
        return price;
    }

    /// <summary>Creates the lines: amounts first, then items. Equal items share a line. All cosmetic parts share a line too.</summary>
    internal static List<DiscountItemContainer> CreateDiscountItems(IReadOnlyList<Reward> rewards, List<string> items)
    {
        List<DiscountItemContainer> lines = [];
        // Tickets are preferred as the main line. Only if the pack has none may the first amount
        // take that place.
        bool hasTickets = rewards.Any(static reward => reward is { Type: Consumable.KivoTicket, Value: > 0 });
        foreach (Reward reward in rewards.Where(static reward => reward.Value > 0))
        {
            bool isTicket = reward.Type == Consumable.KivoTicket;
            bool replacesTickets = !hasTickets && !lines.Exists(static line => line.MainItem);
            // Any item outranks all amounts. Without items, 20 of another currency followed by 500
            // tickets make the tickets the main line, although they come second.
            bool isMain = items.Count == 0 && (isTicket || replacesTickets);
            lines.Add(
                new DiscountItemContainer(
                    isMain,
                    isTicket && items.Count == 0 ? "" : $"{reward.Type}",
                    FormatHelper.GetConsumableIcon(reward.Type),
                    reward.Value,
                    ItemType.Consumable,
                    reward.Type
                )
            );
        }
        bool hasLook = false;
        // CountBy merges equal ids: a, b, a become a with 2 and b with 1. The first id, here a, is
        // the main one.
        foreach ((string id, int count) in items.CountBy(static id => id))
        {
            bool isMain = id == items[0];
            // Bundles are looked up before single items. An id unknown to both, or a missing
            // catalog, adds no line.
            if (Purchases?.GetBundle(id) is { } bundle)
                lines.Add(CreateItem(bundle, count, isMain));
            else if (Purchases?.GetItem(id) is not { } item)
                continue;
            else if (item.Type != PurchaseType.VehiclePart)
                lines.Add(new DiscountItemContainer(isMain, id, item.Name, count, ItemType.Item));
            else if (!hasLook)
            {
                hasLook = true;
                lines.Add(CreateCustomizationItem(id));
            }
        }
        return lines;
    }

    /// <summary>
    /// A vehicle bundle is shown with the car's name and class and its constructor's icon. If the
    /// car isn't found, the bundle's own name and id are used, as for other bundles.
    /// </summary>
    private static DiscountItemContainer CreateItem(BundleDescription bundle, int count, bool isMain) =>
        PurchaseHelper.IsVehicleBundle(bundle) && Cars?.FindModelDescriptionByPurchasableBundleId(bundle.UniqueID) is { } car
            ? new DiscountItemContainer(
                isMain,
                car.ConstructorDescription?.IconName ?? "",
                car.GetLocalizedName(),
                count,
                ItemType.Vehicle,
                ClassIcon: GetClassIcon(car.GameplayDescription)
            )
            : new DiscountItemContainer(isMain, bundle.UniqueID, bundle.Name, count, ItemType.Item);

    /// <summary>Returns the line for cosmetic parts of a car, which are shown as one item.</summary>
    private static DiscountItemContainer CreateCustomizationItem(string partId)
    {
        // Part ids are numbers in text form, so "4012" is looked up as 4012. Signs, spaces and
        // letters make the parsing fail, and the line is then created without a car.
        Description? car = uint.TryParse(partId, NumberStyles.None, CultureInfo.InvariantCulture, out uint id)
            ? Cars?.GetDescriptionContainingPart(id)
            : null;
        string caption = LocalizationTools.GetText(CosmeticCaption);
        return new DiscountItemContainer(
            MainItem: true,
            "",
            car is null ? caption : caption.Replace(CarName, car.Name, StringComparison.Ordinal),
            1,
            ItemType.Vehicle,
            ClassIcon: car is null ? "" : GetClassIcon(car.GameplayDescription)
        );
    }

    private static string GetClassIcon(GameplayDescription car) => _classIcons.GetValueOrDefault(car.SubClass, "");

    private void SetupCatalogPanel(DiscountContainer discount)
    {
        List<string> items = [];
        float price = 0f;
        string currency = "";
        IPurchasable? main = FindPack(discount.PackID);
        IPurchasable? extra = discount.ExtraPackID.Length > 0 ? FindPack(discount.ExtraPackID) : null;
        if (main is not null)
            _discountPurchaseContext = PurchaseContextFactory.GenerateContext(main, null);
        // The price of an in-app purchase comes from the store's item, in its local currency; that
        // of an in-game pack comes from the purchase context, in tickets.
        if (discount.Type == DiscountType.InAppPurchase)
        {
            if (main is StoreDescription offer)
                items.AddRange(offer.Items);
            if (QuorStoreManager.TryGetInstance?.GetStoreItem(discount.PackID) is { } sold)
            {
                price = (float)sold.PriceInLocalCurrency;
                // The game's own store uses one of the game's currencies.
                currency =
                    sold.StoreType == QuorStoreType.InGame && Enum.TryParse(sold.IsoCurrencySymbol, out Consumable own)
                        ? FormatHelper.GetConsumableIcon(own)
                        : FormatHelper.GetRealCurrencyIcon(sold.IsoCurrencySymbol);
            }
        }
        else
        {
            if (main is BundleDescription bundle)
                items.AddRange(bundle.Items);
            if (
                _discountPurchaseContext?.GetPrices(disregardPurchaseHistory: false).TryGetValue(Consumable.KivoTicket, out float tickets)
                == true
            )
            {
                price = tickets;
                currency = FormatHelper.GetConsumableIcon(Consumable.KivoTicket);
            }
        }
        // A new list, because Join changes the one it is given and must not alter the context's
        // rewards.
        List<Reward> rewards = [.. _discountPurchaseContext?.GetRewards(disregardPurchaseHistory: false) ?? []];
        if (extra is not null)
            rewards = Join(rewards, PurchaseContextFactory.GenerateContext(extra, null).GetRewards(disregardPurchaseHistory: false));
        // Added after the main pack's items, so that the first of those, if there are any, stays
        // the main line.
        if (extra is BundleDescription more)
            items.AddRange(more.Items);

        _discountItemContainers.AddRange(CreateDiscountItems(rewards, items));
        ArrangeMain(isAlone: _discountItemContainers.Count < 2);
        _price.Text = $"{price.ToString("N2", CultureInfo.CurrentCulture)} {currency}";
        _oldPrice.Text = $"{FindOldPrice(price, discount.DiscountPercent, discount.Type).ToString(CultureInfo.CurrentCulture)} {currency}";
        // The title can contain the main line's name, so the lines have to be created before.
        ShowTitle(discount, _discountItemContainers.Find(static line => line.MainItem));
        InstantiateDiscountItems();
    }

    private void SetupCustomDiscountPanel(CustomDiscount discount)
    {
        ArrangeMain(isAlone: true);
        _price.Text = Tell(discount.PurchaseContext);
        _oldPrice.Text = Tell(discount.UnmodifiedPurchaseContext);
        // Looks for the first vehicle in a bundle of contexts, only to fill the title's
        // placeholders. With any other context the car is null, and nothing is replaced in the
        // title.
        ModelDescription? car = (discount.PurchaseContext as QuorPurchaseContextBundle)
            ?.ChildrenContexts.OfType<QuorPurchaseContextVehicle>()
            .FirstOrDefault()
            ?.VehicleProfile.FindModelDescription();
        ShowTitle(
            discount,
            car is null
                ? null
                : new DiscountItemContainer(
                    MainItem: true,
                    "",
                    car.GetLocalizedName(),
                    1,
                    ItemType.Vehicle,
                    ClassIcon: GetClassIcon(car.GameplayDescription)
                )
        );
        // InstantiateDiscountItems isn't called for custom discounts, so the main image, its text
        // and its counter have to be cleared here.
        _mainImageIcon.Enabled = false;
        _mainImageDescription.Text = "";
        SetCounter(_mainImageTextCounterAnimation, null, 0);

        static string Tell(QuorPurchaseContext? context) =>
            context is null
                ? ""
                : FormatHelper.FormatPrice(
                    context,
                    FormatHelper.ConsumablesSeparator.LargeSpace,
                    FormatHelper.ConsumablesFormatting.Default,
                    setFreeTextifEmpty: true
                );
    }

    /// <summary>
    /// If an id names both a store offer and a bundle, the store offer wins. Returns null if
    /// neither exists or the catalog is missing.
    /// </summary>
    private static IPurchasable? FindPack(string id) => Purchases?.GetStore(id) ?? (IPurchasable?)Purchases?.GetBundle(id);

    /// <summary>
    /// Changes and returns the first list. 100 tickets and 50 tickets become one reward of 150; a
    /// type that is only in the second list is appended.
    /// </summary>
    private static List<Reward> Join(List<Reward> rewards, IReadOnlyList<Reward> more)
    {
        foreach (Reward reward in more)
        {
            int existing = rewards.FindIndex(each => each.Type == reward.Type);
            if (existing < 0)
                rewards.Add(reward);
            else
                rewards[existing] = new Reward(reward.Type, rewards[existing].Value + reward.Value);
        }
        return rewards;
    }

    /// <summary>
    /// Alone, the main image takes the free width and the list of other items is hidden. Otherwise
    /// its flexible width is 0, which leaves the room to the list. The flexible height stays as it
    /// is.
    /// </summary>
    private void ArrangeMain(bool isAlone)
    {
        _contentAnchor.SceneObject.SetActive(!isAlone);
        _mainImagePanel.FlexibleSize = new Vector2(isAlone ? 1f : 0f, _mainImagePanel.FlexibleSize.Y);
    }

    /// <summary>Shows the title. A title without a translation is shown as it is.</summary>
    private void ShowTitle(DiscountContainer discount, DiscountItemContainer? main)
    {
        // SetUniqueId runs only if the catalog has the text. The ticket offer's title is a
        // formatted amount and not a key, so it takes the branch below that writes it directly.
        _title.Enabled =
            DatabaseManager.TryGetInstance?.GetCatalog<LocalizationCatalog>()?.HasString(discount.LocalizedTitle) == true
            && _title.SetUniqueId(discount.LocalizedTitle);
        if (!_title.Enabled)
            _title.Label!.Text = discount.LocalizedTitle;
        else if (main is not null)
        {
            _title.AddReplacementString(CarName, main.Name);
            if (main.ClassIcon.Length > 0)
                _title.AddReplacementString(CarCategory, main.ClassIcon);
        }
    }

    private void InstantiateDiscountItems()
    {
        if (_discountItemContainers.Count(static line => line.MainItem) > 1)
            Logger.LogWarning(nameof(DiscountPanel), "We cannot have more than one main item in a promotion. Please fix that");
        // Reset first, because a discount without a main line never reaches InitializeMainItem and
        // would keep the previous contents.
        _mainImageIcon.Enabled = false;
        _mainImageDescription.Text = "";
        SetCounter(_mainImageTextCounterAnimation, null, 0);
        foreach (DiscountItemContainer line in _discountItemContainers)
        {
            if (line.MainItem)
            {
                InitializeMainItem(line);
                continue;
            }
            DiscountItem item = Clone(_contentItemTemplate, _contentAnchor);
            item.Transform.LocalScale = Vector3.One;
            item.SceneObject.SetActive(true);
            item.InitializeItem(
                Resources.Load<Sprite>(ImageFolder + line.SpriteId),
                line.Count,
                line.Name,
                line.Type,
                _discountItemsAnchor!,
                line.Currency
            );
            _discountItems.Add(item);
        }
    }

    private void InitializeMainItem(DiscountItemContainer line)
    {
        Show(_mainImageIcon, ImageFolder + line.SpriteId);
        SetCounter(_mainImageTextCounterAnimation, line.Currency, line.Count);
        _mainImageDescription.Text = FormatDiscountItem(
            line.Count,
            line.ClassIcon.Length > 0 ? $"{line.Name} {line.ClassIcon}" : line.Name,
            line.Type
        );
        // Only amounts fly to the header. An existing starting point is kept, so that another call
        // doesn't create a second one.
        if (line.Currency is null || _mainItemAnimationAlternateStart is not null)
            return;
        _mainItemAnimationAlternateStart = UIHelpers.CreateTransformDuplicate(
            _mainImageTextCounterAnimation.SceneObject,
            _discountItemsAnchor!
        );
        _mainImageTextCounterAnimation.AlternateStart = _mainItemAnimationAlternateStart.GetComponent<UITarget>();
    }

    /// <summary>Sets up the animation of an amount. Without a currency, the animation is disabled.</summary>
    internal static void SetCounter(TextCounterTransfertAnimation flight, Consumable? currency, int amount)
    {
        // The animation and its counter are switched together, so that an amount from an earlier
        // discount isn't animated for an item.
        flight.Enabled = flight.StartCounter!.Enabled = currency is not null;
        if (currency is not { } unit)
            return;
        flight.StartCounter.CounterUnit = unit;
        flight.StartCounter.Value = amount;
        flight.UseHeaderAsTarget(unit);
    }
}
