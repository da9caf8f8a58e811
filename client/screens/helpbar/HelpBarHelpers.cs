using DeduzazovudIrad;
using Zorvik.Inputs;
using Zorvik.Missions;
using Zorvik.Missions.UI;
using Zorvik.UI;
using static HelpBarSettings;

/// <summary>Determines which hints of the help bar currently apply.</summary>
public static class HelpBarHelpers
{
    public static void RefreshHelpBar() => GameInputModule.Module()?.HelpBar?.RefreshHelpbar();

    // The help bar stays empty while any object is registered as a preventer.

    public static void AddPreventer(object preventer) => GameInputModule.Module()?.HelpBarPreventer.Add(preventer);

    public static void RemovePreventer(object preventer) => GameInputModule.Module()?.HelpBarPreventer.Remove(preventer);

    public static bool IsPreventerEmpty() => GameInputModule.Module()?.HelpBarPreventer.IsEmpty() ?? true;

    public static MenuContext? GetLastContext() => MenuContext.MenuContextManager.GetLastContext();

    public static bool MustShowBack()
    {
        if (GetLastContext() is not { } context)
            return false;
        bool canGoBack = MenuContext.MenuContextManager.CanBack(context) || context.ShouldShowBackButton();
        return canGoBack && (GetMap() is null || CanUseCameraInMap());
    }

    /// <summary>Returns the world map while it is open.</summary>
    public static Map.Map? GetMap() => Map.Map.Current;

    /// <summary>Returns the showroom while it is open.</summary>
    public static VehicleDealer? GetVehicleDealer() => VehicleDealer.Current;

    private static CameraFreeRoam? FreeRoam => GetMap()?.CameraFreeRoam ?? GetVehicleDealer()?.CameraFreeRoam;

    /// <summary>Returns whether the player can control the map's camera. False while the camera travels between places.</summary>
    public static bool CanUseCameraInMap() =>
        GetMap() is { CameraFreeRoam: { } camera } map
        && map.CameraTravelManager?.IsTravelling() != true
        && camera.SceneObject.ActiveInHierarchy;

    public static bool IsCameraFreeRoamCanZoom() => FreeRoam is { CanZoom: true };

    public static bool IsCameraFreeRoamCanMove() => FreeRoam is { CanMove: true };

    /// <summary>Returns whether to show the hint for collecting all rewards. In the missions menu this requires a finished mission.</summary>
    public static bool ManageGetAllRewards()
    {
        if (GetLastContext() is not { } context)
            return false;
        if (context is not MenuContextMissions || MissionsManager.Instance is not { } missions)
            return true;
        return missions.GetFinishedMissionsCount() > 0;
    }

    public static bool CanShowElement(HelpBarElementType element) =>
        element switch
        {
            HelpBarElementType.BackCancel => MustShowBack(),
            HelpBarElementType.Zoom => IsCameraFreeRoamCanZoom() && (GetMap() is null || CanUseCameraInMap()),
            HelpBarElementType.Rotate => Zorvik.Common.MainMenu.MainMenu.Current?.UIMainMenu
                is not ({ IsVehicleShown: false } or { CurrentPanel.CoversCar: true }),
            HelpBarElementType.MoveCursor => CanUseCameraInMap(),
            HelpBarElementType.CancelRewind or HelpBarElementType.ValidateRewind => !InputManager.IsTouchActive,
            HelpBarElementType.GetAllRewards => ManageGetAllRewards(),
            HelpBarElementType.OpenHeaderSubMenu => UIHeaderFinder.TryGetInstance?.Header?.CanUse() == true
                && (GetMap() is null || CanUseCameraInMap()),
            HelpBarElementType.LeagueShortcut => CanUseCameraInMap() && GetMap()!.CanOpenLeagueMenu(),
            HelpBarElementType.Leaderboard
            or HelpBarElementType.SeasonCalendar
            or HelpBarElementType.EventCalendar
            or HelpBarElementType.PlayerInfo
            or HelpBarElementType.PreviousSeason
            or HelpBarElementType.ShowRewards
            or HelpBarElementType.HideRewards => ManageLeagueElementType(element),
            // The map has no shortcuts to the performance shop.
            HelpBarElementType.PShopShortcutHold or HelpBarElementType.PShopShortcutButton => false,
            _ => true,
        };

    /// <summary>Returns whether the hint's action would change something in the league menu.</summary>
    public static bool ManageLeagueElementType(HelpBarElementType element)
    {
        if (LeagueManager.TryGetInstance?.LeagueMenu is not { } menu)
            return true;
        EventLeaguePanel? competition = menu.EventPanelActive ? menu.EventPanel : null;
        MainLeaguePanel? panel = menu.GetPanel(menu.CurrentPanel);
        return element switch
        {
            HelpBarElementType.Leaderboard => competition?.IsCalendarNavigation
                ?? panel is not MyLeaguePanel { IsCalendarNavigation: false },
            HelpBarElementType.SeasonCalendar => panel is not MyLeaguePanel { IsCalendarNavigation: true },
            HelpBarElementType.EventCalendar => competition is not { IsCalendarNavigation: true },
            HelpBarElementType.PlayerInfo => competition is null
                ? ManageLeagueElementType(HelpBarElementType.SeasonCalendar)
                : !competition.IsCalendarNavigation,
            HelpBarElementType.PreviousSeason => panel is not TopPlayersLeaguePanel { IsInCurrentSeason: false },
            HelpBarElementType.ShowRewards => competition is not { RewardsPanelShown: true },
            HelpBarElementType.HideRewards => competition is null or { RewardsPanelShown: true },
            _ => true,
        };
    }
}
