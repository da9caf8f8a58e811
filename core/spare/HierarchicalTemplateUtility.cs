/*
 * Clones a template and then places the clone.
 */
namespace Zorvik.Common;

public static class HierarchicalTemplateUtility
{
    /// <summary>Clones a template, including the templates nested in it.</summary>
    public static SceneObject Instantiate(SceneObject template, Vector3 position, Quaternion rotation)
    {
        // Prefers the compiled object of the template's HierarchicalTemplateInstance; if the
        // component or that object is missing, the template itself is cloned.
        SceneObject whole =
            template.GetComponent<HierarchicalTemplateInstance>()?.Compiled is { } compiled && compiled != null ? compiled : template;
        SceneObject made = EngineObject.Clone(whole);
        made.Transform.Position = position;
        made.Transform.Rotation = rotation;
        return made;
    }
}
