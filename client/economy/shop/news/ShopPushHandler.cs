using System.Globalization;
using Zorvik.Common.Player;
using Zorvik.GameManagement;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Player;
using Zorvik.Notifications;

namespace Zorvik.Kivo.Shop;

/// <summary>Schedules notifications on the device: a daily one for the free pack, and one when a promotion starts. All times are local.</summary>
public sealed class ShopPushHandler : Component
{
    public const string REMINDER_UID = "DAILY_SHOP_REMINDER";
    public const string REMINDER_KEY = "dailyShopReminder";
    public const string CreditPromotion = "SHOP_CREDIT_PROMO";
    public const int PREPUSHED_NOTIFICATIONS = 5;

    private const string NoPack = "-1";

    /// <summary>How far ahead promotions get a reminder. Devices limit the number of reminders.</summary>
    private const int LookAheadDays = 30;

    /// <summary>The text of each reminder, and the key by which the reminder can be cancelled. Cars and teams share both.</summary>
    private static readonly Dictionary<ShopContentType, (string Push, string Key)> _promotions = new()
    {
        [ShopContentType.PerformancePartsPack] = ("SHOP_PART_PROMO", "shopPartPromo"),
        [ShopContentType.CarPack] = ("SHOP_CAR_PROMO", "shopCarPromo"),
        [ShopContentType.ResourcePack] = ("SHOP_RESOURCE_PROMO", "shopResourcePromo"),
        [ShopContentType.TeamPack] = ("SHOP_CAR_PROMO", "shopCarPromo"),
        [ShopContentType.CreditPack] = (CreditPromotion, "shopCreditPromo"),
    };

    private KivoShopProfile? _shop;

    public static DateTime Now => DateTime.Now;

    private static KivoShopPromoSettingsDescription? PromoSettingsDesc => ShopOffersManager.ShopPromoDescription;
    private static IInitializerGameContext? Connection => GameManager.TryGetInstance?.GetGameContext<IInitializerGameContext>();

    public void RefreshAll()
    {
        RefreshShopPushes();
        RefreshDailyShopPush();
    }

    /// <summary>Schedules reminders for future promotions.</summary>
    public void RefreshShopPushes()
    {
        if (PromoSettingsDesc is not { } settings || PushManager.TryGetInstance is not { } pushes)
            return;
        foreach (KivoDateBasedPromoDescription promotion in settings.DateBasedPromoDescription)
        {
            if (
                promotion.StartDate <= Now
                || promotion.StartDate > Now.AddDays(LookAheadDays)
                || !_promotions.TryGetValue(promotion.ShopContentType, out (string Push, string Key) texts)
            )
                continue;
            string value = string.Create(
                CultureInfo.InvariantCulture,
                $"{texts.Key}_{promotion.StartDate.Ticks}_{(promotion.IsGrouped ? "GROUPED" : "SOLO")}"
            );
            pushes.CancelPush(texts.Key, value);
            PushShopNotification(texts.Push, promotion, texts.Key, value);
        }

        void PushShopNotification(string pushUID, KivoDateBasedPromoDescription promotion, string hashKey, string hashValue)
        {
            DateTime at = promotion
                .StartDate.Date.AddHours(settings.LocalHourOfWeeklyNotification)
                .AddMinutes(settings.LocalMinuteOfWeeklyNotification);
            pushes.Push(
                pushUID,
                (int)(at - Now).TotalSeconds,
                hashKey,
                hashValue,
                pushUID == CreditPromotion ? new PushReplacementStringContainer("%%AMOUNT%%", $"{promotion.Percentage}%") : null
            );
        }
    }

    /// <summary>Schedules the daily reminders. They start tomorrow if today's reminder isn't needed any more.</summary>
    public void RefreshDailyShopPush()
    {
        if (PromoSettingsDesc is not { } settings || PushManager.TryGetInstance is not { } pushes)
            return;
        CancelDailyPushes();
        DateTime now = Now;
        DateTime next = now.Date + GetReminderTime(settings);
        if (IsFreePackClaimed() || HasDailyNotificationBeenPushed(settings, now))
            next = next.AddDays(1);
        for (int i = 0; i < PREPUSHED_NOTIFICATIONS; i++)
            pushes.Push(REMINDER_UID, (int)(next.AddDays(i) - now).TotalSeconds, REMINDER_KEY, $"{i}");
    }

    public static void CancelDailyPushes()
    {
        if (PushManager.TryGetInstance is not { } pushes)
            return;
        for (int i = 0; i < PREPUSHED_NOTIFICATIONS; i++)
            pushes.CancelPush(REMINDER_KEY, $"{i}");
    }

    public static bool IsFreePackClaimed() => ShopHelpers.GetFreePackUID() == NoPack;

    /// <summary>Returns whether today's reminder is due or has already been shown.</summary>
    internal static bool HasDailyNotificationBeenPushed(KivoShopPromoSettingsDescription settings, DateTime now) =>
        now.TimeOfDay >= GetReminderTime(settings);

    protected override void OnFirstFrame()
    {
        if (KivoPlayerProfile.Current is { } player && player.IsSigned())
            OnConnection(player, isSigned: true);
        else if (Connection is { } connection)
            connection.ConnectionHandler += OnConnection;
    }

    /// <summary>Subscribes to the opening of the free pack. `Init` also calls this, because `_shop` is null until then.</summary>
    protected override void OnEnable()
    {
        if (_shop is { } shop)
            shop.FreePackOpenedEvent += RefreshDailyShopPush;
    }

    protected override void OnDisable()
    {
        if (_shop is { } shop)
            shop.FreePackOpenedEvent -= RefreshDailyShopPush;
    }

    protected override void OnDestroy()
    {
        if (Connection is { } connection)
            connection.ConnectionHandler -= OnConnection;
        if (PushManager.TryGetInstance is { } pushes)
            pushes.TokenGeneratedEvent -= OnTokenGenerated;
    }

    private static TimeSpan GetReminderTime(KivoShopPromoSettingsDescription settings) =>
        new(settings.LocalHourOfDailyNotification, settings.LocalMinuteOfDailyNotification, 0);

    private void OnConnection(IPlayerProfile? profile, bool isSigned)
    {
        if (Connection is { } connection)
            connection.ConnectionHandler -= OnConnection;
        if (PushManager.TryGetInstance is not { } pushes)
            return;
        if (pushes.IsTokenGenerated)
            Init();
        else
            pushes.TokenGeneratedEvent += OnTokenGenerated;
    }

    private void OnTokenGenerated(bool isSuccess)
    {
        PushManager.Instance.TokenGeneratedEvent -= OnTokenGenerated;
        if (isSuccess)
            Init();
        else
            Logger.LogWarning(GetType().Name, "Push token could not be generated, shop notifications won't work");
    }

    private void Init()
    {
        RefreshAll();
        _shop = KivoPlayerProfile.Current?.ShopProfile;
        if (Enabled)
            OnEnable();
    }
}
