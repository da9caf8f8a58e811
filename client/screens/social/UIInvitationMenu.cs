namespace Zorvik.UI;

/// <summary>Through whom a friend is invited.</summary>
public sealed class UIInvitationMenu : IMenu;
