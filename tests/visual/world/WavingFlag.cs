/*
 * Builds a flag from code and lets it wave by moving its bones. Build lines up the bones,
 * MakeCloth binds a grid of vertices to them, and the cloth and its pole are merged under one
 * root. The Wind component then moves the same bones in each frame. It must not act before the
 * mesh is made, because the bind poses record the bones' resting positions.
 */
namespace Zorvik.Visual.World;

/// <summary>A cloth that is moved by a row of bones, merged with its pole.</summary>
public sealed class WavingFlag : VisualScene
{
    private const int Bones = 7;
    private const int Rows = 8;
    private const float Length = 3f;
    private const float Height = 1.8f;
    private const float PoleHeight = 4f;

    public override string Shows => "a flag that waves in the wind, in one mesh with its pole";

    public override void Build()
    {
        AddCamera(new Vector3(1.4f, 2.8f, -6f), new Vector3(1.4f, 2.6f, 0f));
        Add("Ground", Shapes.Box(12f, 0.2f, 12f), Paint(new Color(0.3f, 0.42f, 0.3f)), new Vector3(0f, -0.1f, 0f));
        var root = new SceneObject("Flag");
        Transform[] bones =
        [
            .. Enumerable
                .Range(0, Bones)
                .Select(i =>
                {
                    Transform bone = new SceneObject($"Bone {i}").Transform;
                    // Seven bones have six gaps, so they are 0.5 m apart, from the pole at 0 to
                    // the free end at 3, halfway down the cloth.
                    bone.Position = new Vector3(Length * i / (Bones - 1), PoleHeight - Height * 0.5f, 0f);
                    return bone;
                }),
        ];
        Material cloth = Paint(new Color(0.93f, 0.26f, 0.18f), gloss: 0.1f, shine: 0f);
        var flag = new SceneObject("Cloth").AddComponent<SkinnedMeshRenderer>();
        flag.SharedMaterial = cloth;
        flag.Bones = bones;
        flag.RootBone = bones[0];
        flag.SharedMesh = MakeCloth(bones);
        // The pole is 0.1 m wide and shifted by half of that, so its side touches the cloth's edge
        // at X = 0.
        SceneObject pole = Add("Pole", Shapes.Box(0.1f, PoleHeight, 0.1f), cloth, new Vector3(-0.05f, PoleHeight * 0.5f, 0f));
        new TrackCommon.MergeMeshesOperation(root, [flag.SceneObject, pole]).Merge();
        root.AddComponent<Wind>().Bones = bones;
    }

    /// <summary>Makes a double-sided cloth. Vertices between two bones follow both.</summary>
    private static Mesh MakeCloth(Transform[] bones)
    {
        var vertices = new List<Vector3>();
        var normals = new List<Vector3>();
        var weights = new List<BoneWeight>();
        var triangles = new List<int>();
        // Four columns per gap between bones make 24, and thus 25 by 9 vertices for each side.
        const int columns = (Bones - 1) * 4;
        foreach (float side in new[] { -1f, 1f })
        {
            // Each side has its own vertices, because their normals are opposite. The second
            // side's triangles must count from here.
            int first = vertices.Count;
            for (int column = 0; column <= columns; column++)
            {
                float at = column / 4f;
                // The last column is at 6 and would need a bone after the last one. Limited to
                // bone 5, it gets a weight of 0 there and 1 for bone 6. Column 10 is at 2.5 and
                // follows bones 2 and 3 by half each.
                int bone = Math.Min((int)at, Bones - 2);
                for (int row = 0; row <= Rows; row++)
                {
                    vertices.Add(new Vector3(Length * column / columns, PoleHeight - Height * row / Rows, 0f));
                    normals.Add(new Vector3(0f, 0f, side));
                    weights.Add(
                        new BoneWeight
                        {
                            Bone0 = bone,
                            Weight0 = 1f - (at - bone),
                            Bone1 = bone + 1,
                            Weight1 = at - bone,
                        }
                    );
                    // The last column and row only close the squares before them and begin none.
                    if (column == columns || row == Rows)
                        continue;
                    // Vertices are stored column by column: on the first side, column 2 and row 3
                    // give 21, and its neighbour in the next column is 30.
                    int corner = first + column * (Rows + 1) + row;
                    int next = corner + Rows + 1;
                    // The two sides list their corners in opposite directions, so that each faces
                    // the way of its normal.
                    triangles.AddRange(
                        side < 0f
                            ? [corner, next, next + 1, corner, next + 1, corner + 1]
                            : [corner, next + 1, next, corner, corner + 1, next + 1]
                    );
                }
            }
        }
        var mesh = new Mesh("Cloth")
        {
            Vertices = [.. vertices],
            Normals = [.. normals],
            BoneWeights = [.. weights],
            BindPoses = [.. bones.Select(static bone => bone.WorldToLocal)],
        };
        mesh.SetTriangles([.. triangles], 0);
        mesh.RecalculateBounds();
        return mesh;
    }

    private sealed class Wind : Component
    {
        public Transform[] Bones { get; set; } = [];

        protected override void OnFrame()
        {
            // Bone 0 is left out, so the cloth stays fixed to the pole.
            for (int i = 1; i < Bones.Length; i++)
            {
                // Each bone lags 0.9 radians behind the one before, so the wave runs from the pole
                // to the free end. The swing grows with the index, up to 0.54 m at bone 6.
                float phase = Clock.GameTime * 5f - i * 0.9f;
                float swing = 0.09f * i;
                Bones[i].Position = Bones[i].Position with { Z = MathF.Sin(phase) * swing };
                // The turn is a quarter wave apart from the shift: it is largest as the bone
                // passes the middle and zero where the bone is furthest out.
                Bones[i].LocalEulerAngles = new Vector3(0f, MathF.Cos(phase) * 24f, 0f);
            }
        }
    }
}
