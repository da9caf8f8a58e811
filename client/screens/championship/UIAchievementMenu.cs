namespace Zorvik.UI;

/// <summary>What the player has achieved.</summary>
public sealed class UIAchievementMenu : IMenu;
