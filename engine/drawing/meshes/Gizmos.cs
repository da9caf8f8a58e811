/*
 * Collects boxes, spheres and lines for debugging into one mesh and shows it as a scene object.
 * Show puts a new builder into a static field, runs the callback and builds the object from what
 * it added. The drawing methods make small meshes, which Add appends to that builder; outside a
 * callback the field is null and Add drops the shape. Colour and line width are static too, so
 * values set in one callback remain for the next.
 */
namespace Engine;

/// <summary>Simple shapes for debugging a scene, in metres and world space. Shapes are only visible if drawn within <see cref="Show"/>.</summary>
public static class Gizmos
{
    private const int RingCorners = 16;

    private static MeshBuilder? _shapes;

    /// <summary>Colour of the shapes drawn next.</summary>
    public static Color Color { get; set; } = Color.White;
    public static float LineWidth { get; set; } = 0.2f;

    /// <summary>Creates a child object with all shapes that the callback draws.</summary>
    public static SceneObject Show(string name, Transform parent, Action draw)
    {
        MeshBuilder shapes = new();
        // Kept so that a Show within another callback gets its own object, after which the outer
        // callback continues with its own builder.
        MeshBuilder? outer = _shapes;
        _shapes = shapes;
        try
        {
            draw();
        }
        finally
        {
            // Restored even if the callback throws, or later shapes would go into an abandoned
            // builder.
            _shapes = outer;
        }
        var shown = new SceneObject(name, typeof(MeshFilter), typeof(MeshRenderer)) { HideFlags = HideFlags.DontSave };
        shown.Transform.SetParent(parent);
        shown.GetComponent<MeshFilter>()!.SharedMesh = shapes.Build(name);
        shown.GetComponent<MeshRenderer>()!.SharedMaterial = new Material(BuiltInShaders.Surface);
        return shown;
    }

    public static void DrawLine(Vector3 from, Vector3 to)
    {
        // Two equal ends give no direction for the rotation, so such a line is left out.
        if (to != from)
        {
            Add(
                Shapes.Box(LineWidth, LineWidth, (to - from).Length),
                Matrix4x4.Compose((from + to) * 0.5f, Quaternion.LookRotation(to - from, Vector3.Up), Vector3.One)
            );
        }
    }

    public static void DrawCube(Vector3 middle, float size) => Add(Shapes.Box(size, size, size), Matrix4x4.Translate(middle));

    public static void DrawSphere(Vector3 middle, float radius) => Add(Shapes.Sphere(radius, 12, 6), Matrix4x4.Translate(middle));

    /// <summary>Draws a sphere as three rings.</summary>
    public static void DrawWireSphere(Vector3 middle, float radius)
    {
        for (int axis = 0; axis < 3; axis++)
        {
            // Corner 16 is a full turn and coincides with corner 0, so the last of the 16 lines
            // closes the ring.
            for (int i = 0; i < RingCorners; i++)
                DrawLine(At(axis, i), At(axis, i + 1));
        }

        Vector3 At(int axis, int corner)
        {
            (float sin, float cos) = MathF.SinCos(MathF.Tau * corner / RingCorners);
            Vector3 direction = axis switch
            {
                0 => new Vector3(0f, sin, cos),
                1 => new Vector3(sin, 0f, cos),
                _ => new Vector3(sin, cos, 0f),
            };
            return middle + radius * direction;
        }
    }

    private static void Add(Mesh mesh, in Matrix4x4 place)
    {
        if (_shapes is not { } shapes)
            return;
        shapes.Color = Color;
        shapes.Add(mesh, place);
    }
}
