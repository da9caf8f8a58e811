namespace Zorvik.Inputs;

public enum BindingSourceRejectionType
{
    None = 0,
    DuplicateBindingOnAction = 1,
    DuplicateBindingOnActionSet = 2,
}

/// <summary>Options for asking the player for a new binding. They have no effect.</summary>
public sealed record BindingListenOptions
{
    public bool IncludeControllers { get; set; } = true;
    public bool IncludeUnknownControllers { get; set; }
    public bool IncludeNonStandardControls { get; set; } = true;
    public bool IncludeMouseButtons { get; set; }
    public bool IncludeKeys { get; set; } = true;
    public bool IncludeModifiersAsFirstClassKeys { get; set; }

    /// <summary>Maximum number of bindings of the action. 0 means no limit.</summary>
    public uint MaxAllowedBindings { get; set; }
    public uint MaxAllowedBindingsPerType { get; set; }
    public bool AllowDuplicateBindingsPerSet { get; set; }
    public bool UnsetDuplicateBindingsOnSet { get; set; }
    public BindingSource? ReplaceBinding { get; set; }
    public Func<PlayerAction, BindingSource, bool>? OnBindingFound { get; set; }
    public Action<PlayerAction, BindingSource>? OnBindingAdded { get; set; }
    public Action<PlayerAction, BindingSource, BindingSourceRejectionType>? OnBindingRejected { get; set; }
}
