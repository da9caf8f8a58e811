/*
 * Classifies the graphics API, builds layer masks, finds shader passes, changes materials and
 * measures scene objects. TryGetPass keeps its results in the static _shaderPasses, whose keys are
 * compared by ShaderPassNameEqualityComparer. The overloads of ComputeWorldBounds lead from one
 * object to an array to a sequence of renderers, where the boxes are merged; ComputeObjectBounds
 * takes the same path after moving the object to the origin for a moment.
 */
namespace Zorvik.Graphics;

// Materials, layers and bounds of scene objects.
public abstract partial class GraphicsHelper
{
    public const string IgnoreReflectionLayer = "IgnoreReflection";
    public const string OnlyReflectionLayer = "OnlyReflection";
    public const string Layer3DUI = "3dUI";
    public const string CameraCubemapTag = "CubeMapCamera";

    /// <summary>
    /// Keyed by shader rather than material, so materials with the same shader share an entry.
    /// Failed searches are stored too, as negative numbers.
    /// </summary>
    private static readonly Dictionary<ShaderPassName, int> _shaderPasses = new(10, new ShaderPassNameEqualityComparer());

    private static string _dynamicMeshTag = "DynamicMesh";

    /// <summary>Whether a reflection probe is being drawn. No other reflection is drawn in the meantime.</summary>
    public static bool InsideReflectionRendering { get; set; }

    /// <summary>The tag of mesh filters whose meshes stay readable after <see cref="PreloadOnGPU"/>.</summary>
    public static string DynamicMeshTag
    {
        get => _dynamicMeshTag;
        set => _dynamicMeshTag = value;
    }

    /// <summary>
    /// Looked up once, when the class is initialised, unlike ReflectionCameraCullingMask, which
    /// finds its layers on each read.
    /// </summary>
    public static int Mask3DCamera { get; } = 1 << Layers.Find("Default");

    /// <summary>The layers that reflections show.</summary>
    public static int ReflectionCameraCullingMask => ~(BitOf(IgnoreReflectionLayer) | BitOf("UI") | BitOf("Minimap") | BitOf(Layer3DUI));

    public static bool Is3DCamera(Camera camera) => (camera.CullingMask & Mask3DCamera) != 0;

    public static bool IsOpenGLStyleAPI() => GraphicsCard.Api is GraphicsApi.OpenGlCore or GraphicsApi.OpenGlEs2 or GraphicsApi.OpenGlEs3;

    public static bool IsDirectXStyleAPI() => !IsOpenGLStyleAPI();

    /// <summary>
    /// This division cuts across the one above: Direct3D11 counts as old although it is DirectX
    /// style, so neither test can replace the other.
    /// </summary>
    public static bool IsOldGenerationAPI() => IsOpenGLStyleAPI() || GraphicsCard.Api == GraphicsApi.Direct3D11;

    public static bool IsNewGenerationAPI() => !IsOldGenerationAPI();

    /// <summary>Sets a keyword on a material, or globally if none is given.</summary>
    public static void SetKeyword(string keyword, bool value, Material? material = null) =>
        (material != null ? material.Keywords : Shader.GlobalKeywords)[keyword] = value;

    /// <summary>Returns the renderer's materials. Materials from loaded content are copied first, so that changes don't affect the content.</summary>
    public static Material?[]? GetInstantiatedMaterials(Renderer? renderer)
    {
        if (renderer == null)
            return null;
        Material?[] shared = renderer.SharedMaterials;
        // One stored asset among the slots is enough to switch to renderer.Materials for the whole
        // array. Otherwise the shared materials are returned, which other renderers may use as
        // well. Empty slots are ignored by the test.
        return Array.Exists(shared, static material => material != null && material.IsStoredAsset) ? renderer.Materials : shared;
    }

    public static bool TryGetPass(Material? material, string passName, out int pass)
    {
        pass = -1;
        if (material == null)
            return false;
        var key = new ShaderPassName(material.Shader.InstanceId, passName);
        // On a miss TryGetValue sets pass to 0, which would look like a valid pass, so the search
        // result has to overwrite it.
        if (!_shaderPasses.TryGetValue(key, out pass))
        {
            pass = material.FindPass(passName);
            _shaderPasses[key] = pass;
        }
        return pass >= 0;
    }

    /// <param name="shaderName">Changes only materials with this shader; a blank name changes all.</param>
    public static void ApplyRenderQueue(SceneObject gObject, int renderQueue, string? shaderName = null)
    {
        foreach (Renderer renderer in gObject.GetComponentsInChildren<Renderer>())
        {
            // These are the shared materials, so other renderers that use them get the new queue
            // too.
            foreach (Material? material in renderer.SharedMaterials)
                if (material != null && (string.IsNullOrWhiteSpace(shaderName) || material.Shader.Name == shaderName))
                    material.Queue = renderQueue;
        }
    }

    public static RenderTextureFormat GetCameraTextureFormat(CameraTextureFormat format) =>
        format switch
        {
            CameraTextureFormat.HDR_Medium => RenderTextureFormat.R11G11B10Float,
            CameraTextureFormat.HDR_Full => RenderTextureFormat.Rgba16,
            _ => RenderTextureFormat.Rgba8,
        };

    /// <summary>Uploads meshes to the graphics card now instead of when they are first visible.</summary>
    public static void PreloadOnGPU(SceneObject? objectToLoad, bool markNoLongerReadable)
    {
        if (objectToLoad == null)
            return;
        foreach (MeshFilter filter in objectToLoad.GetComponentsInChildren<MeshFilter>())
            if (filter.SharedMesh != null)
                filter.SharedMesh.Upload(markNoLongerReadable && filter.Tag != _dynamicMeshTag);
    }

    public static Bounds ComputeWorldBounds(IEnumerable<Renderer> renderers, Func<SceneObject, bool>? filter = null)
    {
        // Null means that no renderer has been counted yet. Starting from default bounds would
        // pull the origin into the result: a lone box from x = 4 to 6 would come out as 0 to 6. If
        // nothing is counted, the result is an empty box at the origin.
        Bounds? all = null;
        foreach (Renderer renderer in renderers)
        {
            // Without a filter this compares null with false, which is not equal, so the renderer
            // counts.
            if (filter?.Invoke(renderer.SceneObject) == false)
                continue;
            Bounds bounds = renderer.Bounds;
            if (all is { } some)
                bounds.Encapsulate(some);
            all = bounds;
        }
        return all ?? default;
    }

    public static Bounds ComputeWorldBounds(SceneObject[] objects, Func<SceneObject, bool>? filter = null) =>
        ComputeWorldBounds(objects.SelectMany(static part => part.GetComponentsInChildren<Renderer>()), filter);

    public static Bounds ComputeWorldBounds(SceneObject sceneObject, Func<SceneObject, bool>? filter = null) =>
        ComputeWorldBounds([sceneObject], filter);

    /// <summary>Returns the bounds of an object in its local space.</summary>
    public static Bounds ComputeObjectBounds(SceneObject sceneObject, Func<SceneObject, bool>? filter = null)
    {
        Transform transform = sceneObject.Transform;
        Vector3 position = transform.Position;
        Quaternion rotation = transform.Rotation;
        Vector3 scale = transform.LocalScale;
        // At the origin, unrotated and with a scale of one, the world bounds can serve as local
        // ones. The filter runs before the old pose is put back, so it must not rely on where the
        // object stands.
        transform.SetPositionAndRotation(Vector3.Zero, Quaternion.Identity);
        transform.LocalScale = Vector3.One;
        Bounds bounds = ComputeWorldBounds(sceneObject, filter);
        transform.LocalScale = scale;
        transform.SetPositionAndRotation(position, rotation);
        return bounds;
    }

    /// <summary>
    /// Turns a layer's index into its mask bit: index 5 gives 32.
    /// </summary>
    private static int BitOf(string layer) => 1 << Layers.Find(layer);
}

/// <summary>Identifies a pass of a shader by name.</summary>
public readonly record struct ShaderPassName(int ShaderInstanceId, string PassName);

public sealed class ShaderPassNameEqualityComparer : IEqualityComparer<ShaderPassName>
{
    public bool Equals(ShaderPassName x, ShaderPassName y) =>
        x.ShaderInstanceId == y.ShaderInstanceId && string.Equals(x.PassName, y.PassName);

    /// <summary>
    /// Uses the same two fields as Equals, so that equal keys get equal hashes, as the dictionary
    /// requires. PassName must not be null here.
    /// </summary>
    public int GetHashCode(ShaderPassName key) => key.ShaderInstanceId.GetHashCode() ^ key.PassName.GetHashCode();
}
