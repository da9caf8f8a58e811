/*
 * Generates boxes, planes, spheres and cylinders, with a new mesh for each call and no state kept
 * in between. All but the sphere go through a MeshBuilder, where each face brings its own
 * vertices, so hard edges keep separate normals and the texture repeats on each quad. The sphere
 * fills its own lists, so that neighbouring triangles share vertices by index. Triangles are
 * clockwise seen from outside, so a change to the order of corners must keep that.
 */
namespace Engine;

/// <summary>Simple meshes with normals and texture coordinates, centred on the origin.</summary>
public static class Shapes
{
    /// <summary>Creates a box. A bevel makes its edges catch the light.</summary>
    public static Mesh Box(float width = 1f, float height = 1f, float depth = 1f, float bevel = 0f)
    {
        var builder = new MeshBuilder();
        var half = new Vector3(width, height, depth) * 0.5f;
        // The faces shrink by the bevel, which leaves gaps for Bevel to fill: a unit box with
        // bevel 0.1 has half 0.5 and inner 0.4. The bevel must stay below half the shortest side,
        // or inner turns negative.
        Vector3 inner = half - new Vector3(bevel, bevel, bevel);
        for (int axis = 0; axis < 3; axis++)
        {
            for (int side = -1; side <= 1; side += 2)
            {
                Vector3 normal = default;
                Vector3 u = default;
                Vector3 v = default;
                normal[axis] = side;
                u[(axis + 1) % 3] = 1f;
                // The cross product flips v with the side, so the same corner order faces outwards
                // on both: for axis 0, u is +y and v is +z or -z.
                v = Vector3.Cross(normal, u);
                Vector3 center = normal * half[axis];
                Vector3 toU = u * inner[(axis + 1) % 3];
                Vector3 toV = v * inner[(axis + 2) % 3];
                builder.Quad(center - toU - toV, center + toU - toV, center + toU + toV, center - toU + toV);
            }
        }
        if (bevel > 0f)
            Bevel(builder, half, inner);
        return builder.Build("Box");
    }

    public static Mesh Plane(float width = 1f, float depth = 1f)
    {
        float x = width * 0.5f;
        float z = depth * 0.5f;
        // This corner order makes the single quad face up.
        return new MeshBuilder()
            .Quad(new Vector3(-x, 0f, -z), new Vector3(-x, 0f, z), new Vector3(x, 0f, z), new Vector3(x, 0f, -z))
            .Build("Plane");
    }

    /// <summary>Creates a sphere with smooth normals.</summary>
    public static Mesh Sphere(float radius = 0.5f, int around = 24, int up = 12)
    {
        var vertices = new List<Vector3>();
        var normals = new List<Vector3>();
        var uv = new List<Vector2>();
        var triangles = new List<int>();
        for (int row = 0; row <= up; row++)
        {
            (float sinRow, float cosRow) = MathF.SinCos(MathF.PI * row / up);
            // The last column repeats the position of the first, because the texture needs u = 1
            // at one side of the seam and 0 at the other.
            for (int i = 0; i <= around; i++)
            {
                (float sin, float cos) = MathF.SinCos(MathF.Tau * i / around);
                var normal = new Vector3(sinRow * cos, -cosRow, sinRow * sin);
                normals.Add(normal);
                vertices.Add(normal * radius);
                uv.Add(new Vector2(1f - (float)i / around, (float)row / up));
                if (row == up || i == around)
                    continue;
                // A row has around + 1 vertices, counted from the bottom pole: with 24 around, row
                // 1 starts at 25 and the vertex above it is 50.
                int at = row * (around + 1) + i;
                int above = at + around + 1;
                // At the poles each quad is a single triangle.
                if (row + 1 < up)
                    triangles.AddRange([at, above, above + 1]);
                if (row > 0)
                    triangles.AddRange([at, above + 1, at + 1]);
            }
        }
        return new Mesh("Sphere")
        {
            Vertices = [.. vertices],
            Normals = [.. normals],
            Uv = [.. uv],
            Triangles = [.. triangles],
        };
    }

    /// <summary>Creates an upright cylinder, or a cone if the top is narrower. Its side is smooth or consists of flat faces.</summary>
    public static Mesh Cylinder(float radius = 0.5f, float height = 1f, int around = 24, float topRadius = -1f, bool smooth = true)
    {
        if (topRadius < 0f)
            topRadius = radius;
        var builder = new MeshBuilder();
        float y = height * 0.5f;
        // Tilts the normals to stay perpendicular to the side. A cone with radius 0.5 and height 1
        // has slope 0.5: the side runs 0.5 inwards per 1 up, and (1, 0.5) is at right angles to
        // that. The height must not be 0.
        float slope = (radius - topRadius) / height;
        for (int i = 0; i < around; i++)
        {
            Vector3 from = Direction(i);
            Vector3 to = Direction(i + 1);
            Vector3 up = Vector3.Up * y;
            Vector3 lowFrom = from * radius - up;
            Vector3 lowTo = to * radius - up;
            Vector3 highFrom = from * topRadius + up;
            Vector3 highTo = to * topRadius + up;
            Vector3 normalFrom = (from + Vector3.Up * slope).Normalized;
            Vector3 normalTo = (to + Vector3.Up * slope).Normalized;
            // Neighbouring segments compute matching normals at their common edge, which hides it;
            // the other overload gives each quad one normal.
            if (smooth)
                builder.Quad(lowFrom, highFrom, highTo, lowTo, normalFrom, normalFrom, normalTo, normalTo);
            else
                builder.Quad(lowFrom, highFrom, highTo, lowTo);
            builder.Triangle(-up, lowFrom, lowTo);
            // At a top radius of 0 these triangles would have no area.
            if (topRadius > 0f)
                builder.Triangle(up, highTo, highFrom);
        }
        return builder.Build("Cylinder");

        Vector3 Direction(int i)
        {
            (float sin, float cos) = MathF.SinCos(MathF.Tau * i / around);
            return new Vector3(cos, 0f, sin);
        }
    }

    private static void Bevel(MeshBuilder builder, Vector3 half, Vector3 inner)
    {
        ReadOnlySpan<int> sides = [-1, 1];
        foreach (int x in sides)
        {
            foreach (int y in sides)
            {
                // Here x and y are only a pair of signs: four pairs for three axes give the 12
                // edges.
                Edge(2, x, y);
                Edge(0, x, y);
                Edge(1, x, y);
                foreach (int z in sides)
                {
                    // The corner triangle joins the nearest corners of three shrunken faces. Each
                    // negative sign mirrors it, so an odd number of them needs the opposite order.
                    var s = new Vector3(x, y, z);
                    Vector3 a = Vector3.Scale(s, new Vector3(half.X, inner.Y, inner.Z));
                    Vector3 b = Vector3.Scale(s, new Vector3(inner.X, half.Y, inner.Z));
                    Vector3 c = Vector3.Scale(s, new Vector3(inner.X, inner.Y, half.Z));
                    if (x * y * z > 0)
                        builder.Triangle(a, b, c);
                    else
                        builder.Triangle(a, c, b);
                }
            }
        }

        // Adds the bevel along one axis, between the faces of the two other axes.
        void Edge(int along, int sideA, int sideB)
        {
            int axisA = (along + 1) % 3;
            int axisB = (along + 2) % 3;
            Vector3 a = default;
            Vector3 b = default;
            Vector3 length = default;
            // Point a lies on the rim of the face of axisA, and b on that of axisB. Equal signs
            // would turn the quad inwards, hence the reversal below.
            a[axisA] = sideA * half[axisA];
            a[axisB] = sideB * inner[axisB];
            b[axisA] = sideA * inner[axisA];
            b[axisB] = sideB * half[axisB];
            length[along] = inner[along];
            if (sideA * sideB > 0)
                builder.Quad(a - length, a + length, b + length, b - length, reverse: true);
            else
                builder.Quad(a - length, a + length, b + length, b - length);
        }
    }
}
