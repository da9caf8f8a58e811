using Zorvik.Assets.Startup;
using Zorvik.Assets.Ui;
using Zorvik.UI;

namespace Zorvik.Assets;

/// <summary>What the player sees first: a car on the starting grid, in the late sun.</summary>
internal sealed class Opening : ContentPiece
{
    private const float RoadHalf = 7f, Length = 320f;

    public override void Build(ContentOutput content)
    {
        SceneObject root = LevelRoot.Make<RaceDebug>("TestDrive");
        var sun = new SceneObject("Daylight", typeof(Light), typeof(Daylight));
        sun.Transform.Rotation = Quaternion.Euler(38f, 72f, 0f);

        var eye = new SceneObject("Main camera", typeof(Camera), typeof(SunShadows)) { Tag = Camera.MainTag };
        eye.Transform.Position = new Vector3(-3.9f, 1.25f, 5.6f);
        eye.Transform.LookAt(new Vector3(0.9f, 0.72f, -1.2f));
        eye.GetComponent<Camera>()!.FieldOfView = 48f;

        Ground(root);
        Grid(root);
        Stands(root);
        Put(root, "Car", SingleSeater.Body(Palette.Signal, Palette.Paper), 0.75f, 0.3f, new Vector3(0f, 0f, 0f));
        Put(root, "Rival", SingleSeater.Body(Palette.Sea, Palette.Sun), 0.75f, 0.3f, new Vector3(3.8f, 0f, -8f));
        Put(root, "Rival", SingleSeater.Body(Palette.Plum, Palette.Paper), 0.75f, 0.3f, new Vector3(0f, 0f, -16f));
        sun.Transform.SetParent(root.Transform, keepWorldPlace: true);
        eye.Transform.SetParent(root.Transform, keepWorldPlace: true);
        UiKit.Box(LevelRoot.Screen(root), "Menus").SceneObject.AddComponent<RaceUIFlowManager>();
        content.Scene("TestDrive", root);
    }

    private static void Ground(SceneObject root)
    {
        MeshBuilder meadow = new MeshBuilder { Color = Palette.Grass }.Add(Shapes.Plane(900f, 900f), Matrix4x4.Identity);
        Put(root, "Meadow", meadow, 0.2f, 0f, new Vector3(0f, -0.05f, 0f));
        MeshBuilder road = new MeshBuilder { Color = Palette.Asphalt }.Add(Shapes.Plane(RoadHalf * 2f, Length), Matrix4x4.Identity);
        Put(root, "Road", road, 0.1f, 0.08f);

        var kerbs = new MeshBuilder();
        int stripe = 0;
        for (float z = -Length / 2f; z < Length / 2f; z += 2f)
        {
            kerbs.Color = stripe++ % 2 == 0 ? Palette.Signal : Palette.Paper;
            foreach (float x in (ReadOnlySpan<float>)[-RoadHalf - 0.5f, RoadHalf + 0.5f])
                kerbs.Add(Shapes.Box(1f, 0.12f, 2f), Matrix4x4.Translate(new Vector3(x, 0f, z + 1f)));
        }
        Put(root, "Kerbs", kerbs, 0.3f, 0.1f);
    }

    private static void Grid(SceneObject root)
    {
        var paint = new MeshBuilder { Color = Palette.Paper };
        for (int place = 0; place < 8; place++)
        {
            var front = new Vector3(place % 2 * 3.8f, 0.012f, 3.1f - place * 8f);
            paint.Add(Shapes.Plane(2.6f, 0.16f), Matrix4x4.Translate(front));
            foreach (float x in (ReadOnlySpan<float>)[-1.22f, 1.22f])
                paint.Add(Shapes.Plane(0.16f, 1.2f), Matrix4x4.Translate(front + new Vector3(x, 0f, -0.6f)));
        }
        Put(root, "Grid", paint, 0.2f, 0.05f);
    }

    private static void Stands(SceneObject root)
    {
        var steps = new MeshBuilder();
        var crowd = new MeshBuilder();
        Color[] shirts = [Palette.Signal, Palette.Sun, Palette.Sea, Palette.Paper, Palette.Plum, Palette.Night];
        var random = new Random(5);
        for (int row = 0; row < 7; row++)
        {
            float x = RoadHalf + 9f + row * 1.3f, y = 1.2f + row * 0.8f;
            steps.Color = row % 2 == 0 ? Palette.Stone : Palette.Paper;
            steps.Add(Shapes.Box(1.3f, y, 90f), Matrix4x4.Translate(new Vector3(x, y / 2f, -30f)));
            for (float z = -73f; z < 13f; z += 0.8f + random.NextSingle() * 0.7f)
            {
                crowd.Color = shirts[random.Next(shirts.Length)];
                crowd.Add(Shapes.Box(0.4f, 0.75f, 0.45f, 0.08f), Matrix4x4.Translate(new Vector3(x, y + 0.37f, z)));
            }
        }
        steps.Color = Palette.Night;
        var roof = Matrix4x4.Compose(new Vector3(RoadHalf + 13f, 11f, -30f), Quaternion.Euler(0f, 0f, 6f), Vector3.One);
        steps.Add(Shapes.Box(11f, 0.3f, 92f), roof);
        for (float z = -70f; z < 14f; z += 16f)
            steps.Add(Shapes.Box(0.3f, 11f, 0.3f), Matrix4x4.Translate(new Vector3(RoadHalf + 18f, 5.5f, z)));
        steps.Color = Palette.Signal;
        foreach (float x in (ReadOnlySpan<float>)[-RoadHalf - 2f, RoadHalf + 2f])
            steps.Add(Shapes.Box(0.3f, 1f, Length), Matrix4x4.Translate(new Vector3(x, 0.5f, 0f)));
        Put(root, "Stands", steps, 0.2f, 0.08f);
        Put(root, "Crowd", crowd, 0.1f, 0f);

        var trees = new MeshBuilder();
        for (int i = 0; i < 60; i++)
        {
            var place = new Vector3(-RoadHalf - 14f - random.NextSingle() * 40f, 0f, -150f + i * 4.5f);
            trees.Color = Color.Lerp(Palette.Leaf, Palette.Night, random.NextSingle() * 0.35f);
            float height = 5f + random.NextSingle() * 5f;
            trees.Add(Shapes.Cylinder(2.2f, height, 7, 0.1f, smooth: false), Matrix4x4.Translate(place + Vector3.Up * (height / 2f + 1f)));
        }
        Put(root, "Trees", trees, 0.1f, 0f);
    }

    private static void Put(SceneObject root, string name, MeshBuilder shape, float gloss, float shine, Vector3 place = default)
    {
        var material = new Material(BuiltInShaders.Surface) { Name = name };
        material.SetFloat("_Gloss", gloss);
        material.SetFloat("_Shine", shine);
        var thing = new SceneObject(name, typeof(MeshFilter), typeof(MeshRenderer));
        thing.Transform.SetParent(root.Transform, keepWorldPlace: false);
        thing.Transform.LocalPosition = place;
        thing.GetComponent<MeshFilter>()!.SharedMesh = shape.Build(name);
        thing.GetComponent<MeshRenderer>()!.SharedMaterial = material;
    }
}
