/*
 * Creates the sector posts and makes them available by road type. Build makes one mesh and one
 * material, places them on both sides, and stores the posts in a bundle. The collection, which
 * RaceLevel loads, refers to that bundle by its path.
 */
using Zorvik.Assets.Circuits;

namespace Zorvik.Assets.Race;

/// <summary>Posts beside the road at the end of each sector. The start line has a gantry instead.</summary>
internal sealed class TimingPosts : ContentPiece
{
    public const string Collection = "Race/Timing posts";

    /// <summary>
    /// Used both to store the bundle and to refer to it in the collection, so the two can't differ.
    /// </summary>
    private const string Path = "Race/Markers/Circuit";

    // In metres. BesideEdge is measured from a line one metre inside the road's edge, so the posts stand 2.2 m outside the road.
    private const float BesideEdge = 3.2f;
    private const float Height = 2.6f;
    private const float BoardWidth = 0.62f;
    private const float BoardHeight = 1.5f;

    public override void Build(ContentOutput content)
    {
        var posts = new SceneObject("Timing posts");
        var sides = posts.GetOrAdd<RaceMarkerMeshSides>();
        Mesh post = MakePost();
        Material paint = MakePaint();
        sides._left = MakeSide(-1f);
        sides._right = MakeSide(1f);
        content.Bundle(Path, content.Data<RaceMarkerGraphics>("Circuit", graphics => graphics._raceCheckpointTemplate = posts));
        // The list has one entry for each RoadType, in the order of the enum's values. Road types
        // other than Circuit get an empty path, which keeps the positions of the list aligned.
        content.Resource(
            Collection,
            content.Data<RaceMarkerGraphicsCollection>("Timing posts", static all =>
                all._graphicsAssetBundlePaths = [.. Enum.GetValues<RoadType>().Select(static road => road == RoadType.Circuit ? Path : "")]
            )
        );

        // The side is -1 or 1 and only moves the post to x = -3.2 or 3.2. The mesh isn't turned,
        // so both boards face the same way.
        SceneObject MakeSide(float side)
        {
            SceneObject edge = posts.Child(side < 0f ? "Left" : "Right");
            edge.Child("Post", new Vector3(side * BesideEdge, 0f, 0f)).WithMesh(post, paint);
            return edge;
        }
    }

    /// <summary>Builds a post with a board that has three coloured stripes.</summary>
    private static Mesh MakePost()
    {
        var mesh = new MeshBuilder { Color = Palette.Night };
        // The post is 3.2 m high with its centre at 1 m, so it reaches from 0.6 m below the ground
        // to 2.6 m above it. The buried part closes gaps where the ground beside the road is
        // lower.
        mesh.Add(Shapes.Box(0.12f, Height + 0.6f, 0.12f, 0.02f), Matrix4x4.Translate(new Vector3(0f, (Height - 0.6f) * 0.5f, 0.08f)));
        mesh.Add(
            Shapes.Box(BoardWidth + 0.1f, BoardHeight + 0.1f, 0.08f, 0.02f),
            Matrix4x4.Translate(new Vector3(0f, Height - BoardHeight * 0.5f, 0f))
        );
        Color[] stripes = [Palette.Sun, Palette.Paper, Palette.Signal];
        for (int i = 0; i < stripes.Length; i++)
        {
            mesh.Color = stripes[i];
            // Each stripe is 1.5 / 3 - 0.04 = 0.46 m high, with centres at 2.35, 1.85 and 1.35 m
            // from top to bottom. The offset of -0.045 lets the stripes stand out 2 cm from the
            // board, so the surfaces don't flicker.
            mesh.Add(
                Shapes.Box(BoardWidth, BoardHeight / stripes.Length - 0.04f, 0.03f),
                Matrix4x4.Translate(new Vector3(0f, Height - BoardHeight * (i + 0.5f) / stripes.Length, -0.045f))
            );
        }
        return mesh.Build("Timing post");
    }

    private static Material MakePaint()
    {
        var paint = new Material(BuiltInShaders.Surface) { Name = "Timing post" };
        paint.SetFloat("_Gloss", 0.5f);
        paint.SetFloat("_Shine", 0.2f);
        return paint;
    }
}
