namespace Zorvik.UI;

/// <summary>Lists the competitions of a season for developers. The list is part of the content.</summary>
public sealed class LeagueDebugPanel : MainLeaguePanel;

/// <summary>A heading in the debug panel.</summary>
public sealed class LeagueDebugCategoryItem : Component;

/// <summary>A competition in the debug panel.</summary>
public sealed class LeagueDebugEventItem : Component;
