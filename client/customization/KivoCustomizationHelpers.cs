using Vehicle;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Catalogs.Customization;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Catalogs.PlayerProfileSettings;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;

namespace Zorvik.Kivo.Customization;

/// <summary>Answers which cars can be painted and what players have chosen, and tells the menu what is new in the paint shop.</summary>
public static class KivoCustomizationHelpers
{
    /// <summary>The car of who has none, also in the academy.</summary>
    internal const int SpecialGenericCar = 64454;

    private static int _notificationsCount;
    private static Listeners<Action> _liveriesUpdatedTrigger;

    static KivoCustomizationHelpers() => GameLoop.Ended += static () => (_notificationsCount, _liveriesUpdatedTrigger) = (0, default);

    /// <summary>A livery became the player's outside the paint shop.</summary>
    public static event Action LiveriesUpdatedTrigger { add => _liveriesUpdatedTrigger.Add(value); remove => _liveriesUpdatedTrigger.Remove(value); }

    private static KivoCustomizationDescription? Records => DatabaseManager.TryGetInstance?.GetCatalog<KivoCustomizationCatalog>()?.Description;
    private static KivoPlayerProfileSettingsDescription? Defaults =>
        DatabaseManager.TryGetInstance?.GetCatalog<KivoGameSettingsCatalog>()?.Description?.KivoPlayerProfileSettings;

    public static bool IsCustomizable(int modelDescUID) => IsGenericCar(modelDescUID) || IsPurchasableCar(modelDescUID);
    public static bool IsCustomizable(Actor actor) => actor.ModelDescription is { } model && IsCustomizable(model.UniqueID);

    /// <summary>The one car that players paint themselves.</summary>
    public static bool IsGenericCar(int modelDescUID) =>
        DatabaseManager.TryGetInstance?.GetCatalog<KivoDataCatalog>()?.GetGenericCarModelDescriptionUID(KivoPlayerInfoManager.GetSeasonYear()) == modelDescUID;

    public static bool IsGenericCar(Actor actor) => actor.ModelDescription is { } model && IsGenericCar(model.UniqueID);

    /// <summary>A team of the season sells it.</summary>
    public static bool IsPurchasableCar(int modelDescUID) => DatabaseManager.TryGetInstance?.GetCatalog<KivoDataCatalog>()?.GetCurrentSeasonData()?.Teams.Values
        .Any(team => !team.IsGenericTeam && team.PurchasableCarModelDescriptionUID == modelDescUID) == true;

    public static bool IsPurchasableCar(Actor actor) => actor.ModelDescription is { } model && IsPurchasableCar(model.UniqueID);

    public static bool IsSpecialGenericCar(int modelDescUID) => modelDescUID == SpecialGenericCar;
    public static bool IsSpecialGenericCar(Actor actor) => actor.ModelDescription is { } model && IsSpecialGenericCar(model.UniqueID);

    /// <summary>False for a livery that nobody knows.</summary>
    public static bool AreStickersAllowedOnLivery(int liveryUID) => Records?.MasterLiveriesDescs.GetValueOrDefault(liveryUID) is { NoStickerAllowed: false };

    // None for a number that nobody has.
    public static KivoGamertagDescription? GetPlayerBanner(int bannerUID) => Records?.GamerTagsBannerDescs.GetValueOrDefault(bannerUID);
    public static KivoGamertagDescription? GetPlayerBadge(int badgeUID) => Records?.GamerTagsBadgesDescs.GetValueOrDefault(badgeUID);

    // Whoever has chosen none has the usual one.

    public static KivoGamertagDescription? GetPlayerBanner(KivoPlayerProfile? playerProfile) => playerProfile is null ? null
        : GetPlayerBanner(playerProfile.GamerTagBannerUID is not -1 and var chosen ? chosen : Defaults?.DefaultGamertagBannerUID ?? 0);

    public static KivoGamertagDescription? GetPlayerBadge(KivoPlayerProfile? playerProfile) => playerProfile is null ? null
        : GetPlayerBadge(playerProfile.GamerTagBadgeUID is not -1 and var chosen ? chosen : Defaults?.DefaultGamertagBadgeUID ?? 0);

    /// <summary>The player has bought a car, and hasn't been in the garage since.</summary>
    public static void OnVehiclePurchased() => RefreshMainMenuCustoNotifications(++_notificationsCount);

    /// <summary>The number on the button of the garage. Below 1 it shows none.</summary>
    public static void RefreshMainMenuCustoNotifications(int numberToDisplay) =>
        FindButton()?.ShowNumberedNotification(numberToDisplay);

    public static void CleanNotifications()
    {
        _notificationsCount = 0;
        FindButton()?.HideNumberedNotification();
    }

    public static void OnLiveryPurchasedFromStore() => _liveriesUpdatedTrigger.Alive?.Invoke();

    private static MainMenuNavigatorButton? FindButton() =>
        MainMenuNavigator.TryGetInstance is { } navigator && navigator.HasPage(MainMenuPage.Custo) ? navigator.GetButton(MainMenuPage.Custo) : null;
}
