namespace Zorvik.UI;

/// <summary>What is sold for real money.</summary>
public sealed class UICashShopMenu : IMenu;
