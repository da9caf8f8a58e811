using Zorvik.UI;
using static HelpBarSettings;

namespace Zorvik.Inputs;

// The help bar names the buttons. Each screen asks for the type that suits it when it gets the focus.
public sealed partial class ZorvikStandaloneInputModule
{
    [Authored(Optional = true)] internal UIHelpBar? _helpBar;

    public HelpBarType LastHelpbarType { get; set; }

    public UIHelpBar? HelpBar => _helpBar != null ? _helpBar : null;

    /// <summary>Answers whether there is a bar that shows it. One that comes later shows the last type.</summary>
    public static bool SetHelpBarType(HelpBarType type)
    {
        if (Module() is not { } module) return false;
        module.LastHelpbarType = type;
        module.HelpBar?.SetHelpBarType(type);
        return module.HelpBar is not null;
    }
}
