using Zorvik.Graphics;

namespace Zorvik.Racing.Rendering;

public sealed partial class VehicleProjectorManager
{
    private UpdatableMesh? _frontProjectorBlob;
    private UpdatableMesh? _backProjectorBlob;

    /// <summary>
    /// A mesh with the light that cars cast on the road, either in front of them or behind them. Contains one rectangle for each car.
    /// </summary>
    public sealed class UpdatableMesh(SceneObject sceneObject, Mesh mesh, bool front)
    {
        public SceneObject SceneObject { get; } = sceneObject;
        public Mesh Mesh { get; } = mesh;
        public Vector3[] OriginalVertices { get; } = mesh.Vertices;
        public Vector3[] Vertices { get; } = mesh.Vertices;
        public Color[] Colors { get; } = new Color[mesh.VertexCount];
        public bool Front { get; } = front;

        public void Upload()
        {
            Mesh.SetVertices(Vertices);
            Mesh.SetColors(Colors);
            Mesh.RecalculateBounds();
        }

        public void Destroy()
        {
            DestroyNow(Mesh);
            if (SceneObject != null)
                DestroyNow(SceneObject);
        }
    }

    private void CreateSceneObject(ref UpdatableMesh? blob, string name, Material material, bool front)
    {
        blob?.Destroy();
        blob = null;
        if (GenerateMesh(_projectors.Count) is not { } mesh)
            return;
        var shown = new SceneObject(name, typeof(MeshFilter), typeof(MeshRenderer))
        {
            Layer = Layers.Find(GraphicsHelper.IgnoreReflectionLayer),
        };
        shown.HideFlags = HideFlags.DontSave;
        shown.Tag = DontSave.TagName;
        shown.Transform.SetParent(Transform);
        shown.Transform.Position = Vector3.Zero;
        shown.GetComponent<MeshFilter>()!.SharedMesh = mesh;
        // If the quality settings don't let the player's car light the scenery, the light on the road is drawn twice to make it brighter.
        shown.GetComponent<MeshRenderer>()!.SharedMaterials = !front || AreLocalLightsSupported ? [material] : [material, material];
        shown.SetActive(false);
        blob = new UpdatableMesh(shown, mesh, front);
    }

    private static Mesh? GenerateMesh(int count)
    {
        if (count < 1)
            return null;
        Mesh one = GraphicsHelper.BuildQuadMesh(1, horizontal: true, createUv2: false);
        int[] corners = one.Triangles;
        var mesh = new Mesh("VehiclesProjectors")
        {
            Vertices = Repeat(one.Vertices, count),
            Uv = Repeat(one.Uv, count),
            Normals = Repeat(one.Normals, count),
            Triangles = [.. Enumerable.Range(0, count).SelectMany(car => corners.Select(corner => corner + car * one.VertexCount))],
        };
        DestroyNow(one);
        mesh.SetColors(new Color[mesh.VertexCount]);
        mesh.MarkDynamic();
        return mesh;

        static T[] Repeat<T>(T[] values, int count) => [.. Enumerable.Repeat(values, count).SelectMany(static all => all)];
    }
}
