namespace Engine;

/// <summary>
/// What searches through the tree of objects look for. An object remembers what it has ever had, so that they pass the others without a look at
/// their components.
/// </summary>
[Flags]
internal enum ComponentTraits : byte
{
    None = 0,
    Canvas = 1,
    CanvasGroup = 2,
    LayoutMeasured = 4,
    LayoutArranger = 8,

    /// <summary>Changes a graphic's corners, or a text's letters.</summary>
    MeshHook = 16,
    Afterimage = 32,
}
