/*
 * Supplies the colliders and bodies that the physics tests place in their scenes. Ground and Wall
 * work out vertices and triangle indices and pass them to Mesh, which makes a static collider,
 * while Box makes a movable body. The corner order of a triangle decides which side is its front,
 * so it must be kept when the shapes change.
 */
namespace Zorvik.Tests.EnginePhysics;

/// <summary>Builds the objects that physics tests need.</summary>
internal static class PhysicsScene
{
    /// <summary>Makes a flat square of many triangles at a height, facing up.</summary>
    public static MeshCollider Ground(float height = 0f, float half = 50f, int cells = 20)
    {
        // A row of cells needs one more corner than it has cells: 20 cells give 21 * 21 = 441
        // vertices and 800 triangles. At least one cell is needed, since the positions divide by
        // cells.
        var vertices = new Vector3[(cells + 1) * (cells + 1)];
        var triangles = new List<int>();
        for (int z = 0; z <= cells; z++)
        {
            for (int x = 0; x <= cells; x++)
            {
                int corner = z * (cells + 1) + x;
                vertices[corner] = new Vector3(half * (2f * x / cells - 1f), height, half * (2f * z / cells - 1f));
                // The last row and column only close the cells before them. Both triangles go from
                // low z to high z to higher x, which turns their normals up.
                if (x < cells && z < cells)
                    triangles.AddRange([corner, corner + cells + 1, corner + 1, corner + 1, corner + cells + 1, corner + cells + 2]);
            }
        }
        return Mesh("ground", vertices, [.. triangles]);
    }

    /// <summary>Makes an upright square whose front faces the negative z direction.</summary>
    public static MeshCollider Wall(float z, float half = 10f) =>
        Mesh(
            "wall",
            [new Vector3(-half, -half, z), new Vector3(-half, half, z), new Vector3(half, half, z), new Vector3(half, -half, z)],
            [0, 1, 2, 0, 2, 3]
        );

    public static MeshCollider Mesh(string name, Vector3[] vertices, int[] triangles)
    {
        MeshCollider mesh = new SceneObject(name).AddComponent<MeshCollider>();
        mesh.Triangles = new CollisionMesh(vertices, triangles);
        return mesh;
    }

    /// <summary>
    /// The position is the centre of the box, so a box of size 1 rests on ground at height 0 with y
    /// = 0.5.
    /// </summary>
    public static RigidBody Box(Vector3 position, float size = 1f)
    {
        var box = new SceneObject("box");
        box.Transform.Position = position;
        box.AddComponent<BoxCollider>().Size = new Vector3(size, size, size);
        return box.AddComponent<RigidBody>();
    }
}
