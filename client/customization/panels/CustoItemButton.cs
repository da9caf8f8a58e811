using Zorvik.UI;

namespace Zorvik.Kivo.Customization.UI;

/// <summary>An item of the paint shop's rows. Keys lead from it back to the open tab, past those that are locked.</summary>
public sealed class CustoItemButton : ButtonClassic
{
    public override Selectable? FindSelectableOnUp() => GetComponentInParent<IVehicleAppearanceCustoPanel>()?.CurrentTabButton ?? base.FindSelectableOnUp();
}
