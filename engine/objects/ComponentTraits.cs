namespace Engine;

/// <summary>Kinds of components that an object has or once had. Searches skip objects without the wanted kind.</summary>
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
