namespace Zorvik.TrackNetwork;

/// <summary>
/// Renders the view from one position towards another, and counts the visible pixels of an object. The count is always 0 without a window.
/// </summary>
public sealed class VisibiltyRequest
{
    private const int Size = 512;

    private readonly Camera _camera;
    private readonly RenderTexture _renderTexture = new(Size, Size, depthBits: 24);

    public VisibiltyRequest()
    {
        var holder = new SceneObject("Camera") { HideFlags = HideFlags.HideInHierarchy | HideFlags.DontSave };
        _camera = holder.AddComponent<Camera>();
        _camera.Enabled = false;
        _camera.Clear = CameraClear.Color;
        _camera.BackgroundColor = Color.Clear;
        int layer = Layers.Find("IgnoreReflection");
        if (layer >= 0)
            _camera.CullingMask = ~(1 << layer);
        _camera.TargetTexture = _renderTexture;
    }

    public RenderTexture RenderTexture => _renderTexture;

    /// <summary>Creates a material for the objects to count, in a unique colour.</summary>
    public static Material CreateMark() => new(BuiltInShaders.Unlit) { Name = "Occludee", Color = new Color(1f, 0f, 1f) };

    public int Test(Vector3 sourcePosition, Vector3 targetPosition, MeshRenderer mesh)
    {
        Material?[] materials = mesh.SharedMaterials;
        Material mark = CreateMark();
        mesh.SharedMaterials = [mark];
        int count = CountMarked(sourcePosition, targetPosition, tilt: 0f);
        mesh.SharedMaterials = materials;
        EngineObject.DestroyNow(mark);
        return count;
    }

    /// <summary>Counts the pixels of all marked objects.</summary>
    /// <param name="tilt">The downward rotation of the view in degrees.</param>
    public int CountMarked(Vector3 sourcePosition, Vector3 targetPosition, float tilt)
    {
        Quaternion view = Quaternion.LookRotation((targetPosition - sourcePosition).Normalized) * Quaternion.AngleAxis(tilt, Vector3.Right);
        _camera.Transform.SetPositionAndRotation(sourcePosition, view);
        _camera.Render();
        Texture picture = _renderTexture.ReadBack();
        int count = 0;
        foreach (Color32 pixel in picture.GetPixels32())
            if (pixel is { R: > 250, G: < 5, B: > 250 })
                count++;
        EngineObject.DestroyNow(picture);
        return count;
    }

    public void Destroy()
    {
        EngineObject.DestroyNow(_camera.SceneObject);
        _renderTexture.Release();
    }
}
