using Vehicle;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Catalogs.Customization;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Catalogs.PlayerProfileSettings;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;

namespace Zorvik.Kivo.Customization;

/// <summary>Helpers for customization: which cars can be customized, what players have selected, and the notifications in the menu.</summary>
public static class KivoCustomizationHelpers
{
    /// <summary>A special car of the academy, which the garage doesn't offer.</summary>
    internal const int SpecialGenericCar = 64454;

    private static int _notificationsCount;
    private static Listeners<Action> _liveriesUpdatedTrigger;

    static KivoCustomizationHelpers() =>
        GameLoop.Ended += static () =>
        {
            _notificationsCount = 0;
            _liveriesUpdatedTrigger = default;
        };

    /// <summary>Raised when the player has got a livery outside the customization menu.</summary>
    public static event Action LiveriesUpdatedTrigger
    {
        add => _liveriesUpdatedTrigger.Add(value);
        remove => _liveriesUpdatedTrigger.Remove(value);
    }

    private static KivoCustomizationDescription? Records =>
        DatabaseManager.TryGetInstance?.GetCatalog<KivoCustomizationCatalog>()?.Description;
    private static KivoPlayerProfileSettingsDescription? Defaults =>
        DatabaseManager.TryGetInstance?.GetCatalog<KivoGameSettingsCatalog>()?.Description?.KivoPlayerProfileSettings;

    public static bool IsCustomizable(int modelDescUID) => IsGenericCar(modelDescUID) || IsPurchasableCar(modelDescUID);

    public static bool IsCustomizable(Actor actor) => actor.ModelDescription is { } model && IsCustomizable(model.UniqueID);

    /// <summary>Returns whether this is the academy's first car, the only car whose livery players can change.</summary>
    public static bool IsGenericCar(int modelDescUID) =>
        DatabaseManager
            .TryGetInstance?.GetCatalog<KivoDataCatalog>()
            ?.GetGenericCarModelDescriptionUID(KivoPlayerInfoManager.GetSeasonYear()) == modelDescUID;

    public static bool IsGenericCar(Actor actor) => actor.ModelDescription is { } model && IsGenericCar(model.UniqueID);

    /// <summary>Returns whether this is a team's car that can be bought this season.</summary>
    public static bool IsPurchasableCar(int modelDescUID) =>
        DatabaseManager
            .TryGetInstance?.GetCatalog<KivoDataCatalog>()
            ?.GetCurrentSeasonData()
            ?.Teams.Values.Any(team => !team.IsGenericTeam && team.PurchasableCarModelDescriptionUID == modelDescUID) == true;

    public static bool IsPurchasableCar(Actor actor) => actor.ModelDescription is { } model && IsPurchasableCar(model.UniqueID);

    public static bool IsSpecialGenericCar(int modelDescUID) => modelDescUID == SpecialGenericCar;

    public static bool IsSpecialGenericCar(Actor actor) => actor.ModelDescription is { } model && IsSpecialGenericCar(model.UniqueID);

    /// <summary>Returns whether the livery can have stickers. Returns false if the livery is unknown.</summary>
    public static bool AreStickersAllowedOnLivery(int liveryUID) =>
        Records?.MasterLiveriesDescs.GetValueOrDefault(liveryUID) is { NoStickerAllowed: false };

    // Banners and badges by id. Null for an unknown id.
    public static KivoGamertagDescription? GetPlayerBanner(int bannerUID) => Records?.GamerTagsBannerDescs.GetValueOrDefault(bannerUID);

    public static KivoGamertagDescription? GetPlayerBadge(int badgeUID) => Records?.GamerTagsBadgesDescs.GetValueOrDefault(badgeUID);

    // A player's banner and badge, or the default ones if the player hasn't selected any.

    public static KivoGamertagDescription? GetPlayerBanner(KivoPlayerProfile? playerProfile)
    {
        if (playerProfile is null)
            return null;
        int selected = playerProfile.GamerTagBannerUID;
        return GetPlayerBanner(selected == -1 ? Defaults?.DefaultGamertagBannerUID ?? 0 : selected);
    }

    public static KivoGamertagDescription? GetPlayerBadge(KivoPlayerProfile? playerProfile)
    {
        if (playerProfile is null)
            return null;
        int selected = playerProfile.GamerTagBadgeUID;
        return GetPlayerBadge(selected == -1 ? Defaults?.DefaultGamertagBadgeUID ?? 0 : selected);
    }

    /// <summary>Called when a car has been bought. Shows the number of new cars on the garage button.</summary>
    public static void OnVehiclePurchased()
    {
        _notificationsCount++;
        RefreshMainMenuCustoNotifications(_notificationsCount);
    }

    /// <summary>Sets the number on the garage button. Below 1 it's hidden.</summary>
    public static void RefreshMainMenuCustoNotifications(int numberToDisplay) => FindButton()?.ShowNumberedNotification(numberToDisplay);

    public static void CleanNotifications()
    {
        _notificationsCount = 0;
        FindButton()?.HideNumberedNotification();
    }

    public static void OnLiveryPurchasedFromStore() => _liveriesUpdatedTrigger.Alive?.Invoke();

    private static MainMenuNavigatorButton? FindButton() =>
        MainMenuNavigator.TryGetInstance is { } navigator && navigator.HasPage(MainMenuPage.Custo)
            ? navigator.GetButton(MainMenuPage.Custo)
            : null;
}
