namespace Zorvik.UI;

/// <summary>A page for developers with the competitions of a season. Its rows are created when the game's content is built.</summary>
public sealed class LeagueDebugPanel : MainLeaguePanel;

/// <summary>A heading in the debug panel.</summary>
public sealed class LeagueDebugCategoryItem : Component;

/// <summary>A competition in the debug panel.</summary>
public sealed class LeagueDebugEventItem : Component;
