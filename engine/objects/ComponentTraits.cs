namespace Engine;

/// <summary>
/// Kinds of components for which the object tree is searched. Each object remembers the kinds that it has ever had, so that searches can skip the
/// object without checking its components.
/// </summary>
[Flags]
internal enum ComponentTraits : byte
{
    None = 0,
    Canvas = 1,
    CanvasGroup = 2,
    LayoutMeasured = 4,
    LayoutArranger = 8,

    /// <summary>Modifies the vertices of a graphic or the characters of a text.</summary>
    MeshHook = 16,
    Afterimage = 32,
}
