namespace Zorvik.UI;

/// <summary>For developers. All content is defined by the layout.</summary>
public sealed class LeagueDebugPanel : MainLeaguePanel;

/// <summary>A heading in the debug panel.</summary>
public sealed class LeagueDebugCategoryItem : Component;

/// <summary>A competition in the debug panel.</summary>
public sealed class LeagueDebugEventItem : Component;
