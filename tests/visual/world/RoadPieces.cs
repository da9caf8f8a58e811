/*
 * Makes the models from which a block of road is put together, each a mesh extruded along z, with
 * x across the road and y up. Build calls one method per mesh, lets Template turn the result into
 * an object with lightmap coordinates, and assigns the objects to the numbered slots of a
 * BlockModels. Most meshes are cross-sections that Strip extends by one Step at a time. Parts that
 * belong together hang under one object, because a slot takes a single object.
 */
using Zorvik.Assets;
using Zorvik.Assets.Circuits;
using Zorvik.TrackNetwork;

namespace Zorvik.Visual.World;

/// <summary>The straight templates of a block: road, kerb, grass, guard rail, fence and trees.</summary>
internal sealed class RoadPieces(CircuitMaterials materials, Transform templates, float length)
{
    /// <summary>
    /// Metres of template per whole lightmap. A vertex at x = 2, z = 32 with row 60 lands at (0.25,
    /// 0.48).
    /// </summary>
    private const float LightScale = 128f;
    /// <summary>
    /// Length of a segment in metres. The loops start a segment whenever z is below length, so a
    /// length of 5 would give a mesh of 6 metres. Colliders use double steps and need a multiple of
    /// 4 to end exactly.
    /// </summary>
    private const float Step = 2f;
    private const float Kerb = 1.1f;
    private const float HalfRoad = TrackMaking.TemplateHalfRoad;
    private const float Side = TrackMaking.TemplateSide;

    /// <param name="isDriven">Whether road and grass get colliders for cars.</param>
    /// <param name="hasTrees">Whether the blocks include trees. Otherwise the caller adds them.</param>
    public BlockModels Build(bool isDriven = false, bool hasTrees = true)
    {
        var pieces = new BlockModels();
        SceneObject road = Template("ROAD", Surface(), materials.Road, 0f);
        // The kerbs have another material, so they are an object of their own, but move with the
        // road.
        Template("ROAD_KERBS", Kerbs(), materials.Matt, 90f).Transform.SetParent(road.Transform);
        SceneObject side = Template("RAIL", Rail(), materials.Glossy, 60f);
        SceneObject verge = Template("SCALE_ROADSIDE", Verge(), materials.Land, HalfRoad);
        Template("FENCE", Fence(), materials.Fence, 62f).Transform.SetParent(side.Transform);
        Template("BANK", Bank(), materials.Land, HalfRoad + Side).Transform.SetParent(side.Transform);
        // Without trees the condition fails at once and the loop doesn't run.
        for (int i = 0; hasTrees && i < 2; i++)
        {
            SceneObject planted = Tree(i);
            planted.Transform.SetParent(side.Transform);
            planted.Transform.Position = new Vector3(5f + i * 3.5f, -0.3f, 6f + i * 11f);
        }
        if (isDriven)
        {
            // One flat collider covers the road and both kerbs, so the raised kerb profile is only
            // visible and can't be felt.
            AddCollider(road, "ROAD_COL", -HalfRoad - Kerb, HalfRoad + Kerb, TrackSurface.Asphalt);
            // The verge starts at x = 0, its inner edge, unlike the road, which is centred on 0.
            AddCollider(verge, "SCALE_ROADSIDE_COL", 0f, Side, TrackSurface.Grass);
        }
        // Slots 1 and 4 share one verge and slots 2 and 5 one rail, so a change to either object
        // affects both slots. Slot 3 gets nothing here.
        foreach ((int slot, SceneObject piece) in new[] { (0, road), (1, verge), (2, side), (4, verge), (5, side) })
            pieces.SetSceneObject(slot, new AssetRef<SceneObject>(piece));
        return pieces;
    }

    /// <summary>Makes a tree: kind 0 is a fir, 1 a deciduous tree.</summary>
    public SceneObject Tree(int kind)
    {
        var tree = new MeshBuilder();
        // The seed is fixed for each kind, so a tree looks the same in every run.
        new Plants(new Landscape()).Add(tree, kind == 0 ? Plant.Fir : Plant.Leafy, Vector3.Zero, new Random(5 + kind));
        return Template("TREE_LOCKY", tree.Build("Tree"), materials.Matt, 68f + kind * 8f);
    }

    /// <param name="row">The template's offset in the block's lightmap, in metres. Templates must not overlap there.</param>
    private SceneObject Template(string name, Mesh mesh, Material material, float row)
    {
        var thing = new SceneObject(name, typeof(MeshFilter), typeof(MeshRenderer));
        thing.Transform.SetParent(templates);
        // Lays the mesh out flat by z and x and ignores the height, so points above each other
        // share a place in the lightmap. The row keeps different templates apart.
        mesh.Uv2 = [.. mesh.Vertices.Select(place => new Vector2(place.Z, place.X + row) / LightScale)];
        thing.GetComponent<MeshFilter>()!.SharedMesh = mesh;
        thing.GetComponent<MeshRenderer>()!.SharedMaterial = material;
        return thing;
    }

    /// <summary>
    /// Adds a flat strip from left to right, in the piece's own space. The kind of surface is
    /// attached as the renderer's material.
    /// </summary>
    private void AddCollider(SceneObject piece, string name, float left, float right, TrackSurface surface)
    {
        var mesh = new MeshBuilder();
        // A flat strip needs no fine division, so its quads are twice as long as a segment.
        for (float z = 0f; z < length; z += 2f * Step)
            mesh.Quad(new(left, 0f, z), new(left, 0f, z + 2f * Step), new(right, 0f, z + 2f * Step), new(right, 0f, z));
        var touched = new SceneObject(name, typeof(MeshFilter), typeof(MeshRenderer));
        touched.Transform.SetParent(piece.Transform, keepWorldPlace: false);
        touched.GetComponent<MeshFilter>()!.SharedMesh = mesh.Build(name);
        touched.GetComponent<MeshRenderer>()!.SharedMaterial = surface.ToMaterial();
        touched.AddComponent<MeshCollider>().Mesh = touched.GetComponent<MeshFilter>()!.SharedMesh;
    }

    private Mesh Surface()
    {
        // Inner edge of the white line. The paint covers 0.3 to 0.12 metres from the road's edge,
        // with asphalt outside it.
        const float line = HalfRoad - 0.3f;
        const float width = 0.18f;
        var mesh = new MeshBuilder();
        for (float z = 0f; z < length; z += Step)
        {
            Strip(mesh, z, Palette.Asphalt, (-HalfRoad, 0f), (-line - width, 0f));
            Strip(mesh, z, Palette.Paper, (-line - width, 0f), (-line, 0f));
            Strip(mesh, z, Palette.Asphalt, (-line, 0f), (0f, 0f), (line, 0f));
            Strip(mesh, z, Palette.Paper, (line, 0f), (line + width, 0f));
            Strip(mesh, z, Palette.Asphalt, (line + width, 0f), (HalfRoad, 0f));
        }
        return mesh.Build("Surface");
    }

    private Mesh Kerbs()
    {
        var mesh = new MeshBuilder();
        for (float z = 0f; z < length; z += Step)
        {
            // Changes colour with every segment: red at z = 0, white at 2, red again at 4. Blocks
            // continue the pattern only if their length is a multiple of 4.
            Color color = z % (2f * Step) < Step ? Palette.Signal : Palette.Paper;
            // The last point drops straight down to -0.1 and closes the outer side, so that no gap
            // shows above the grass.
            Strip(mesh, z, color, (HalfRoad, 0f), (HalfRoad + 0.3f, 0.07f), (HalfRoad + Kerb, 0.09f), (HalfRoad + Kerb, -0.1f));
            // The mirrored kerb lists its points in reverse, because Strip expects them from left
            // to right.
            Strip(mesh, z, color, (-HalfRoad - Kerb, -0.1f), (-HalfRoad - Kerb, 0.09f), (-HalfRoad - 0.3f, 0.07f), (-HalfRoad, 0f));
        }
        return mesh.Build("Kerbs");
    }

    private Mesh Verge()
    {
        var mesh = new MeshBuilder();
        Color mown = Color.Lerp(Palette.Grass, Palette.Leaf, 0.35f);
        // Two shades, one for each half, give mowing stripes when blocks follow one another.
        for (float z = 0f; z < length; z += Step)
            Strip(mesh, z, z < length / 2f ? Palette.Grass : mown, (0f, 0f), (Side / 2f, -0.05f), (Side, 0f));
        return mesh.Build("Verge");
    }

    /// <summary>Makes a guard rail: two corrugated beams on posts.</summary>
    private Mesh Rail()
    {
        var mesh = new MeshBuilder();
        Color steel = Color.FromHex(0xB9C0C8);
        for (float z = 0f; z < length; z += Step)
        {
            // The beams reach from 0.3 to 0.64 and from 0.72 to 1.06 metres.
            foreach (float low in new[] { 0.3f, 0.72f })
            {
                (float, float)[] front =
                [
                    (0f, low),
                    (0.07f, low + 0.06f),
                    (0.07f, low + 0.12f),
                    (0.01f, low + 0.17f),
                    (0.07f, low + 0.22f),
                    (0.07f, low + 0.28f),
                    (0f, low + 0.34f),
                ];
                // Subtracting the depth makes the ridges bulge towards the road, at smaller x. The
                // points run upwards, which turns the faces to the road.
                Strip(mesh, z, steel, [.. front.Select(static at => (0.2f - at.Item1, at.Item2))]);
                // The back lies 2 centimetres behind the front. Its points run downwards, so its
                // faces look away from the road.
                Strip(mesh, z, Palette.Stone, [.. front.Reverse().Select(static at => (0.22f - at.Item1, at.Item2))]);
            }
        }
        mesh.Color = Color.FromHex(0x7B828C);
        for (float z = 1f; z < length; z += 2f * Step)
            mesh.Add(Shapes.Box(0.14f, 1.5f, 0.14f), Matrix4x4.Translate(new Vector3(0.32f, 0.35f, z)));
        // These posts stand at x = 0.9, in the plane of the fence. They are part of this mesh
        // because the fence has a material of its own.
        for (float z = 3f; z < length; z += 2f * Step)
            mesh.Add(Shapes.Box(0.09f, 3.9f, 0.09f), Matrix4x4.Translate(new Vector3(0.9f, 1.6f, z)));
        return mesh.Build("Rail");
    }

    private Mesh Fence()
    {
        var mesh = new MeshBuilder { Color = Color.White };
        for (float z = 0f; z < length; z += Step)
        {
            // Faces are visible from one side, so the fence is made twice. Each side needs its own
            // vertices, because the normals differ.
            foreach (bool isBack in new[] { false, true })
            {
                int first = mesh.VertexCount;
                for (int i = 0; i < 4; i++)
                {
                    // The corners go around the panel: bottom, top, then top and bottom one step
                    // further. Texture coordinates are in metres, so the pattern continues from
                    // panel to panel.
                    float high = i is 1 or 2 ? 3.5f : 0.2f;
                    float far = i is 2 or 3 ? z + Step : z;
                    mesh.Add(new Vector3(0.9f, high, far), isBack ? Vector3.Right : Vector3.Left, new Vector2(far, high));
                }
                // The opposite corner order turns these faces away from the road.
                if (isBack)
                    mesh.Face(first, first + 1, first + 2).Face(first, first + 2, first + 3);
                else
                    mesh.Face(first, first + 2, first + 1).Face(first, first + 3, first + 2);
            }
        }
        return mesh.Build("Fence");
    }

    /// <summary>Makes the grass behind the guard rail, up to the terrain.</summary>
    private Mesh Bank()
    {
        var mesh = new MeshBuilder();
        for (float z = 0f; z < length; z += Step)
            Strip(mesh, z, Palette.Grass, (0f, 0f), (5f, 0f), (9f, -0.6f), (14f, -4f));
        return mesh.Build("Bank");
    }

    /// <summary>Adds one segment of a strip. The cross-section runs from left to right, so that the faces are visible from above.</summary>
    private void Strip(MeshBuilder mesh, float z, Color color, params (float X, float Y)[] profile)
    {
        // Metres of surface per repeat of the texture.
        const float picture = 8f;
        mesh.Color = color;
        // Every pair of neighbouring points makes one quad; a profile with a single point adds
        // nothing.
        for (int i = 0; i + 1 < profile.Length; i++)
        {
            (float left, float low) = profile[i];
            (float right, float high) = profile[i + 1];
            // At right angles to the piece of the profile, on its left: a level piece gives (0, 1,
            // 0), one that drops straight down gives (1, 0, 0).
            Vector3 normal = new Vector3(low - high, right - left, 0f).Normalized;
            // Pieces don't share vertices, so each keeps its own normal and the edges of the
            // profile stay sharp.
            int first = mesh.Add(new(left, low, z), normal, new Vector2(left, z) / picture);
            mesh.Add(new(left, low, z + Step), normal, new Vector2(left, z + Step) / picture);
            mesh.Add(new(right, high, z + Step), normal, new Vector2(right, z + Step) / picture);
            mesh.Add(new(right, high, z), normal, new Vector2(right, z) / picture);
            mesh.Face(first, first + 1, first + 2).Face(first, first + 2, first + 3);
        }
    }
}
