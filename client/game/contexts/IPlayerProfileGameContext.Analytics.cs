/*
 * Tells analytics when a play session opens and closes, and builds the snapshot of player data
 * that goes with both reports. A session opens after a successful sign-in, once the database is
 * loaded, or when the game returns from the background; it closes on pause and on logout. Opening
 * records the start time and clears the race durations, from which closing later computes its
 * figures. The snapshot is built in stages: general data for any profile, then career and parts
 * data for a `KivoPlayerProfile`. Error reports use the same snapshot.
 */
using Analytics;
using Purchase;
using Social;
using SocialGameplay;
using Support;
using Zorvik.Common.Player;
using Zorvik.Graphics;
using Zorvik.Kivo.Catalogs.Experience;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.Tutorial;

namespace Zorvik.GameManagement;

// Reports sessions and the player's data for analytics. A session begins when the player signs in or returns to the program.
public partial class IPlayerProfileGameContext
{
    /// <summary>
    /// On the clock of `Seconds`, so only differences from that property are meaningful. Each
    /// opening with a signed-in player overwrites it.
    /// </summary>
    private int _sessionStartedTime;

    /// <summary>
    /// Drops the fraction, so a session length can be off by almost a second: from 10.9 to 12.1
    /// counts as 12 - 10 = 2.
    /// </summary>
    private static int Seconds => (int)ZorvikTime.RealtimeSinceStartup;

    /// <summary>
    /// Returns the player's data for analytics. If the data can't be read, `AnalyticsEnabled` is false, as for players who haven't consented.
    /// </summary>
    public static PlayerData GetAnalyticsPlayerData()
    {
        // `RaiseErrorEvent` calls this before it informs its handlers, so an exception escaping
        // from here would keep them from running.
        try
        {
            IPlayerProfile? player = GameManager.TryGetInstance?.PlayerProfile;
            if (player is not null)
                return Describe(player);
        }
        catch (Exception error)
        {
            Logger.LogError(
                nameof(IPlayerProfileGameContext),
                "Exception occurred when trying to retrieve player analytics data :"
                    + $"\n-Type : {error.GetType()}\n-Stack :\n{error.StackTrace}"
            );
        }
        // Reached without a game manager or player as well as after an exception.
        return new PlayerData { InTutorial = true };
    }

    /// <summary>
    /// Runs directly from `SignIn` or on resume, or through `LoadedEvent` if the database was still
    /// loading at sign-in.
    /// </summary>
    private void SendAnalyticsSessionOpened()
    {
        // The subscription from `SignIn` serves for one call only; otherwise a later load would
        // open another session.
        Database.DatabaseManager.Instance.LoadedEvent -= SendAnalyticsSessionOpened;
        // Leaves the start time and the durations untouched if nobody is signed in.
        if (!PlayerProfile.IsSigned())
            return;
        // Without this, the race time reported at closing would include races from earlier
        // sessions.
        IGameMode.GameModeSessionDurations.Clear();
        _sessionStartedTime = Seconds;
        if (AnalyticsManager.TryGetInstance?.GetService<GameService>() is not { } visits)
            return;
        visits.PlayerSessionOpened(
            GetAnalyticsPlayerData(),
            _sessionStartedTime,
            PlayerProfile.ServerUID,
            PlayerProfile.NotificationToken,
            "",
            !GraphicsQualityManager.IsObsolete
        );
        RateCars(PlayerProfile);
    }

    /// <summary>Computes the performance index of each of the player's cars, now and after each change or upload.</summary>
    private static void RateCars(IPlayerProfile owner)
    {
        if (AnalyticsManager.TryGetInstance?.GetService<GameService>()?.VehicleStatistics is not { } ratings)
            return;
        owner.VehiclesChanged += ratings.ComputeVehicleIP;
        owner.VehiclesUploaded += ratings.ComputeVehiclesIP;
        // The events only cover later changes, so cars already owned are rated here.
        if (owner.Vehicles.Count > 0)
            ratings.ComputeVehiclesIP(owner);
    }

    /// <summary>
    /// Resets nothing: the start time and durations stay until the next session opens.
    /// </summary>
    private void SendAnalyticsSessionClosed()
    {
        float raceTime = 0f;
        // Other modes don't count as racing. The sum is truncated only when sent: 61.5 in a duel
        // and 30.7 in a single race give 92.
        foreach ((GameManager.DunvikGameModes mode, float duration) in IGameMode.GameModeSessionDurations)
            if (mode is GameManager.DunvikGameModes.Duel or GameManager.DunvikGameModes.GrandPrix or GameManager.DunvikGameModes.Single)
                raceTime += duration;
        AnalyticsManager
            .TryGetInstance?.GetService<GameService>()
            ?.PlayerSessionClosed(GetAnalyticsPlayerData(), Seconds - _sessionStartedTime, 0, 0, (int)raceTime, 0);
    }

    private static PlayerData Describe(IPlayerProfile player)
    {
        SocialGameplayManager? networks = SocialGameplayManager.TryGetInstance;
        // A creation date of `MinValue` counts as unset and gives 0 days, not the hundreds of
        // thousands since year 1. Only full days count, so 47 hours give 1. Without a social
        // manager, the comparisons with true turn null into false.
        var data = new PlayerData
        {
            AnalyticsEnabled = player.AnalyticsEnabled,
            ServerUID = player.ServerUID,
            CreationDate = player._CreationDate,
            LastLoginDate = player._LastLoginDate,
            DaySinceCreation = player._CreationDate == DateTime.MinValue ? 0 : (int)(ZorvikTime.UtcNow - player._CreationDate).TotalDays,
            InTutorial = TutorialManager.TryGetInstance?.IsOnboardingInProgress() == true,
            KivoTickets = (int)player.WalletProfile.KivoTickets,
            ResourcePoints = (int)player.WalletProfile.ResourcePoints,
            XP = (int)player.WalletProfile.XP,
            Language = player.Language,
            Nickname = player.Nickname,
            FriendsCount = SocialManager.TryGetInstance is null ? 0 : SocialManager.FriendsManager.Friends.Count,
            ConnectedToFacebook = networks?.IsConnected(SocialType.Facebook) == true,
            ConnectedToGameCenter = networks?.IsConnected(SocialType.GameCenter) == true,
            ConnectedToGooglePlay = networks?.IsConnected(SocialType.GooglePlay) == true,
            NotificationsEnabled = StoredPrefsHelper.TryGetBool("NotificationsAgreed", out bool agreed) && agreed,
        };
        // Each stage returns a changed copy, so its result must be passed on.
        return player is KivoPlayerProfile driver ? DescribeParts(DescribeCareer(data, driver), driver.RndProfile) : data;
    }

    /// <summary>
    /// Missing sources give neutral values: no discount manager an empty list, an unlisted payer
    /// type an empty text.
    /// </summary>
    private static PlayerData DescribeCareer(PlayerData data, KivoPlayerProfile driver) =>
        data with
        {
            Shortname = driver.ShortName,
            // Displayed levels start at 1.
            CurrentLevel = KivoExperienceHelpers.GetCurrentPlayerLevel() + 1,
            CurrentLeagueTier = driver.Ranking.LeagueTier,
            CurrentEliteLeagueTier = driver.Ranking.EliteLeagueTier,
            HighestLeagueTier = driver.Ranking.HighestLeagueReached,
            HighestEliteLeagueTier = driver.Ranking.HighestEliteLeagueReached,
            LatestEliteLeagueDuelResults = driver.Ranking.LatestEliteLeagueDuelResults,
            CupsPoints = driver.Ranking.CupsPoints,
            SafetyRating = driver.Ranking.SafetyRating,
            VehicleCount = driver.GetCarCount(),
            ESportMissionsCount = driver.ESportProfile.GetCompletedMissionsCount(),
            Discounts = [.. (DiscountManager.TryGetInstance?.ActiveDiscounts ?? []).Select(static discount => discount.PackID)],
            ControllerMode = driver.SettingsProfile is KivoSettingsProfile settings ? $"{settings.ControllerMode}" : "",
            Use3DTouch = driver.SettingsProfile is { Use3DTouch: true },
            PayerType = SupportGameplayManager.PayerTypes.GetValueOrDefault(PurchaseHelper.GetPlayerPayementType(driver), ""),
            InAppPurchaseCount = InventoryHelper.GetRealPurchasesCount(driver),
            InAppPurchaseUSDSpent =
                InventoryHelper.GetRealPurchasesCount(driver) > 0 ? InventoryHelper.GetTotalRealCurrencySpent(driver) : 0f,
        };

    private static PlayerData DescribeParts(PlayerData data, RnDProfile research)
    {
        data = data with { SlotsUsed = research.ResearchSlots.Count(static slot => slot.IsResearchStarted()) };
        // The slots need only the profile, but the figures below are skipped without the catalog
        // and keep the values they had.
        if (RnDHelpers.Catalog is null)
            return data;
        List<PerformancePart> parts = research.GenerateOwnedPartsList();
        // Unique parts count the list's entries, totals add up their copies: two entries with 3
        // and 2 copies give 2 and 5.
        return data with
        {
            CurrentCarPI = RnDHelpers.ComputeCarStats(research).VehiclePI,
            UniquePartsOwned = parts.Count,
            TotalPartsOwned = parts.Sum(static part => part.PartCount),
            TotalRarePartsOwned = Count(PartRarity.Rare),
            TotalEpicPartsOwned = Count(PartRarity.Epic),
            TotalLegendaryPartsOwned = Count(PartRarity.Legendary),
            HasMigratedRnD = research.HasMigrated,
            CurrentDeckIndex = research.GetSelectedDeckIndex(),
        };

        // Adds up copies, not entries, like the overall total.
        int Count(PartRarity rarity) => parts.Where(part => part.Rarity == rarity).Sum(static part => part.PartCount);
    }
}
