using System.Text;
using Zorvik.Common;

namespace Vehicle;

/// <summary>Results of an update of a car's parts.</summary>
public sealed class PartGraphicsUpdateRoutineContext
{
    public List<SceneObject> UpdatedGraphicInstances { get; } = [];

    /// <summary>Warnings about missing objects and missing attachment points.</summary>
    public StringBuilder WarningMessage { get; } = new();
}

/// <summary>A part at one level of detail: its bundle, and the objects made from it.</summary>
public sealed class ActorPartLOD(AsyncRefContainer bundlesReferencerRefContainer) : IDeletable
{
    public IAsyncRef AsyncRef { get; set; } = new(bundlesReferencerRefContainer);
    public List<SceneObject> GraphicInstances { get; } = [];

    /// <summary>Creates the objects of this level. Returns false if the bundle is missing.</summary>
    public bool InstantiateGraphics(
        Transform rootTransform,
        ActorPartLOD? parentLOD,
        ActorPartGraphics askingGraphics,
        PartGraphicsUpdateRoutineContext context
    )
    {
        foreach (SceneObject old in GraphicInstances)
            if (old != null)
                EngineObject.DestroyNow(old);
        GraphicInstances.Clear();
        if (AsyncRef.Asset == null)
            return false;
        Material?[]? inherited =
            askingGraphics.SubPartSlot is { InheritMaterial: true } && parentLOD is { GraphicInstances.Count: > 0 }
                ? parentLOD.GraphicInstances[0].GetComponent<Renderer>()?.SharedMaterials
                : null;
        if (
            askingGraphics.GraphicParenting is not { } parenting
            || !ActorHelper.DispatchGraphicsFromBundle(AsyncRef, rootTransform, parenting, out string warning, out List<SceneObject>? made)
        )
            return true;
        foreach (SceneObject part in made)
            if (inherited is not null && part.GetComponent<Renderer>() is { } renderer)
                renderer.SharedMaterials = inherited;
        GraphicInstances.AddRange(made);
        context.UpdatedGraphicInstances.AddRange(made);
        if (warning.Length > 0)
            context.WarningMessage.AppendLine(warning);
        return true;
    }

    public void SetVisible(bool visible)
    {
        foreach (SceneObject part in GraphicInstances)
            if (part != null)
                part.SetActive(visible);
    }

    /// <summary>Releases the bundle. Doesn't destroy the objects, which belong to the car.</summary>
    public void Delete()
    {
        AsyncRef.Unref();
        GraphicInstances.Clear();
    }
}
