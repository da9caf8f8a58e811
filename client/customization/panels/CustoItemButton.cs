using Zorvik.UI;

namespace Zorvik.Kivo.Customization.UI;

/// <summary>An item in the lists of the customization menu. The up key always selects the button of the open tab.</summary>
public sealed class CustoItemButton : ButtonClassic
{
    public override Selectable? FindSelectableOnUp() =>
        GetComponentInParent<IVehicleAppearanceCustoPanel>()?.CurrentTabButton ?? base.FindSelectableOnUp();
}
