namespace Zorvik.Common;

/// <summary>
/// Stands on a template that is made of other templates and holds the whole of them, put together when content was built.
/// </summary>
public sealed class HierarchicalTemplateInstance : Component
{
    [Authored(Optional = true)] internal SceneObject? _compiled;

    public SceneObject? Compiled => _compiled;
}
