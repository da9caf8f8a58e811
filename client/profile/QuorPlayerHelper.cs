using Network;
using Purchase;
using QuorProfile;
using Vehicle;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common.Player;
using Zorvik.Kivo.Catalogs.Experience;
using Zorvik.Kivo.Player;
using Zorvik.Network;
using Zorvik.UI;

/// <summary>Parts of the profile to send to the world map's services.</summary>
[Flags]
public enum ProfileUploadFlags
{
    Nothing = 0,
    Player = 1,
    Vehicles = 2,
    DeduzazovudIrad = 4,
    Progression = 8,
    Wallet = 16,
    Jobs = 32,
    Inventory = 64,
    SeasonalContent = 128,
    Everything = int.MaxValue,
}

/// <summary>Provides data of players. Levels start at 1 here. The game displays them one lower.</summary>
public static class QuorPlayerHelper
{
    private static Listeners<Action<uint>> _levelUpEvent;

    static QuorPlayerHelper() => GameLoop.Ended += static () => _levelUpEvent = default;

    /// <summary>Raised with each new level.</summary>
    public static event Action<uint> LevelUpEvent
    {
        add => _levelUpEvent.Add(value);
        remove => _levelUpEvent.Remove(value);
    }

    private static int LastLevel => KivoExperienceHelpers.Desc?.Levels.Count ?? 1;

    public static uint GetLevel(uint totalXP) => (uint)KivoExperienceHelpers.GetLevelFromXP((int)totalXP) + 1;

    /// <summary>Returns the experience that a level requires. A level above the last one counts as the last.</summary>
    public static uint GetLevelRequiredXP(uint level) =>
        (uint)KivoExperienceHelpers.GetRequiredExperiencePoints(Math.Clamp((int)level, 1, LastLevel) - 1);

    public static bool IsMaxLevel() => GetCurrentLevel() >= LastLevel;

    public static uint GetCurrentXP(IPlayerProfile? forcedProfile = null) =>
        Find(forcedProfile, "Trying to get player XP, but we have no player profile !") is { } player ? (uint)player.WalletProfile.XP : 0;

    /// <summary>Returns the player's level, or 0 while there is no player.</summary>
    public static uint GetCurrentLevel(IPlayerProfile? forcedProfile = null) =>
        Find(forcedProfile, "Trying to get player level, but we have no player profile !") is { } player
            ? GetLevel((uint)player.WalletProfile.XP)
            : 0;

    /// <summary>Returns the level that the game displays.</summary>
    public static int GetShownLevel(IPlayerProfile? forcedProfile = null) => Math.Max(0, (int)GetCurrentLevel(forcedProfile) - 1);

    public static float GetCurrentLevelProgression(IPlayerProfile? forcedProfile = null) =>
        GetLevelProgression(GetCurrentXP(forcedProfile));

    /// <summary>Returns the progress to the next level, from 0 to 1. It is always 1 at the last level.</summary>
    public static float GetLevelProgression(uint totalXp) =>
        GetLevel(totalXp) >= LastLevel ? 1f : KivoExperienceHelpers.GetLevelProgression((int)totalXp);

    /// <summary>Returns the points as a fraction of those needed from the current level to the next. The result can be above 1.</summary>
    public static float GetCurrentLevelProgressionGain(int xp, IPlayerProfile? forcedProfile = null)
    {
        uint level = GetCurrentLevel(forcedProfile);
        float width = GetLevelRequiredXP(level + 1) - GetLevelRequiredXP(level);
        return width == 0f ? 0f : xp / width;
    }

    /// <summary>Adds experience on this device. The next balance from the backend replaces the result.</summary>
    /// <param name="silent">Passed to the wallet's listeners: whether the displayed counters can stay unchanged.</param>
    public static void AddExperience(int experiencePoints, bool silent)
    {
        if (Find(null, $"Trying to add {experiencePoints} XP to the player, but we have no player profile !") is not { } player)
            return;
        uint level = GetCurrentLevel();
        player.WalletProfile.ApplyCurrency(Consumable.XP, player.WalletProfile.XP + experiencePoints, silent, raiseEvent: true);
        while (level < GetCurrentLevel())
            _levelUpEvent.Alive?.Invoke(++level);
    }

    public static bool IsInTutorial() => false;

    public static bool IsVehiclePossessed(IPurchasable purchasable) => InventoryHelper.IsAlreadyPossessed(purchasable.GetItemId());

    public static bool IsItemAlreadyPossessed(string item) => InventoryHelper.IsAlreadyPossessed(item);

    public static bool IsContextAlreadyPossessed(string context) => InventoryHelper.IsAlreadyPossessed(context);

    /// <summary>
    /// Returns whether the player's inventory or purchases on the world map contain an item. Purchased items may not have been delivered yet.
    /// </summary>
    /// <param name="onlyDoneContexts">Whether to check only the inventory.</param>
    public static bool IsItemAlreadyPossessed(string item, bool onlyDoneContexts, QuorPlayerProfile player) =>
        player.InventoryProfile.Items.Exists(owned => owned.UniqueId == item)
        || (!onlyDoneContexts && player.PurchasedContexts.Exists(bought => bought.Item == item));

    /// <summary>Returns whether the player's inventory or purchases on the world map contain an item for this context.</summary>
    /// <param name="context">What an item is bought for, for example an event.</param>
    /// <param name="onlyDoneContexts">Whether to check only the inventory.</param>
    public static bool IsContextAlreadyPossessed(string context, bool onlyDoneContexts, QuorPlayerProfile player) =>
        player.InventoryProfile.Items.Exists(owned => owned.Context == context)
        || (!onlyDoneContexts && player.PurchasedContexts.Exists(bought => bought.Context == context));

    /// <summary>Counts the player's copies of an item, including purchases on the world map that haven't been delivered yet.</summary>
    public static int CountPurchasedPurchasables(string purchasableId, QuorPlayerProfile player) =>
        player.InventoryProfile.Items.Count(item => item.UniqueId == purchasableId)
        + player.PurchasedContexts.Count(bought => !bought.Done && bought.Item == purchasableId);

    /// <summary>Returns the icon for use in texts; empty if there is none.</summary>
    public static string GetConsumableIconString(Consumable consumable) =>
        consumable switch
        {
            Consumable.ResourcePoint => TextIcon.RESOURCE_POINTS,
            Consumable.KivoTicket => TextIcon.KIVO_TICKETS,
            Consumable.CupPoint => TextIcon.CUPS_POINTS,
            _ => "",
        };

    /// <summary>Returns the player's cars in a new list.</summary>
    /// <param name="includeExtraVehicles">Whether to include lent cars.</param>
    public static List<QuorVehicleProfile> RetrievePlayerCars(bool includeExtraVehicles, IJobsOwnerProfile? forcedOwnerProfile = null)
    {
        if ((forcedOwnerProfile ?? Find(null, "Trying to know player cars, but we have no player profile !")) is not { } owner)
            return [];
        List<QuorVehicleProfile> cars = [.. owner is KivoPlayerProfile driver ? driver.GetCars() : owner.Vehicles];
        if (!includeExtraVehicles || owner.ExtraVehicles is not { } lent)
            return cars;
        // A car that was bought in a car event is also among the lent cars until the event is over. Don't list it twice.
        cars.RemoveAll(own =>
            lent.Exists(extra => extra is QuorPlayerCarEventGoalVehicle && extra.VehicleProfile?.ModelDescUniqueID == own.ModelDescUniqueID)
        );
        cars.AddRange(lent.Select(static extra => extra.VehicleProfile).OfType<QuorVehicleProfile>());
        return cars;
    }

    /// <summary>Returns the lent car with this profile, or null if the player owns the car.</summary>
    public static PlayerExtraVehicle? GetAsExtraVehicle(QuorVehicleProfile carProfile, IJobsOwnerProfile? ownerProfile) =>
        ownerProfile?.ExtraVehicles?.Find(extra => ReferenceEquals(extra.VehicleProfile, carProfile));

    public static IJobsOwnerProfile? GetVehicleActualOwner(QuorVehicleProfile carProfile, IJobsOwnerProfile? ownerProfile) =>
        GetAsExtraVehicle(carProfile, ownerProfile) is { } extra ? extra.OwnerProfile : ownerProfile;

    /// <summary>Returns whether one of the player's cars may enter the event. The event's classes take precedence over its list of cars.</summary>
    public static bool HaveRightVehiclesForEvent(Event? eventWanted)
    {
        if (eventWanted is null || Find(null, "Trying to know player event stuff, but we have no player profile !") is null)
            return false;
        List<QuorVehicleProfile> cars = RetrievePlayerCars(includeExtraVehicles: true);
        if (eventWanted.VehicleClasses.Count > 0)
        {
            return cars.Exists(car =>
                car.FindModelDescription() is { } model
                && eventWanted.VehicleClasses.Contains(Catalog.ClassesBySubClass[model.GameplayDescription.SubClass])
            );
        }
        return eventWanted.VehicleDescriptions.Count == 0
            ? cars.Count > 0
            : cars.Exists(car =>
                VehicleHelpers.FindDescription(car) is { } found && eventWanted.VehicleDescriptions.Contains(found.UniqueID)
            );
    }

    /// <summary>
    /// Sends the player profile to the world map's services if the flags include `Player`. Ignores the other flags, because the backend keeps its own
    /// record of that data. If nothing is sent, the callback gets true immediately.
    /// </summary>
    public static void UploadProfilesPooled(
        ProfileUploadFlags uploadFlags,
        bool ignoreDirty,
        Action<bool>? callback,
        TimeSpan? delay = null,
        QuorHttpRestRequestPool? requestPool = null,
        IJobsOwnerProfile? forcedOwnerProfile = null
    )
    {
        bool isOwnCareer = forcedOwnerProfile is null or KivoPlayerProfile || ReferenceEquals(forcedOwnerProfile, CareerConnection.Signed);
        if (
            isOwnCareer
            && uploadFlags.HasFlag(ProfileUploadFlags.Player)
            && CareerConnection.Signed is { } career
            && CareerConnection.Find<QuorPlayerProfileService>() is { } service
        )
            service.PerformUploadPlayerProfile(career, ignoreDirty, callback, delay);
        else
            callback.Alive?.Invoke(true);
    }

    /// <summary>Sends parts of the player's career on the world map in a single request, after the player has signed in for multiplayer.</summary>
    /// <param name="callback">
    /// Called once: with the result of the first part, with true if there is nothing to send, or with false if the career or the services are
    /// missing.
    /// </param>
    public static void UploadProfilesPooledMultiplayer(
        ProfileUploadFlags uploadFlags,
        bool ignoreDirty,
        Action<bool>? callback,
        TimeSpan? delay = null,
        QuorHttpRestRequestPool? requestPool = null,
        IJobsOwnerProfile? forcedOwnerProfile = null
    )
    {
        QuorHttpRestRequestPool? pool = requestPool ?? (INetworkManager.Instance as QuorNetworkManager)?.CreateRequestPool(null);
        _UploadProfilesPooled(uploadFlags, ignoreDirty, callback, delay, pool, forcedOwnerProfile);
        pool?.PerformPool();
    }

    public static bool NeedsMoreThanOneUpload(ProfileUploadFlags uploadFlags) => int.PopCount((int)uploadFlags) > 1;

    /// <summary>Stores whether the player has discovered a zone of the world map.</summary>
    public static void SaveDiscover(int zoneUniqueId, bool discover, Action<bool>? callback, TimeSpan? delay = null)
    {
        if (Find(null, "Trying to save a zone, but we have no player profile !") is { } player)
            RequestHelper.Instance.PerformDiscoverZone(zoneUniqueId, discover, player, callback, delay);
    }

    private static void _UploadProfilesPooled(
        ProfileUploadFlags uploadFlags,
        bool ignoreDirty,
        Action<bool>? callback,
        TimeSpan? delay,
        QuorHttpRestRequestPool? pool,
        IJobsOwnerProfile? forcedOwnerProfile
    )
    {
        QuorPlayerProfile? player = QuorPlayerProgressionHelper.FindProfile();
        QuorPlayerProfileService? service = INetworkManager.HasInstance
            ? INetworkManager.GetNetworkService<QuorPlayerProfileService>()
            : null;
        if (player is null || service is null)
        {
            Logger.LogError(
                nameof(QuorPlayerHelper),
                $"Trying to UploadProfilesPooled but we have no {(player is null ? "player profile" : "valid network or service")} !"
            );
            callback.Alive?.Invoke(false);
            return;
        }
        var lender = forcedOwnerProfile as QuorCarEventProfile;
        Send(ProfileUploadFlags.Player, onUploaded => service.PerformUploadPlayerProfile(player, ignoreDirty, onUploaded, delay, pool));
        Send(ProfileUploadFlags.Vehicles, onUploaded =>
        {
            if (lender is not null)
                service.PerformUploadPlayerEventVehicles(lender, ignoreDirty, onUploaded, delay, pool);
            else
                service.PerformUploadPlayerVehicles(player, ignoreDirty, onUploaded, delay, pool);
        });
        Send(ProfileUploadFlags.DeduzazovudIrad, onUploaded =>
        {
            if (lender is not null)
                service.PerformUploadPlayerEventPerformanceShop(lender, ignoreDirty, onUploaded, delay, pool);
            else
                service.PerformUploadPlayerPerformanceShop(player, ignoreDirty, onUploaded, delay, pool);
        });
        Send(ProfileUploadFlags.Jobs, onUploaded =>
        {
            if (lender is not null)
                service.PerformUploadPlayerEventJobs(lender, ignoreDirty, onUploaded, delay, pool);
            else
                service.PerformUploadPlayerJobs(player, ignoreDirty, onUploaded, delay, pool);
        });
        Send(ProfileUploadFlags.Inventory, onUploaded =>
            service.PerformUploadPlayerInventory(player, ignoreDirty, onUploaded, delay, pool)
        );
        Send(ProfileUploadFlags.SeasonalContent, onUploaded => service.PerformUploadPlayerSeasonalContent(player, onUploaded, delay, pool));
        callback.Alive?.Invoke(true);

        void Send(ProfileUploadFlags part, Action<Action<bool>?> upload)
        {
            if (!uploadFlags.HasFlag(part))
                return;
            Action<bool>? onUploaded = callback;
            callback = null;
            upload(onUploaded);
        }
    }

    private static IPlayerProfile? Find(IPlayerProfile? forced, string complaint)
    {
        if ((forced ?? GameManager.TryGetInstance?.PlayerProfile) is { } player)
            return player;
        Logger.LogError(nameof(QuorPlayerHelper), complaint);
        return null;
    }
}
