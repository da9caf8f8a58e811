namespace Zorvik.UI;

/// <summary>For developers. It shows what its layout holds, and does nothing of its own.</summary>
public sealed class LeagueDebugPanel : MainLeaguePanel;

/// <summary>A heading in it.</summary>
public sealed class LeagueDebugCategoryItem : Component;

/// <summary>A competition in it.</summary>
public sealed class LeagueDebugEventItem : Component;
