/// <summary>Why the focus moves.</summary>
public enum MenuContextFocusType
{
    /// <summary>Something modal lies on top, or stays there.</summary>
    ModalSet = 0,
    PushNonModal = 1,
    PushFirstLevelContext = 2,
    PopModal = 3,
    PopNonModal = 4,
    SwitchBranch = 5,
}

/// <summary>Tells a context why it gains or loses the focus, and who has it from now on.</summary>
public sealed class MenuContextFocusInfos(MenuContextFocusType focusType, MenuContext? focusedContext)
{
    public MenuContextFocusType FocusType { get; set; } = focusType;
    public MenuContext? FocusedContext { get; } = focusedContext;
}
