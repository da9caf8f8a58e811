namespace Zorvik.Rendering;

/// <summary>Reads and changes the render queue of an object.</summary>
public sealed class RenderQueueModifier : Component
{
    [Authored]
    internal int renderQueue = RenderQueue.Geometry;

    public int Queue
    {
        get => renderQueue;
        set => renderQueue = value;
    }

    /// <summary>Reads the queue of the last material.</summary>
    public void FetchRenderQueue()
    {
        foreach (Material? material in Materials)
            if (material != null)
                renderQueue = material.Queue;
    }

    public void ApplyRenderQueue()
    {
        foreach (Material? material in Materials)
            if (material != null)
                material.Queue = renderQueue;
    }

    /// <summary>Toggles how the main camera sorts transparent objects.</summary>
    public static void ChangeTransparencyMode()
    {
        if (Camera.Main is { } camera)
            camera.SortsByDistance = !camera.SortsByDistance;
    }

    private Material?[] Materials => GetComponent<Renderer>()?.SharedMaterials ?? [];

    protected override void OnFirstFrame() => FetchRenderQueue();
}
