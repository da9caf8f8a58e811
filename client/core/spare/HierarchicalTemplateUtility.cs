namespace Zorvik.Common;

public static class HierarchicalTemplateUtility
{
    /// <summary>A copy of the template, or of the whole that a template of templates stands for.</summary>
    public static SceneObject Instantiate(SceneObject template, Vector3 position, Quaternion rotation)
    {
        SceneObject whole = template.GetComponent<HierarchicalTemplateInstance>()?.Compiled is { } compiled && compiled != null ? compiled : template;
        SceneObject made = EngineObject.Clone(whole);
        (made.Transform.Position, made.Transform.Rotation) = (position, rotation);
        return made;
    }
}
