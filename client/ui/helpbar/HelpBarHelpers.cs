using Zorvik.Inputs;
using Zorvik.UI;
using static HelpBarSettings;

/// <summary>Says which hints of the help bar make sense at the moment.</summary>
public static class HelpBarHelpers
{
    public static void RefreshHelpBar() => ZorvikStandaloneInputModule.Module()?.HelpBar?.RefreshHelpbar();

    // Who wants the bar empty.

    public static void AddPreventer(object preventer) => ZorvikStandaloneInputModule.Module()?.HelpBarPreventer.Add(preventer);
    public static void RemovePreventer(object preventer) => ZorvikStandaloneInputModule.Module()?.HelpBarPreventer.Remove(preventer);
    public static bool IsPreventerEmpty() => ZorvikStandaloneInputModule.Module()?.HelpBarPreventer.IsEmpty() ?? true;

    public static MenuContext? GetLastContext() => MenuContext.MenuContextManager.GetLastContext();
    public static bool MustShowBack() =>
        GetLastContext() is { } context && (MenuContext.MenuContextManager.CanBack(context) || context.ShouldShowBackButton());

    public static bool CanShowElement(HelpBarElementType element) => element switch
    {
        HelpBarElementType.BackCancel => MustShowBack(),
        HelpBarElementType.CancelRewind or HelpBarElementType.ValidateRewind => !InputManager.IsTouchActive,
        HelpBarElementType.OpenHeaderSubMenu => UIHeaderFinder.TryGetInstance?.Header?.CanUse() == true,
        // These move over the map of the world, on which no screen of this game opens yet.
        HelpBarElementType.Zoom or HelpBarElementType.MoveCursor or HelpBarElementType.PShopShortcutHold
            or HelpBarElementType.PShopShortcutButton or HelpBarElementType.LeagueShortcut => false,
        _ => true,
    };
}
