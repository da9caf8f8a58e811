namespace Zorvik.TrackNetwork;

/// <summary>Looks from one place to another and counts how much of a thing there is to be seen.</summary>
public sealed class VisibiltyRequest
{
    private const int Size = 512;

    private readonly Camera _camera;
    private readonly RenderTexture _renderTexture = new(Size, Size, depthBits: 24);
    private readonly Material _white = new(BuiltInShaders.Unlit) { Color = Color.White };
    private readonly Material _black = new(BuiltInShaders.Unlit) { Color = Color.Black };

    public VisibiltyRequest()
    {
        var holder = new SceneObject("Camera") { HideFlags = HideFlags.HideInHierarchy | HideFlags.DontSave };
        _camera = holder.AddComponent<Camera>();
        (_camera.Enabled, _camera.Clear, _camera.BackgroundColor) = (false, CameraClear.Color, Color.Clear);
        if (Layers.Find("IgnoreReflection") is >= 0 and var layer) _camera.CullingMask = ~(1 << layer);
        _camera.TargetTexture = _renderTexture;
    }

    public RenderTexture RenderTexture => _renderTexture;

    /// <summary>Draws the thing white, then black: only the pixels that show it change.</summary>
    public int Test(Vector3 sourcePosition, Vector3 targetPosition, MeshRenderer mesh)
    {
        _camera.Transform.SetPositionAndRotation(sourcePosition, Quaternion.LookRotation((targetPosition - sourcePosition).Normalized));
        Material?[] materials = mesh.SharedMaterials;
        Color32[] white = Draw(mesh, _white), black = Draw(mesh, _black);
        mesh.SharedMaterials = materials;
        int count = 0;
        for (int i = 0; i < white.Length; i++)
            if (white[i].R != black[i].R) count++;
        return count;
    }

    public void Destroy()
    {
        EngineObject.Destroy(_camera.SceneObject);
        _renderTexture.Release();
    }

    private Color32[] Draw(MeshRenderer mesh, Material material)
    {
        mesh.SharedMaterials = [material];
        _camera.Render();
        return _renderTexture.ReadBack().GetPixels32();
    }
}
