using Zorvik.Inputs;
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
    public static bool MustShowBack() => MenuContext.MenuContextManager.CanBack(GetLastContext());

    public static bool CanShowElement(HelpBarElementType element) => element switch
    {
        HelpBarElementType.BackCancel => MustShowBack(),
        HelpBarElementType.CancelRewind or HelpBarElementType.ValidateRewind => !InputManager.IsTouchActive,
        _ => true,
    };
}
