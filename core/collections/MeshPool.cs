namespace Zorvik.Common;

/// <summary>Pools meshes. Storing a mesh clears its data in memory and on the graphics card.</summary>
public class MeshPool(int initialBufferSize)
{
    private readonly Stack<Mesh> _stack = new(initialBufferSize);

    public Mesh New()
    {
        if (!_stack.TryPop(out Mesh? mesh))
            return new Mesh();
        mesh.Clear(keepLayout: false);
        return mesh;
    }

    public void Store(Mesh mesh)
    {
        mesh.Clear(keepLayout: false);
        mesh.Upload();
        _stack.Push(mesh);
    }

    /// <summary>Fills the pool in advance.</summary>
    public void Store(int instanceCount)
    {
        for (int i = 0; i < instanceCount; i++)
            Store(new Mesh());
    }

    /// <summary>Destroys the pooled meshes. Meshes in use stay.</summary>
    public void Clear()
    {
        while (_stack.TryPop(out Mesh? mesh))
            EngineObject.DestroyNow(mesh);
    }
}
