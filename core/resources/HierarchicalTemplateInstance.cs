namespace Zorvik.Common;

/// <summary>
/// Attached to a template that contains other templates. Refers to the complete object, which was assembled when content was built.
/// </summary>
public sealed class HierarchicalTemplateInstance : Component
{
    [Authored]
    internal SceneObject? _compiled;

    public SceneObject? Compiled => _compiled;
}
