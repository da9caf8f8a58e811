namespace Engine;

/// <summary>A render target: textures for colour and depth, or the screen if both are null. Cube textures have six faces.</summary>
internal readonly record struct DrawTarget(RenderTexture? Color, RenderTexture? Depth, int Face = 0)
{
    public bool IsScreen => Color is null && Depth is null;
    public int Width => (Color ?? Depth)?.Width ?? Screen.Width;
    public int Height => (Color ?? Depth)?.Height ?? Screen.Height;

    public static DrawTarget Of(RenderTexture? texture, int face = 0)
    {
        if (texture is null)
            return default;
        if (texture.Description.IsDepthOnly)
            return new DrawTarget(null, texture, face);
        return new DrawTarget(texture, texture.DepthBits > 0 ? texture : null, face);
    }
}

/// <summary>A draw call: one part of a mesh with one pass of a material, at a position in the world.</summary>
internal struct DrawCall
{
    public Mesh Mesh;
    public Material Material;

    /// <summary>The material's shader or its replacement.</summary>
    public Shader Shader;
    public PropertyBlock? Block;
    public Matrix4x4 World;
    public int SubMesh;
    public int Pass;

    /// <summary>The simplification step of the mesh for distant scenery; 0 for the full mesh.</summary>
    public int DistantMeshStep;
}

/// <summary>The interface to the graphics card. Without a window, <see cref="RecordingDevice"/> records the draw calls instead.</summary>
internal abstract class GraphicsDevice
{
    public static GraphicsDevice Current { get; set; } = new RecordingDevice();

    public abstract void BeginFrame();
    public abstract void Present();

    /// <summary>Starts the execution of all commands sent so far, without waiting for its end.</summary>
    public abstract void StartDrawing();

    /// <summary>Waits until everything is drawn.</summary>
    public abstract void Finish();

    public abstract void SetTarget(in DrawTarget target, int x, int y, int width, int height);
    public abstract void Clear(bool color, bool depth, Color value, float depthValue);
    public abstract void Draw(in DrawCall call);

    /// <summary>Copies the depths of a texture of any size into an area of the current target.</summary>
    public abstract void CopyDepths(RenderTexture from, int x, int y, int width, int height);

    /// <summary>Reads pixels, with the rows from bottom to top. Null as the source means the screen.</summary>
    public abstract void Read(RenderTexture? source, int x, int y, int width, int height, Span<Color32> pixels);

    public abstract void Upload(Mesh mesh);
    public abstract void Upload(Texture texture);
    public abstract void WarmUp(Shader shader);
    public abstract void Create(RenderTexture texture);
    public abstract void Release(RenderTexture texture);
    public abstract void Close();
}
