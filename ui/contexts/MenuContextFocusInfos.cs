/// <summary>The reason for a change of the focus.</summary>
public enum MenuContextFocusType
{
    /// <summary>A modal context was opened, or took the focus back from a context below it.</summary>
    ModalSet = 0,
    PushNonModal = 1,
    PushFirstLevelContext = 2,
    PopModal = 3,
    PopNonModal = 4,
    SwitchBranch = 5,
}

/// <summary>Describes why a context gains or loses the focus, and which context has it now.</summary>
public sealed class MenuContextFocusInfos(MenuContextFocusType focusType, MenuContext? focusedContext)
{
    public MenuContextFocusType FocusType { get; set; } = focusType;
    public MenuContext? FocusedContext { get; } = focusedContext;
}
