namespace Zorvik.Benchmarks;

/// <summary>Measures cloning a template with 100 objects and 300 components, including activation, and loading it.</summary>
public sealed class CloneTemplate : IMeasurement
{
    private sealed class Part : Component
    {
        [Authored]
        internal float Mass = 1f;

        [Authored]
        internal int Level = 3;

        [Authored]
        internal string Label = "part";

        [Authored]
        internal Vector3 Offset = Vector3.Up;

        [Authored]
        internal Color Paint = Color.Red;

        [Authored]
        internal Transform? Mount;

        [Authored]
        internal SceneObject? Root;

        [Authored]
        internal List<Part> Neighbours = [];
        internal float Heat;

        protected override void OnWake() => Heat = 20f;

        protected override void OnFrame() => Heat += Mass;
    }

    public IEnumerable<Figure> Measure()
    {
        var root = new SceneObject("template");
        root.SetActive(false);
        for (int i = 0; i < 99; i++)
        {
            var child = new SceneObject($"child {i}");
            child.Transform.SetParent(i % 10 == 0 ? root.Transform : root.Transform.GetChild(i / 10), keepWorldPlace: false);
        }
        foreach (Transform at in root.GetComponentsInChildren<Transform>(includeInactive: true))
        {
            for (int i = 0; i < 3; i++)
            {
                Part part = at.SceneObject.AddComponent<Part>();
                part.Mount = at.Parent;
                part.Root = root;
                part.Neighbours.AddRange(at.SceneObject.GetComponents<Part>());
            }
        }
        root.SetActive(true);

        yield return new Figure(
            "clone a template of 100 objects and 300 components",
            Measuring.Milliseconds(() => EngineObject.Clone(root)),
            "ms"
        );
        var writer = new BundleWriter("template");
        writer.Add("template", root);
        byte[] content = writer.Write();
        yield return new Figure(
            "load that template from a bundle",
            Measuring.Milliseconds(() => ContentBundle.Open(content)!.Load<SceneObject>("template")),
            "ms"
        );
        yield return new Figure("allocated by that clone", Measuring.AllocatedBytes(() => EngineObject.Clone(root)), "bytes");
    }
}
