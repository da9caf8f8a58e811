using System.Globalization;

namespace Zorvik.TrackNetwork;

/// <summary>A group of objects in a trunk. A trunk is a section of a circuit's scene.</summary>
public enum KivoTrackZone
{
    RoadAndSide = 0,
    Extra = 1,
    Locators = 2,
}

/// <summary>The trunks of a circuit's scene. Each trunk contains the objects of one block of the track.</summary>
public sealed class KivoTrackTrunks
{
    private const string RootName = "Trunks";
    private const string TrunkName = "Trunk_";

    private readonly List<SceneObject?> _trunks = [];

    public KivoTrackTrunks(Track track)
    {
        // The trunks may belong to a parent of the track's object.
        for (Transform? at = track.SceneObject != null ? track.SceneObject.Transform : null; at is not null && Root is null; at = at.Parent)
            Root = FindChild(at, RootName);
        if (Root is null)
            return;
        foreach (Transform child in Root.Transform)
        {
            int index = GetTrunkIndex(child.SceneObject);
            if (index < 0)
                continue;
            while (_trunks.Count <= index)
                _trunks.Add(null);
            _trunks[index] = child.SceneObject;
        }
    }

    /// <summary>The parent of all trunks; null for tracks whose blocks contain their own meshes.</summary>
    public SceneObject? Root { get; }
    public int Count => _trunks.Count;

    /// <summary>A trunk by its index; null if it is missing.</summary>
    public SceneObject? this[int index] => _trunks[index];

    /// <summary>Returns the index of a trunk, or a negative value for other objects. The numbers in trunk names start at 1.</summary>
    public static int GetTrunkIndex(SceneObject trunk) =>
        int.TryParse(trunk.Name.Replace(TrunkName, ""), CultureInfo.InvariantCulture, out int number) ? number - 1 : -1;

    public SceneObject? GetRoot(int trunkIndex, KivoTrackZone zone)
    {
        string name = zone switch
        {
            KivoTrackZone.RoadAndSide => "Main",
            KivoTrackZone.Extra => "Extra",
            _ => "MergedLocators",
        };
        return _trunks[trunkIndex] is { } trunk ? FindChild(trunk.Transform, name) : null;
    }

    /// <summary>Returns one of the four parts of a trunk's zone.</summary>
    public SceneObject? GetSub(int trunkIndex, int subTrunkIndex, KivoTrackZone zone)
    {
        SceneObject? root = GetRoot(trunkIndex, zone);
        if (root is not null && zone == KivoTrackZone.RoadAndSide)
            root = FindChild(root.Transform, "RoadFences");
        if (root is null)
            return null;
        string name =
            zone switch
            {
                KivoTrackZone.Extra => "Extra_0",
                KivoTrackZone.Locators => "Locators",
                _ => "RoadFences_0",
            } + (subTrunkIndex + 1);
        if (FindChild(root.Transform, name) is not { } found)
        {
            Logger.LogError(_trunks[trunkIndex]!.Name, $"Cannot find Sub named {name}", root);
            return null;
        }
        return zone == KivoTrackZone.Extra && found.Transform.ChildCount > 0 ? found.Transform.GetChild(0).SceneObject : found;
    }

    /// <summary>Returns the renderers of visible objects, without the renderers of colliders.</summary>
    public static MeshRenderer[] GetRenderers(SceneObject? root) =>
        root is null
            ? []
            : Array.FindAll(root.GetComponentsInChildren<MeshRenderer>(), static renderer =>
                renderer.GetComponent<MeshFilter>()?.SharedMesh is not null && renderer.GetComponent<MeshCollider>() == null
            );

    /// <summary>Returns the bounds of all meshes. The size is negative if there are none.</summary>
    public static Bounds GetBounds(SceneObject? root)
    {
        Bounds bounds = Nothing();
        foreach (MeshRenderer renderer in GetRenderers(root))
            bounds.Encapsulate(renderer.Bounds);
        return bounds;
    }

    /// <summary>Returns the bounds of one part's triangles. The second texture coordinates specify the part of each triangle.</summary>
    public Bounds GetBoundingBox(int trunkIndex, int subTrunkIndex, KivoTrackZone zone)
    {
        Bounds bounds = Nothing();
        foreach (MeshRenderer renderer in GetRenderers(GetRoot(trunkIndex, zone)))
        {
            Mesh mesh = renderer.GetComponent<MeshFilter>()!.SharedMesh!;
            Vector2[] places = mesh.Uv2;
            if (places.Length != mesh.VertexCount)
                continue;
            Vector3[] vertices = mesh.Vertices;
            Matrix4x4 world = renderer.Transform.LocalToWorld;
            foreach (int corner in mesh.Triangles)
                if (GetLocalBlockIndex(places[corner]) == subTrunkIndex)
                    bounds.Encapsulate(world.MultiplyPoint3x4(vertices[corner]));
        }
        return bounds;
    }

    /// <summary>
    /// Returns the index of a part of a trunk, from 0 to 3. In the second texture coordinates, each part fills one unit of a 2 x 2 grid.
    /// </summary>
    /// <param name="uv">The second texture coordinates of a vertex in the part.</param>
    public static int GetLocalBlockIndex(Vector2 uv) => (uv.X > 1f ? 1 : 0) + (uv.Y > 1f ? 2 : 0);

    private static Bounds Nothing() => new(Vector3.Zero, Vector3.One * -float.MaxValue);

    private static SceneObject? FindChild(Transform parent, string name)
    {
        foreach (Transform child in parent)
            if (child.Name == name)
                return child.SceneObject;
        return null;
    }
}
