/// <summary>Tests a template: each click creates another instance.</summary>
public sealed class NestedTemplateSampleSpawner : Component
{
    [Authored]
    internal SceneObject templateToSpawn = null!;

    protected override void OnFrame()
    {
        if (Mouse.WasReleased(0))
            HierarchicalTemplateUtility.Instantiate(templateToSpawn, Transform.Position, Transform.Rotation);
    }
}
