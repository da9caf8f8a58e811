using System.Globalization;

namespace Zorvik.Kivo.Shop.UI;

/// <summary>The discount of a tile's offer.</summary>
public sealed class ShopTileDiscount : Component
{
    [Authored]
    internal Label _discount = null!;

    public void Initialize(int percentage) => _discount.Text = $"-{percentage.ToString(CultureInfo.InvariantCulture)}%";
}
