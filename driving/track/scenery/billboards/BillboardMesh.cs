namespace Zorvik.TrackCommon;

public enum BillboardAttribute
{
    None = 0,
    Tangent = 1,
    Normal = 2,
    Count = 3,
}

/// <summary>A flat image in a template. Many copies of it are placed along a track.</summary>
public class BillboardMesh : Component
{
    [Authored]
    internal Mesh? _mesh;

    [Authored]
    internal BillboardAttribute _worldPositionAttribute; // Stored; nothing reads it.

    [Authored]
    internal bool _canRotate = true;

    public Mesh? Mesh
    {
        get => _mesh;
        set => _mesh = value;
    }

    /// <summary>The vertex attribute for the position. This has no effect, because the position is always stored in the tangents.</summary>
    public BillboardAttribute WorldPositionAttribute
    {
        get => _worldPositionAttribute;
        set => _worldPositionAttribute = value;
    }

    /// <summary>Whether the billboard rotates about its foot to face the camera.</summary>
    public bool CanRotate
    {
        get => _canRotate;
        set => _canRotate = value;
    }

    /// <summary>Returns the billboard's mesh or, if none is set, the mesh of the object's filter.</summary>
    public Mesh? GetMesh()
    {
        if (_mesh != null)
            return _mesh;
        if (GetComponent<MeshFilter>() is { } filter)
        {
            _mesh = filter.SharedMesh;
            return _mesh;
        }
        SceneObject? parent = Transform.Parent?.SceneObject;
        Logger.LogWarning(nameof(BillboardMesh), $"Null mesh on billboard mesh : {SceneObject.Name}({parent?.Name})", parent);
        return null;
    }

    public void SetMesh(MeshFilter filter, int indexMesh) => _mesh = filter.SharedMesh;
}

/// <summary>The billboards of one template.</summary>
public class BillboardMeshContainer : Component
{
    [Authored]
    internal List<BillboardMesh> _children = [];

    [Authored]
    internal int _renderQueueOffset;

    public List<BillboardMesh> Children
    {
        get => _children;
        set => _children = value;
    }

    /// <summary>The offset in the drawing order. Higher offsets are drawn first.</summary>
    public int RenderQueueOffset
    {
        get => _renderQueueOffset;
        set => _renderQueueOffset = value;
    }

    public void AddChild(BillboardMesh child)
    {
        if (!_children.Contains(child))
            _children.Add(child);
    }
}
